// PlanTalkToSheep.h
// Two sheep chat.
#pragma once

#include "Scripts/Sheep/AI/PlanInteraction.h"

class PlanTalkToSheep : public PlanInteraction
{
private:
    static const ComponentClass<PlanTalkToSheep> registered;
};
