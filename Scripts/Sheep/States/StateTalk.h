// StateTalk.h
// The sheep says something to another one.
#pragma once

#include "Scripts/Sheep/States/TimedState.h"

class StateTalk : public TimedState
{
public:
    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;

private:
    static const ComponentClass<StateTalk> registered;
};
