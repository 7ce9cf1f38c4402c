// StateFlirting.h
// The sheep says something sweet to the one that it loves.
#pragma once

#include "Scripts/Sheep/States/TimedState.h"

class StateFlirting : public TimedState
{
public:
    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;             // one that is cut short reports both ways
    bool CanBeAborted(AbortType abortType) const override { return abortType != AbortType::kAbortByState; }
    bool AllowThoughtBubble() const override { return false; }

private:
    static const ComponentClass<StateFlirting> registered;
};
