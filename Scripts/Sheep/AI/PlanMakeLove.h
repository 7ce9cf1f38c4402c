// PlanMakeLove.h
// Two sheep in love court and cuddle.
#pragma once

#include "Scripts/Sheep/AI/PlanInteraction.h"

class PlanMakeLove : public PlanInteraction
{
private:
    static const ComponentClass<PlanMakeLove> registered;
};
