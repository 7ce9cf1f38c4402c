// LongPressable.h
// Recognises that the player holds the object without moving: a ring fills under the finger, then the long press
// is reported. It uses nothing up, so the object's other modules see the same press.
#pragma once

#include "Engine/Core/Event.h"
#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"

class CooldownMeshGenerator;

class LongPressable : public IInputModule
{
public:
    Event<Vector2> callbackSuccess;                     // where on the screen
    Event<> callbackCancel;                             // moved too far, or let go too early
    Event<> callbackInputEnd;                           // let go after it succeeded

    static void SetLongpressActive(bool active) { mLongPressActive = active; }      // for all objects
    void EnableLongpress(bool enable) { mLongPressAllowed = enable; }               // off: until the press ends
    void SetDelay(float delay) { mTimer = -delay; }                                 // this press must be held longer
    static float maxMovementDelta();                    // pixels; more is a drag
    float dragToleranceFactorForNextLongPress = 1;      // of that, for this press
    void OnDrag();                                      // the object is dragged: this press is no long one

    bool ShouldShowLongPressHint() const;
    std::string GetLongPressHint() const;               // a text key for the pad's hints, or ""

    bool WantsToClaim() override;
    bool PressBegin(const Press& press) override;
    bool PressUpdate(const Press& press) override;
    bool PressEnded(const Press& press, bool justCleanUp) override;
    void ReleasePress(const Press& press) override;

protected:
    void Enabled() override;
    void Disabled() override;
    void Destroyed() override;
    void Init() override;

private:
    static const ComponentClass<LongPressable> registered;

    bool IsAllowed() const { return mLongPressAllowed && mLongPressActive; }
    bool Follows(const Press& press) const;
    void Begin(Vector2 screenPosition);
    void Hold(Vector2 movement, Vector2 screenPosition);
    void HoldPad(const Press& press);
    void End();
    void Forget();
    void ShowRing(float progress, Vector2 screenPosition);
    void HideRing();

    static bool mLongPressActive;

    bool mIsPressed = false;
    bool mLongPressFailed = false;                      // this press is no long one any more
    bool mTriggered = false;
    bool mLongPressAllowed = true;
    int mTouchId = -1;                                  // the finger that it follows, and no other device then
    float mTimer = 0;                                   // seconds of game time held
    Vector2 mDelta;                                     // pixels moved
    Ref<CooldownMeshGenerator> mIndicator;              // the ring
};
