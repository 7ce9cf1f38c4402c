/*
 * Runs the state given in stateType, which must be set before ExecutePlan; if no state can be
 * added, the plan removes itself.
 */
#include "Scripts/Sheep/AI/PlanSingleState.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Sheep/States/ISheepState.h"

const ComponentClass<PlanSingleState> PlanSingleState::registered = ComponentClass<PlanSingleState>("PlanSingleState").Base<Plan>();

void PlanSingleState::ExecutePlan()
{
    if (ISheepState* state = AddState(stateType))
        Run(state);
    else
        Destroy(this);
}
