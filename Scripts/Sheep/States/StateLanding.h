// StateLanding.h
// The sheep has come down: it slides on a little, others laugh, and it goes back to its life.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"

class SheepMover;

class StateLanding : public ISheepState
{
public:
    static constexpr float PLAY_VALUE_CHANGE = 2.5f;

    float forceX = 0;                                           // how fast it still moves sideways
    bool guessIntentionWhenLanded = false;
    bool playLightningAnimation = false;

    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    float GetEnergyFactor() const override { return 2; }
    bool CanBeAborted(AbortType abortType) const override { return abortType != AbortType::kAbortByState; }
    bool AllowThoughtBubble() const override { return false; }
    bool BounceOffTrampoline() const override { return false; }

protected:
    void AfterUpdateState() override;

private:
    static const ComponentClass<StateLanding> registered;

    void RaiseDust() const;
    void MakeOthersLaugh() const;
    void PlayLandingSound(const ISheepState* previousState) const;
    void GoOn();

    float mStartForce = 0;
    Ref<SheepMover> mMover;
    float mTimer = 0;
    float mDuration = 0;
    Ref<SceneObject> mBody;
    Vector3 mDefaultbodyPosition;
};
