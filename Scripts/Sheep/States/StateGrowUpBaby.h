// StateGrowUpBaby.h
// A lamb grows up: when the clip is over a grown sheep stands in its place.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"

class StateGrowUpBaby : public ISheepState
{
public:
    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;
    bool CanBeAborted(AbortType) const override { return false; }
    bool CanBeCrashed() const override { return false; }
    bool BounceOffTrampoline() const override { return false; }

protected:
    void UpdateState() override;

private:
    void CreateAdultSheep();
    static const ComponentClass<StateGrowUpBaby> registered;

    float mTimer = 0;                                           // what is left of the clip
    bool mStartedSpawning = false;
};
