/*
 * Leads a sheep to something that lowers its poison, or failing that to anything it can eat or
 * drink, and consumes it there.
 */
#include "Scripts/Sheep/AI/PlanFindAntidote.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Items/Consumable.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/StateDrinking.h"
#include "Scripts/Sheep/States/StateEating.h"

#include <algorithm>

const ComponentClass<PlanFindAntidote> PlanFindAntidote::registered = ComponentClass<PlanFindAntidote>("PlanFindAntidote").Base<Plan>();

std::optional<TargetedItem<Item>> PlanFindAntidote::FindTarget(const PlanController& controller, Vector3 position)
{
    auto found = Consumable::FindFood(controller.searchRadius, position, &controller);
    const auto water = Consumable::FindWater(controller.searchRadius, position, &controller);
    // Water goes behind the food, so food is preferred both among the antidotes and as the
    // fallback.
    found.insert(found.end(), water.begin(), water.end());
    if (found.empty())
        return std::nullopt;
    // A negative factor marks an antidote. With factors 2, 0 and -1 the third is taken; with 2 and
    // 0 the first.
    const auto antidote = std::find_if(found.begin(), found.end(), [](auto& item) { return item.targetObject->poisonFactor < 0; });
    return antidote != found.end() ? *antidote : found.front();
}

void PlanFindAntidote::ExecutePlan()
{
    if (!target())
        targetedItem = FindTarget(*mPlanController, mPlanController->GetPosition());
    if (!target())
        return Fail();
    WalkToTarget(SheepMover::MOVEMENT_SPEED_FAST, [this] { Consume(); });
}

void PlanFindAntidote::Consume()
{
    // Found out on arrival: the list mixes food and water, so the target itself says which state
    // fits. Any other action fails the plan.
    const ClassInfo action = GetTargetAction();
    if (action.Is<StateDrinking>())
        Run(AddState(ClassInfo::Of<StateDrinking>()));          // even from a bucket
    else
        Run(action == ClassInfo::Of<StateEating>() ? AddState(action) : nullptr);
}
