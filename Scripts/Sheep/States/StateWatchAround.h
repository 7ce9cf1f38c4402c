// StateWatchAround.h
// The sheep looks around once.
#pragma once

#include "Scripts/Sheep/States/TimedState.h"

class StateWatchAround : public TimedState
{
public:
    void BeginState(ISheepState* previousState) override;

private:
    static const ComponentClass<StateWatchAround> registered;
};
