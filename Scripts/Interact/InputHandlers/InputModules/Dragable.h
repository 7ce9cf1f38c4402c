// Dragable.h
// Lets the player move a prop that stands on the pasture, or throw it away: a long press hands it to placement.
#pragma once

#include "Engine/Core/Event.h"
#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"
#include "Scripts/Interact/InputHandlers/InputModules/ILongPressFilter.h"
#include "Scripts/Menu/Popups/PopupHolds.h"

class Dragable : public IInputModule, public ILongPressFilter
{
public:
    Event<> startedDraggingCallback;
    Event<> draggingSuccessfulCallback;                 // it has a new place
    Event<> draggingCanceledCallback;                   // it goes back to its old one
    Event<> objectRemovedCallback;                      // it is about to leave the pasture

    bool requiresLongpress = true;                      // else any press moves it; set in the template

    void StartMoveObject();

    bool IsValidLongpressLocation(Vector2) override;    // not on what the shop doesn't know
    bool WantsToClaim() override { return true; }
    bool PressBegin(const Press&) override;
    bool PressUpdate(const Press& press) override;

protected:
    void Init() override;

private:
    static const ComponentClass<Dragable> registered;

    void CountAnew();                                   // how long and how far, from where it stands now
    void InputBegin();
    void InputUpdate(Vector2 movement);
    void OnLongPress(Vector2) { StartMoveObject(); }
    void OnDragAccepted();
    void OnDragCanceled();
    void OnDustBin();
    void RemoveObject();
    void StopDraggingObject();

    std::vector<Ref<SceneObject>> deactivateDuringDrag; // set in the template
    PopupHolds mHolds;                                  // the shop's panel is away meanwhile

    // Without a LongPressable on the object it takes the time itself.
    bool mLongPressIndicatorAvailable = false;
    float mTimer = 0;                                   // seconds held without moving
    Vector3 mDrag;                                      // how far the press has moved, in the world
    Vector3 mStartPosition;                             // where it stood when the press began
};
