/*
 * Leads a sheep to the nearest campfire or stove that gives heat, where it warms up or falls
 * asleep. The search runs over those objects in the pasture; the walk then goes to the place that
 * the item offered.
 */
#include "Scripts/Sheep/AI/PlanFindHeat.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Items/Item.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/StateMove.h"
#include "Scripts/Sheep/States/StateSleeping.h"
#include "Scripts/Sheep/States/StateWarmUp.h"
#include "Scripts/World/ColorZones/LightZone.h"

const ComponentClass<PlanFindHeat> PlanFindHeat::registered = ComponentClass<PlanFindHeat>("PlanFindHeat").Base<Plan>();

std::optional<TargetedItem<Item>> PlanFindHeat::FindTarget(const PlanController& controller, Vector3 position)
{
    std::optional<TargetedItem<Item>> nearest;
    // Starts as the limit of the search and shrinks with each find. With a radius of 3 it is 9; a
    // fire at a squared distance of 4 lowers it to 4, and a stove at 5 is then skipped.
    float nearestSqrDistance = controller.searchRadius * controller.searchRadius;
    for (const auto type : { ObjectPool::ObjectType::kPropCampfire, ObjectPool::ObjectType::kPropStove })
        for (const SceneObject* source : ObjectPool::GetInstance().GetObjectsInPasture(type))
        {
            const auto* zone = source->InChildren<LightZone>();
            const float sqrDistance = (source->transform()->position() - position).sqrMagnitude();
            if (!zone || zone->heat <= 0 || sqrDistance >= nearestSqrDistance)
                continue;
            auto* item = zone->Get<Item>();
            Vector3 place;
            // A source without a free place for this sheep doesn't shrink the limit, so a farther
            // one can still win.
            if (!item || !item->GetTargetPosition(&controller, place))
                continue;
            nearest = TargetedItem<Item>(item, place);
            nearestSqrDistance = sqrDistance;
        }
    return nearest;
}

void PlanFindHeat::ExecutePlan()
{
    if (!target())
        targetedItem = FindTarget(*mPlanController, mPlanController->GetPosition());
    if (!target())
        return Fail();
    StateMove* walk = AddWalk(targetedItem->targetPosition, SheepMover::MOVEMENT_SPEED_DEFAULT);
    StayInReach(*walk);
    Run(walk, [this] { WarmUp(); });
}

void PlanFindHeat::WarmUp()
{
    // Decided on arrival, so tiredness that came during the walk counts.
    const bool isSleepy = mPlanController->GetSheep()->energy.isSleepy();
    Run(AddState(isSleepy ? ClassInfo::Of<StateSleeping>() : ClassInfo::Of<StateWarmUp>()));
}
