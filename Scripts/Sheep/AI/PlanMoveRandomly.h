// PlanMoveRandomly.h
// Wanders off.
#pragma once

#include "Scripts/Sheep/AI/Plan.h"

// Needs no target item, as one walk is the whole plan.
class PlanMoveRandomly : public Plan
{
public:
    void ExecutePlan() override;

private:
    static const ComponentClass<PlanMoveRandomly> registered;
};
