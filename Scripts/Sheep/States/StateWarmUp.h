// StateWarmUp.h
// The sheep lies at a fire until it is warm.
#pragma once

#include "Scripts/Sheep/States/LyingWool.h"
#include "Scripts/Sheep/States/StateWakeUp.h"

class StateWarmUp : public ISheepState
{
public:
    void WakeUpWhenReady(StateWakeUp::WokeUp callback = {});

    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    void SetEnergyFactor() override;
    bool CanBeAborted(AbortType abortType) const override;
    bool AllowThoughtBubble() const override { return false; }

protected:
    void Created() override;
    void UpdateState() override;
    void AfterUpdateState() override;

private:
    static const ComponentClass<StateWarmUp> registered;

    void PlayNextClip();

    LyingWool mWool;
    float timer = 1;                                            // what is left of the clip
    float mDuration = 0;                                        // of lying down
    float mLieTimer = 0;
    float heatUpMinTime = 0;                                    // it lies at least so long
    float lastHeat = -100;
    bool mIsLying = false;
    bool mShouldWakeUp = false;
    StateWakeUp::WokeUp mWakeUpCallback;
};
