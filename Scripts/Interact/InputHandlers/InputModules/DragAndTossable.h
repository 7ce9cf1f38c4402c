// DragAndTossable.h
// The player's hand on a loose thing: it is carried over the ground and its obstacles, set down, or thrown. What
// that does to the thing is for the classes below to say.
//
// A slow finger carries it into the depth, a fast one lifts it.
#pragma once

#include "Scripts/Interact/Highlightable.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"
#include "Scripts/Interact/InputHandlers/InputModules/Toss.h"

class ModularInputHandler;
class ShadowMeshGenerator;

class DragAndTossable : public IInputModule, public Highlightable
{
public:
    bool HasInputs() const;                             // the player holds it

    int GetHighlightMask() const override;
    bool WantsToClaim() override { return true; }
    bool PressBegin(const Press& press) override;
    bool PressUpdate(const Press& press) override;
    bool PressEnded(const Press& press, bool justCleanUp) override;

protected:
    using HeightMode = InputHandler::InputHeightMode;

    // ---- what happens to it; each press ends as a throw, a release or a tap
    virtual void OnObjectGrabbed() = 0;
    virtual void OnObjectDragged() {}                   // the press has just become a drag
    virtual void OnObjectTossed(Vector3 force) = 0;
    virtual void OnObjectReleased() = 0;
    virtual void OnObjectTapped() = 0;
    virtual float GetCollisionHeight(Vector3 obstacle) const { return obstacle.y; }         // where it lies on that point

    virtual void InputUpdate(Vector2 delta, Vector2 screenPos, HeightMode heightMode);
    virtual void InputEnd();

    void Start() override;
    void Destroyed() override;

    Vector2 inputStart() const { return mInputStart; }

private:
    static const ComponentClass<DragAndTossable> registered;

    void InputBegin(Vector2 screenPos);
    Vector2 ScreenPosition() const;
    float LowestHeight() const;
    Vector3 PointUnderFinger(Vector2 screenPos, Vector2 delta, HeightMode heightMode) const;
    Vector3 PointForFinger(Vector2 screenPos, Vector2 delta) const;
    float LieOnObstacles();

    // Set in the template.
    float heightChangeMin = 0.1f;                       // screen heights per second: slower fingers only change the depth,
    float depthChangeMax = 0.15f;                       // faster ones only the height
    float minHeightOnDrag = 0.8f;                       // above the ground
    float fingerOffset = 1.5f;                          // how far it hangs below the finger at most

    Ref<ModularInputHandler> mInputHandler;
    Ref<ShadowMeshGenerator> mShadow;
    Toss mToss;
    Vector2 mInputStart;
    Vector2 mTouchOffset;                               // from the finger to the thing when it was grabbed
    Vector2 mDelta;                                     // pixels moved in this press
    float mMinDepth = 0;
    float mMaxDepth = 0;
    float mInputDuration = 0;                           // seconds held
    float mCarriedTime = 0;                             // and carried
    bool mTriggeredDrag = false;
};
