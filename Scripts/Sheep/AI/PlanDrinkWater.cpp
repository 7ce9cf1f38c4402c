/*
 * Leads a sheep to water and lets it drink. ExecutePlan uses the target it was given or searches
 * for one, keeps the puddle from being removed, and walks; Drink follows on arrival, and the end
 * of that state is the end of the plan. DestroyPlan lets the puddle go again.
 */
#include "Scripts/Sheep/AI/PlanDrinkWater.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Consumable/PuddleWaterController.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/Items/Consumable.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/StateDrinking.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/PuddleMeshGenerator.h"

const ComponentClass<PlanDrinkWater> PlanDrinkWater::registered = ComponentClass<PlanDrinkWater>("PlanDrinkWater").Base<Plan>();

static bool IsSmallPuddle(const Consumable& water)
{
    // Water without this generator isn't a puddle and is never passed over.
    const auto* puddle = water.Get<PuddleMeshGenerator>();
    return puddle && !puddle->isBigPuddle();
}

std::optional<TargetedItem<Item>> PlanDrinkWater::FindTarget(const PlanController& controller, Vector3 position, bool sentByPlayer)
{
    const bool passesSmallPuddles = controller.GetSheep()->food.hasAttentionSlot && !sentByPlayer;
    for (const TargetedItem<Consumable>& water : Consumable::FindWater(controller.searchRadius, position, &controller))
        if (!passesSmallPuddles || !IsSmallPuddle(*water.targetObject))
            return water;
    return std::nullopt;
}

void PlanDrinkWater::ExecutePlan()
{
    if (!target())
        targetedItem = FindTarget(*mPlanController, mPlanController->GetPosition(), fromGuessIntention);
    if (!target())
        return Fail();
    mPuddle = target()->Get<PuddleWaterController>();
    if (mPuddle)
        mPuddle->DisablePuddleRemoval();
    else
        Extensions::Log(*this, false, "PuddleWaterController not found!");
    WalkToTarget(SheepMover::MOVEMENT_SPEED_QUICK, [this] { Drink(); });
}

void PlanDrinkWater::Drink()
{
    const ClassInfo action = GetTargetAction();
    // Asks again on arrival, as the water may have changed during the walk. A null state makes Run
    // fail the plan.
    Run(action.Is<StateDrinking>() ? AddState(action) : nullptr);
}

void PlanDrinkWater::DestroyPlan()
{
    Plan::DestroyPlan();
    // PlanController calls this on success, failure and interruption alike, so the hold on the
    // puddle ends in each case.
    if (mPuddle)
        mPuddle->EnablePuddleRemoval();
    mPuddle = nullptr;
}
