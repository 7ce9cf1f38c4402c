// StateUseSeeSaw.h
// A sheep on its end of a seesaw. When that end comes up with enough force, the sheep flies on and falls back onto its
// seat.
#pragma once

#include "Scripts/Sheep/States/ToyStates/StateUseToy.h"

class SeeSawController;

class StateUseSeeSaw : public StateUseToy
{
public:
    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    void Tapped(Vector2 screenPos, ActivatedByInputMethod inputMethod) override;

    // ---- what the seesaw calls
    void SetHeight(float height);                               // of the seat: 0 down, 1 up
    void FinishState() { mShouldBeFinished = true; }            // once the sheep sits
    bool SuccessfulTap() const;                                 // a tap now is in time
    bool IsLamb() const;

protected:
    void AfterUpdateRide() override;

private:
    static const ComponentClass<StateUseSeeSaw> registered;

    void JumpOff();
    void Fly(Vector3 seat);
    void Sit(Vector3 seat);
    void BlendAfterFrame(float value);

    Ref<SeeSawController> mSeeSaw;
    Ref<SceneObject> mBody;
    float mBlendValue = 1;                                      // the last height of the seat
    float mForce = 0;                                           // upwards, units per second
    bool mLanded = true;
    float mLandedTimer = 0;                                     // seconds since then
    float mJumpAnimationTimer = 0;
    bool mIsInJumpAnimation = false;
    bool mShouldBeFinished = false;
};
