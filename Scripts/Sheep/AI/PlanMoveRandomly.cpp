/*
 * Adds a single walk, limits its target by the controller's search radius and runs it; ClampTarget
 * works on the target that the state already holds.
 */
#include "Scripts/Sheep/AI/PlanMoveRandomly.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/States/StateMove.h"

const ComponentClass<PlanMoveRandomly> PlanMoveRandomly::registered = ComponentClass<PlanMoveRandomly>("PlanMoveRandomly").Base<Plan>();

void PlanMoveRandomly::ExecutePlan()
{
    auto* walk = object()->Add<StateMove>();
    walk->ClampTarget(mPlanController->searchRadius);
    Run(walk);
}
