// LongPressable.h
// Recognises that the player holds the object without moving: a ring fills under the finger, then the long press
// is reported. It uses nothing up, so the object's other modules see the same press.
#pragma once

#include "Engine/Core/Event.h"
#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"

class LongPressable : public IInputModule
{
public:
    Event<Vector2> callbackSuccess;                     // where on the screen
    Event<> callbackCancel;                             // moved too far, or let go too early
    Event<> callbackInputEnd;                           // let go after it succeeded

    static void SetLongpressActive(bool active);        // for all objects
    void EnableLongpress(bool enable);                  // off: until the press ends
    void SetDelay(float delay);                         // this press must be held longer
    void SetDragToleranceForNextLongPress(float factor) { dragToleranceFactorForNextLongPress = factor; }
    static float maxMovementDelta();                    // pixels; more is a drag

    bool ShouldShowLongPressHint() const;
    std::string GetLongPressHint() const;               // a text key, or ""

    bool WantsToClaim() override;

private:
    static const ComponentClass<LongPressable> registered;

    bool mLongPressAllowed = true;
    float dragToleranceFactorForNextLongPress = 1;
    float mTimer = 0;
};
