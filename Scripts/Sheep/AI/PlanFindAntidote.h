// PlanFindAntidote.h
// A poisoned sheep looks for what heals, or for anything to eat or drink.
#pragma once

#include "Scripts/Sheep/AI/Plan.h"

class PlanFindAntidote : public Plan
{
public:
    static std::optional<TargetedItem<Item>> FindTarget(const PlanController& controller, Vector3 position);
    void ExecutePlan() override;

private:
    void Consume();
    static const ComponentClass<PlanFindAntidote> registered;
};
