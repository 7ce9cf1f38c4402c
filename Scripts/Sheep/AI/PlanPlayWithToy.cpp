/*
 * Runs to the place from which a toy is played with and starts the toy's own action there.
 * UsableToy is asked before the run and again on arrival, since the toy may be gone or out of use
 * by then.
 */
#include "Scripts/Sheep/AI/PlanPlayWithToy.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Items/Toys/Toy.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/StateMove.h"

const ComponentClass<PlanPlayWithToy> PlanPlayWithToy::registered = ComponentClass<PlanPlayWithToy>("PlanPlayWithToy").Base<Plan>();

std::optional<TargetedItem<Item>> PlanPlayWithToy::FindTarget(const PlanController& controller, Vector3 position)
{
    return Toy::FindClosestToy(controller.searchRadius, position, &controller);
}

void PlanPlayWithToy::ExecutePlan()
{
    // A target set beforehand is kept, even if another toy is closer.
    if (!target())
        targetedItem = FindTarget(*mPlanController, mPlanController->GetPosition());
    const Toy* toy = UsableToy();
    if (!toy)
        return Fail();
    Run(AddWalk(toy->GetPositionToPlay(mPlanController->GetPosition()), SheepMover::MOVEMENT_SPEED_FAST), [this] { Play(); });
}

Toy* PlanPlayWithToy::UsableToy() const
{
    Toy* toy = As<Toy>(target());
    return toy && toy->CanBeUsed(mPlanController->GetPosition()) ? toy : nullptr;
}

void PlanPlayWithToy::Play()
{
    // The toy from ExecutePlan isn't carried over; a toy lost on the way leaves Run without a
    // state.
    const Toy* toy = UsableToy();
    Run(toy ? AddState(toy->UseAction()) : nullptr);
}
