// VirtualCurrencySystem.h
// The wall of offers that would pay in gems. There's none: it never opens, so it never closes either.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"

class VirtualCurrencySystem : public Behaviour
{
public:
    Event<> OnOfferwallClosedAction;
    void RequestOfferwall() {}

private:
    static const ComponentClass<VirtualCurrencySystem> registered;
};
