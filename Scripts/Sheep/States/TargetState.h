// TargetState.h
// A state in which the sheep does something with a thing of the world.
#pragma once

#include "Scripts/Sheep/States/ISheepState.h"

class PlanTarget;

class TargetState : public ISheepState
{
public:
    Ref<PlanTarget> target;

protected:
    bool IsTargetThere() const;                                 // not broken, carried by the player or taken away

private:
    static const ComponentClass<TargetState> registered;
};
