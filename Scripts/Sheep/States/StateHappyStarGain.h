// StateHappyStarGain.h
// A happy sheep jumps for joy and lets go of a star.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"

class StateHappyStarGain : public ISheepState
{
public:
    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    float GetEnergyFactor() const override { return 2; }
    bool CanBeAborted(AbortType abortType) const override;

protected:
    void AfterUpdateState() override;

private:
    struct Jump;
    const Jump& GetJump() const;
    void SpawnHappyStar(float height);                          // once
    static const ComponentClass<StateHappyStarGain> registered;

    float mGroundY = 0;
    float mTimer = 0;                                           // since it began
    float mAnimationDuration = 0;
    bool mHappyStarSpawned = false;
};
