// StateWatchAround.h
// The sheep looks around once.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"

class StateWatchAround : public ISheepState
{
public:
    void BeginState(ISheepState* previousState) override;
    void EndState(ISheepState* nextState) override;

protected:
    void UpdateState() override;

private:
    static const ComponentClass<StateWatchAround> registered;

    float mTimer = 0;
};
