#include "Scripts/Menu/Popups/PopupResourceShop.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Shop/ResourceShop/FlexGridLayout.h"
#include "Scripts/Shop/ResourceShop/FlexGridModule.h"
#include "Scripts/Shop/ResourceShop/GemsFacebookModule.h"
#include "Scripts/Social/RequestManager.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

#include <utility>

using Analytics = GoogleAnalyticsHandler;

const ComponentClass<PopupResourceShop> PopupResourceShop::registered = ComponentClass<PopupResourceShop>("PopupResourceShop").Base<PopupShopGrid>();
static const PopupClass<PopupResourceShop> dialog(&PopupResourceShop::Create);

static const char* ViewOf(Resource resource)
{
    switch (resource)
    {
    case Resource::Wool:
        return Analytics::ANALYTICS_ENTER_VIEW_RESOURCE_SHOP_POPUP_WOOL;
    case Resource::Wood:
        return Analytics::ANALYTICS_ENTER_VIEW_RESOURCE_SHOP_POPUP_WOOD;
    case Resource::Gem:
        return Analytics::ANALYTICS_ENTER_VIEW_RESOURCE_SHOP_POPUP_GEMS;
    default:
        return Analytics::ANALYTICS_ENTER_VIEW_RESOURCE_SHOP_POPUP_STARS;       // petals are counted there, too
    }
}

static const char* TemplateOf(Resource resource)
{
    if (resource == Resource::Gem)
        return GemsFacebookModule::IsOffered() ? "ResourceShopGem" : "ResourceShopGem_Amazon";
    return RequestManager::GOOGLE_GIFTS() ? "ResourceShop" : "ResourceShop_NoGifts";
}

Popup* PopupResourceShop::Create(const PopupQueue::PopupResourceShopParameters& parameters)
{
    auto* popup = SceneObject::Create("PopupResourceShopParent")->Add<PopupResourceShop>();
    popup->mCloseCallback = parameters.Callback;
    const Vector3 low = ScreenHelper::GetScreenLowerLeftCorner(true);
    Vector3 high = ScreenHelper::GetScreenUpperRightCorner(true, false);
    high.x -= GlobalGameObjects::ResourceDisplay()->GetResourceDisplayWidth();
    popup->transform()->setPosition({ (low.x + high.x) / 2, (low.y + high.y) / 2 });
    const FlexGridLayout* grid = popup->CreateGrid(TemplateOf(parameters.Resource), parameters.Resource, (high - low) * 0.9f);
    // Who comes back goes on where he was.
    if (const FlexGridModule* last = grid->GetModuleAtPosition(parameters.cursorPosX, parameters.cursorPosY))
        popup->defaultInputHandler = last->object()->InChildren<InputHandler>();
    Analytics::LogView(ViewOf(parameters.Resource));
    return popup;
}

void PopupResourceShop::ClosePopup()
{
    if (const Action callback = std::exchange(mCloseCallback, nullptr))
        callback();
    PopupShopGrid::ClosePopup();
}
