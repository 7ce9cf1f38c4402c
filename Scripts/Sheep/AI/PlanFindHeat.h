// PlanFindHeat.h
// Lies down by the nearest fire or stove until it is warm.
#pragma once

#include "Scripts/Sheep/AI/Plan.h"

class PlanFindHeat : public Plan
{
public:
    static std::optional<TargetedItem<Item>> FindTarget(const PlanController& controller, Vector3 position);
    void ExecutePlan() override;

private:
    void WarmUp();
    static const ComponentClass<PlanFindHeat> registered;
};
