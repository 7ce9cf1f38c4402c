// VirtualCurrencySystem.h
// The wall of offers that pay in gems. Setting "services.offers" switches it on. Nobody offers anything here, so it closes
// after a moment.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"

class VirtualCurrencySystem : public Behaviour
{
public:
    static bool HasOffers();

    Event<> OnOfferwallClosedAction;
    void RequestOfferwall();

private:
    static const ComponentClass<VirtualCurrencySystem> registered;
    Routine LookForOffers();

    RoutineHandle mRequest;
};
