// PlanGuessIntention.h
// Does what the player seems to want who dropped the sheep near something, or threw something near the sheep.
#pragma once

#include "Scripts/Sheep/AI/Plan.h"

class PuddleWaterController;

class PlanGuessIntention : public Plan
{
public:
    void ExecutePlan() override;
    void DestroyPlan() override;

private:
    void Act();
    void GiveUp();
    static const ComponentClass<PlanGuessIntention> registered;

    Vector3 mTargetPosition;                            // of the thing when the sheep set out
    ClassInfo mAction;                                  // what to do there
    Ref<PuddleWaterController> mPuddle;                 // kept from drying up
};
