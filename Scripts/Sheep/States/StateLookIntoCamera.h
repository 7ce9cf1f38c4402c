// StateLookIntoCamera.h
// The sheep smiles at the player.
#pragma once

#include "Scripts/Sheep/States/TimedState.h"

class StateLookIntoCamera : public TimedState
{
public:
    void BeginState(ISheepState* previousState) override;

private:
    static const ComponentClass<StateLookIntoCamera> registered;
};
