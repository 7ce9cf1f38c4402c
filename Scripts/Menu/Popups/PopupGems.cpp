#include "Scripts/Menu/Popups/PopupGems.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/General/VirtualCurrencySystem.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Shop/ResourceShop/FlexGridLayout.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

#include <algorithm>

const ComponentClass<PopupGems> PopupGems::registered = ComponentClass<PopupGems>("PopupGems").Base<PopupShopGrid>();
static const PopupClass<PopupGems> dialog(&PopupGems::Create);

Popup* PopupGems::Create(const PopupQueue::PopupGemsParameters& parameters)
{
    auto* popup = SceneObject::Create("PopupResourceShopParent")->Add<PopupGems>();
    popup->mCancelCallback = parameters.CallbackCancel;
    popup->backbuttonCallback = parameters.CallbackSuccess;
    constexpr float kJutsOut = 0.2f;                    // the close button, but not below the counters
    const Vector2 room = RoomBesideCounters() - Vector2(1.5f * kJutsOut, 0);
    const FlexGridLayout* grid = popup->CreateGrid(VirtualCurrencySystem::HasOffers() ? "GemShop_Offers" : "GemShop", Resource::Gem, room);
    popup->transform()->setLocalScale(Vector3::one() * Config::GetAvailableScreenHeight(true));
    PlaceInMidOfScreen(*popup->object(), true);
    const float counters = ScreenHelper::GetScreenUpperRightCorner(true, true).x - GlobalGameObjects::ResourceDisplay()->GetResourceDisplayWidth();
    const float tooFar = popup->transform()->position().x + grid->GetSize().x / 2 + kJutsOut - counters;
    popup->transform()->Translate({ -std::max(tooFar, 0.f), 0, 0 });
    GoogleAnalyticsHandler::LogView(GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_GEM_TEASER_POPUP);
    return popup;
}

void PopupGems::Offer(const PopupQueue::Action& bought, const PopupQueue::Action& cancelled, PopupQueue::Visibility shop)
{
    auto gems = std::make_shared<PopupQueue::PopupGemsParameters>();
    gems->CallbackSuccess = bought;
    gems->CallbackCancel = cancelled;
    gems->ShopVisibility = shop;
    gems->ResourceDisplayVisibility = PopupQueue::Visibility::kOpen;
    gems->AddBackgroundPlane = true;
    PopupQueue::CreatePopup<PopupGems>(gems);
}
