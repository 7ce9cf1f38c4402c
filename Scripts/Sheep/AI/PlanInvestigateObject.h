// PlanInvestigateObject.h
// Goes to see a thing that stands about, and tries what can be done with it.
#pragma once

#include "Scripts/Sheep/AI/Plan.h"

class PlanInvestigateObject : public Plan
{
public:
    void ExecutePlan() override;

private:
    void Investigate();
    static const ComponentClass<PlanInvestigateObject> registered;
};
