// PlanPlayWithToy.h
// Walks to the nearest toy and plays.
#pragma once

#include "Scripts/Sheep/AI/Plan.h"

class Toy;

class PlanPlayWithToy : public Plan
{
public:
    static std::optional<TargetedItem<Item>> FindTarget(const PlanController& controller, Vector3 position);
    void ExecutePlan() override;

private:
    Toy* UsableToy() const;                             // none when it can't be used from where the sheep is
    void Play();
    static const ComponentClass<PlanPlayWithToy> registered;
};
