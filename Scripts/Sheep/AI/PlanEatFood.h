// PlanEatFood.h
// Walks to the nearest food and eats it.
#pragma once

#include "Scripts/Sheep/AI/Plan.h"

class PlanEatFood : public Plan
{
public:
    static std::optional<TargetedItem<Item>> FindTarget(const PlanController& controller, Vector3 position);
    void ExecutePlan() override;

private:
    void Eat();
    static const ComponentClass<PlanEatFood> registered;
};
