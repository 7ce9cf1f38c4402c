#include "Scripts/Sheep/AI/PlanMakeLove.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<PlanMakeLove> PlanMakeLove::registered = ComponentClass<PlanMakeLove>("PlanMakeLove").Base<Plan>();
