/*
 * Leads a sheep to food and lets it eat. A target that was handed in is kept; without one the plan
 * searches, and fails at once if nothing is in reach.
 */
#include "Scripts/Sheep/AI/PlanEatFood.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Items/Consumable.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/StateEating.h"

const ComponentClass<PlanEatFood> PlanEatFood::registered = ComponentClass<PlanEatFood>("PlanEatFood").Base<Plan>();

std::optional<TargetedItem<Item>> PlanEatFood::FindTarget(const PlanController& controller, Vector3 position)
{
    const auto food = Consumable::FindFood(controller.searchRadius, position, &controller);
    return food.empty() ? std::nullopt : std::optional<TargetedItem<Item>>(food.front());
}

void PlanEatFood::ExecutePlan()
{
    if (!target())
        targetedItem = FindTarget(*mPlanController, mPlanController->GetPosition());
    if (!target())
        return Fail();
    WalkToTarget(SheepMover::MOVEMENT_SPEED_FAST, [this] { Eat(); });
}

void PlanEatFood::Eat()
{
    // Only the plain eating state will do. For another action, or none, Run gets null and the plan
    // fails.
    const bool canEat = GetTargetAction() == ClassInfo::Of<StateEating>();
    Run(canEat ? AddState(ClassInfo::Of<StateEating>()) : nullptr);
}
