// StateWarmUp.h
// The sheep lies at a fire until it is warm.
#pragma once

#include "Scripts/Sheep/States/StateLying.h"

class StateWarmUp : public StateLying
{
public:
    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;

protected:
    void UpdateState() override;

private:
    static const ComponentClass<StateWarmUp> registered;

    void PlayLyingClip();

    float mLieTimer = 0;
    float heatUpMinTime = 0;                                    // it lies at least so long
    float lastHeat = -100;
};
