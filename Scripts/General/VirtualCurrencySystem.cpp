/*
 * Answers a request for the wall with a routine that waits two seconds of real time and then
 * raises OnOfferwallClosedAction.
 */
#include "Scripts/General/VirtualCurrencySystem.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Files/Preferences.h"
#include "Scripts/General/RealTimesystem.h"

const ComponentClass<VirtualCurrencySystem> VirtualCurrencySystem::registered = ComponentClass<VirtualCurrencySystem>("VirtualCurrencySystem");

bool VirtualCurrencySystem::HasOffers() { return Settings::Flag("services.offers", false); }

void VirtualCurrencySystem::RequestOfferwall()
{
    // While mRequest still holds a routine, another request starts no second one.
    if (!mRequest)
        mRequest = StartRoutine(LookForOffers());
}

// The game may stand still behind the dialog.
Routine VirtualCurrencySystem::LookForOffers()
{
    constexpr float kSeconds = 2;
    for (float time = 0; time < kSeconds; time += RealTimesystem::RealDeltaTime())
        co_await NextFrame();
    OnOfferwallClosedAction();
}
