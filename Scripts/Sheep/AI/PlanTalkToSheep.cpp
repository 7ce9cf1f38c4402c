#include "Scripts/Sheep/AI/PlanTalkToSheep.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<PlanTalkToSheep> PlanTalkToSheep::registered = ComponentClass<PlanTalkToSheep>("PlanTalkToSheep").Base<Plan>();
