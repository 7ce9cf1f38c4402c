/*
 * Shows a grid of gem offers beside the resource counters and keeps the two apart when the screen
 * changes. Create measures the width taken by everything else and the middle of the remaining
 * room, and FollowScreen and KeepOffCounters work from these stored values. Offer fills in the
 * parameters and hands them to the PopupQueue.
 */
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

static constexpr float kJutsOut = 0.2f;                 // the close button, but not below the counters

Popup* PopupGems::Create(const PopupQueue::PopupGemsParameters& parameters)
{
    auto* popup = SceneObject::Create("PopupResourceShopParent")->Add<PopupGems>();
    popup->mCancelCallback = parameters.CallbackCancel;
    popup->backbuttonCallback = parameters.CallbackSuccess;
    const Vector2 room = RoomBesideCounters() - Vector2(1.5f * kJutsOut, 0);
    popup->CreateGrid(VirtualCurrencySystem::HasOffers() ? "GemShop_Offers" : "GemShop", Resource::Gem, room);
    popup->transform()->setLocalScale(Vector3::one() * Config::GetAvailableScreenHeight(true));
    PlaceInMidOfScreen(*popup->object(), true);
    // Kept as a difference, so FollowScreen can work out the room anew: if 0.8 is taken, a screen
    // 4 wide leaves 3.2.
    popup->mTaken = GetScreenWorldWidth() - room.x;
    // Read after centring but before KeepOffCounters moves the popup, so that later calls start
    // from the middle and shifts don't add up.
    popup->mMiddle = popup->transform()->position().x;
    popup->KeepOffCounters();
    GoogleAnalyticsHandler::LogView(GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_GEM_TEASER_POPUP);
    return popup;
}

void PopupGems::KeepOffCounters()
{
    const float counters = ScreenHelper::GetScreenUpperRightCorner(true, true).x - GlobalGameObjects::ResourceDisplay()->GetResourceDisplayWidth();
    const Vector3 place = transform()->position();
    // The right edge stays kJutsOut away from the counters: if they begin at 1.5 and the shop is 2
    // wide, its centre may be at 0.3 at most.
    transform()->setPosition({ std::min(mMiddle, counters - kJutsOut - mLayout->GetSize().x / 2), place.y, place.z });
}

void PopupGems::FollowScreen()
{
    // Fitted first, since KeepOffCounters needs the new size.
    mLayout->FitInto({ GetScreenWorldWidth() - mTaken, GetScreenWorldHeight() });
    KeepOffCounters();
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
