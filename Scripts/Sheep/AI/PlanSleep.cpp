/*
 * Puts the sheep to sleep on the spot, or fails at once when it is in the air or outside the world
 * bounds.
 */
#include "Scripts/Sheep/AI/PlanSleep.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/StateSleeping.h"
#include "Scripts/World/WorldConstraints.h"

const ComponentClass<PlanSleep> PlanSleep::registered = ComponentClass<PlanSleep>("PlanSleep").Base<Plan>();

bool PlanSleep::IsValidPositionForPlan(const SheepMover& mover)
{
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    // Without world constraints no position is valid.
    return world && world->IsInWorldBounds(mover.transform()->position()) && mover.isGrounded();
}

// The failure callback of the sleeping state calls Succeed too, so a sleep that is cut short still
// completes the plan.
void PlanSleep::ExecutePlan()
{
    if (!IsValidPositionForPlan(*Get<SheepMover>()))
        return Fail();
    // However short the night was.
    Run(AddState(ClassInfo::Of<StateSleeping>()), {}, [this] { Succeed(); });
}
