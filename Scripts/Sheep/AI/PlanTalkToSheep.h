// PlanTalkToSheep.h
// Two sheep chat.
#pragma once

#include "Scripts/Sheep/AI/PlanInteraction.h"

// The Start methods share one signature, so that the connector can keep them in a table and call
// them through member pointers.
class PlanTalkToSheep : public PlanInteraction
{
public:
    void StartTalking();
    void StartWatchingAround();
    void StartLaughing();                               // a moment later

protected:
    float GetDistanceToTarget() const override;

private:
    static const ComponentClass<PlanTalkToSheep> registered;
};
