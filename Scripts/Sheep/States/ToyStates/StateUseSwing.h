// StateUseSwing.h
// A sheep on a swing: for twenty seconds, and up to thirty with taps in time. Then it flies off.
#pragma once

#include "Scripts/Sheep/States/ToyStates/StateUseToy.h"

#include <array>

class SwingController;

class StateUseSwing : public StateUseToy
{
public:
    static constexpr float MAX_STATE_DURATION = 30;             // seconds
    static constexpr float DEFAULT_STATE_DURATION = 20;

    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    void Tapped(Vector2 screenPos, ActivatedByInputMethod inputMethod) override;

    // ---- what the swing calls
    void SetAnimationBlending(float progress);                  // 0 at the far left, 1 at the far right
    void OnTapped(bool success);
    float GetCurrentDuration() const { return mTimer; }
    bool IsLamb() const;

protected:
    void AfterUpdateRide() override;

private:
    static const ComponentClass<StateUseSwing> registered;
    void TrailEars();

    Ref<SwingController> mSwing;
    Ref<SceneObject> mBody;
    float mTimer = 0;
    float mDuration = DEFAULT_STATE_DURATION;
    Vector3 mLastPosition;
    float mEarRotation = 0;                                     // degrees
    std::array<Ref<SceneObject>, 2> mEars;
};
