/*
 * Tells derived states whether their target is set, active and not parked, so they can check
 * before using it.
 */
#include "Scripts/Sheep/States/TargetState.h"

#include "Scripts/Sheep/AI/PlanTarget.h"
#include "Scripts/Sheep/States/StateClass.h"

const ComponentClass<TargetState> TargetState::registered = StateClass<TargetState>("TargetState");

bool TargetState::IsTargetThere() const { return target && target->isActiveAndEnabled() && !target->object()->isParked(); }
