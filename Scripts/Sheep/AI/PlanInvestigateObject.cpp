/*
 * Picks a random prop around the sheep, walks to it and runs the action that the target offers.
 * The action is asked for only on arrival, in Investigate, so it fits the thing as it is then.
 * Without a target the sheep idles and the plan fails.
 */
#include "Scripts/Sheep/AI/PlanInvestigateObject.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Items/Prop.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/StateDrinking.h"
#include "Scripts/Sheep/States/StateInvestigateObject.h"
#include "Scripts/Sheep/States/StateMove.h"

const ComponentClass<PlanInvestigateObject> PlanInvestigateObject::registered =
    ComponentClass<PlanInvestigateObject>("PlanInvestigateObject").Base<Plan>();

void PlanInvestigateObject::ExecutePlan()
{
    // A prop found here replaces a target set earlier; when none is found, the earlier target
    // stays.
    if (const auto prop = Item::FindRandom<Prop>(mPlanController->searchRadius, mPlanController->GetPosition(), mPlanController))
        targetedItem = *prop;
    if (!target())
    {
        Idle();
        return Fail();
    }
    StateMove* walk = AddWalk(targetedItem->targetPosition, SheepMover::MOVEMENT_SPEED_DEFAULT);
    // The sheep stops at the target position, which may lie beside the thing, but looks at the
    // thing itself.
    walk->lookTarget = target()->transform()->position();
    StayInReach(*walk);
    Run(walk, [this] { Investigate(); });
}

void PlanInvestigateObject::Investigate()
{
    ClassInfo action = GetTargetAction();
    // A sheep that shows its hunger doesn't drink now.
    if (action == ClassInfo::Of<StateDrinking>() && mPlanController->GetSheep()->food.hasAttentionSlot)
        action = ClassInfo::Of<StateInvestigateObject>();
    Run(AddState(action));
}
