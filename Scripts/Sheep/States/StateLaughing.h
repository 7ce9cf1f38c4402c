// StateLaughing.h
// The sheep has a short laugh.
#pragma once

#include "Scripts/Sheep/States/TimedState.h"

class StateLaughing : public TimedState
{
public:
    void BeginState(ISheepState* previousState) override;
    bool SupportsSmoothFlip() const override { return true; }

private:
    static const ComponentClass<StateLaughing> registered;
};
