// PlanSleep.h
// Lies down where it stands.
#pragma once

#include "Scripts/Sheep/AI/Plan.h"

class SheepMover;

class PlanSleep : public Plan
{
public:
    static bool IsValidPositionForPlan(const SheepMover& mover);
    void ExecutePlan() override;

private:
    static const ComponentClass<PlanSleep> registered;
};
