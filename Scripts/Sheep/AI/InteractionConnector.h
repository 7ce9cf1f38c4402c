// InteractionConnector.h
// Couples the plans of two sheep that do something together.
#pragma once

class PlanInteraction;

class InteractionConnector
{
public:
    virtual ~InteractionConnector() = default;
    virtual void Init(PlanInteraction&, PlanInteraction&) {}
};
