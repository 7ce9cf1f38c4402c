// PlanInteraction.h
// One half of what two sheep do together. Sheep don't find together yet: the plan fails at once.
#pragma once

#include "Scripts/Sheep/AI/Plan.h"

class PlanInteraction : public Plan
{
public:
    bool interacting = false;                           // both have arrived
    SceneObject* GetOtherPartner() const { return nullptr; }

    void ExecutePlan() override { Fail(); }
};
