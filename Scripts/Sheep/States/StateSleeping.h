// StateSleeping.h
// The sheep lies down and sleeps until it is rested; at night it needs more rest.
#pragma once

#include "Scripts/Sheep/States/LyingWool.h"
#include "Scripts/Sheep/States/StateWakeUp.h"

class SheepMover;
class SheepSoundController;

class StateSleeping : public ISheepState
{
public:
    // It gets up as soon as it sleeps for good; then the callback runs.
    void WakeUpWhenReady(StateWakeUp::WokeUp callback = {});

    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    void SetEnergyFactor() override;
    bool CanBeAborted(AbortType abortType) const override;
    bool AllowThoughtBubble() const override { return false; }

protected:
    void UpdateState() override;
    void AfterUpdateState() override;

private:
    static const ComponentClass<StateSleeping> registered;

    void PlayNextClip();
    void PlaySleepingSound();
    bool ShouldWakeUp() const;

    LyingWool mWool;
    Ref<SheepMover> mMover;
    Ref<SheepSoundController> mSound;
    float timer = 1;                                            // what is left of the clip
    float mDuration = 0;                                        // of lying down
    float mAsleepTimer = 0;
    float mSoundTimer = 0;
    bool mIsAsleep = false;
    bool mShouldWakeUp = false;
    StateWakeUp::WokeUp mWakeUpCallback;
};
