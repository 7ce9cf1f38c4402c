// PlanSingleState.h
// Runs one given state: growing up, dying, the effect of an item.
#pragma once

#include "Scripts/Sheep/AI/Plan.h"

class PlanSingleState : public Plan
{
public:
    ClassInfo stateType;

    void ExecutePlan() override;

private:
    static const ComponentClass<PlanSingleState> registered;
};
