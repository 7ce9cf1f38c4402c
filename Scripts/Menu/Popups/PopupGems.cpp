#include "Scripts/Menu/Popups/PopupGems.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/Menu/Popups/PopupClass.h"

const ComponentClass<PopupGems> PopupGems::registered = ComponentClass<PopupGems>("PopupGems").Base<PopupShopGrid>();
static const PopupClass<PopupGems> dialog(&PopupGems::Create);

Popup* PopupGems::Create(const PopupQueue::PopupGemsParameters& parameters)
{
    auto* popup = SceneObject::Create("PopupResourceShopParent")->Add<PopupGems>();
    popup->mCancelCallback = parameters.CallbackCancel;
    popup->backbuttonCallback = parameters.CallbackSuccess;
    popup->CreateGrid("GemShop", Resource::Gem, RoomBesideCounters());
    popup->transform()->setLocalScale(Vector3::one() * Config::GetAvailableScreenHeight(true));
    PlaceInMidOfScreen(*popup->object(), true);
    GoogleAnalyticsHandler::LogView(GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_GEM_TEASER_POPUP);
    return popup;
}
