// PlanDrinkWater.h
// Walks to the nearest water and drinks. A puddle doesn't dry up meanwhile.
#pragma once

#include "Scripts/Sheep/AI/Plan.h"

class PuddleWaterController;

class PlanDrinkWater : public Plan
{
public:
    // A sheep that shows its hunger passes over small puddles, unless the player put it there.
    static std::optional<TargetedItem<Item>> FindTarget(const PlanController& controller, Vector3 position, bool sentByPlayer);

    void ExecutePlan() override;
    void DestroyPlan() override;

private:
    void Drink();
    static const ComponentClass<PlanDrinkWater> registered;

    Ref<PuddleWaterController> mPuddle;                 // kept from drying up
};
