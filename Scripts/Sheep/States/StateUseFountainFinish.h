// StateUseFountainFinish.h
// The first moment of a sheep that the fountain of youth has changed.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"

class StateUseFountainFinish : public ISheepState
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
    static const ComponentClass<StateUseFountainFinish> registered;

    float mTimer = 0;                                           // what is left of the clip
};
