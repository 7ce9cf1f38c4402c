// PastureLimitter.h
// The fence at both sides of the pasture, which the player can move out. It doesn't stand yet: the pasture keeps its size.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"

class PastureLimitter : public Behaviour
{
public:
    Event<> OnLimitsChanged;

private:
    static const ComponentClass<PastureLimitter> registered;
};
