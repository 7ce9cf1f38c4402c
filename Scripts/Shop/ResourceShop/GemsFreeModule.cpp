/*
 * Turns the button into a way to the offerwall: a click shows the waiting look and requests the
 * wall, and the closing callback ends the wait.
 */
#include "Scripts/Shop/ResourceShop/GemsFreeModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/VirtualCurrencySystem.h"
#include "Scripts/Localization/Language.h"

const ComponentClass<GemsFreeModule> GemsFreeModule::registered = ComponentClass<GemsFreeModule>("GemsFreeModule")
    .Base<GemsModul>()
    .Field("title", &GemsFreeModule::title);

void GemsFreeModule::InitModule()
{
    GemsModul::InitModule();
    if (auto* offers = GlobalGameObjects::VirtualCurrencySystem())
        offers->OnOfferwallClosedAction.Add(this, &GemsFreeModule::OnOfferwallClosed);
}

std::string GemsFreeModule::GetTitle() const { return kzutil::Language::Get(title); }

void GemsFreeModule::OnClicked()
{
    auto* offers = GlobalGameObjects::VirtualCurrencySystem();
    if (!offers)
        return;
    // Set before the request, so that a wall closing at once still has the last word. Without the
    // currency system it isn't reached, as nothing would end the wait.
    SetWaiting(true);
    offers->RequestOfferwall();
}
