/*
 * Builds the shop page of one resource in the part of the screen that the counters leave free.
 * Create picks a template, lets the base class make the grid from it, and chooses where the pad
 * begins. Room is worked out anew at each call, so FollowScreen can fit the grid again after the
 * screen has changed.
 */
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
    // Wool, wood and the others share a template, so CreateGrid is told the resource as well.
    if (resource == Resource::Gem)
        return GemsFacebookModule::IsOffered() ? "ResourceShopGem" : "ResourceShopGem_Amazon";
    return RequestManager::GOOGLE_GIFTS() ? "ResourceShop" : "ResourceShop_NoGifts";
}

// Beside the counters. Its middle doesn't move with the screen's width.
static Rect Room()
{
    const Vector3 low = ScreenHelper::GetScreenLowerLeftCorner(true);
    const Vector3 high = ScreenHelper::GetScreenUpperRightCorner(true, false);
    // The counters' width is taken off on the right. From 0 to 4 with counters 0.5 wide, 3.5
    // remain and the middle lies at 1.75; LargestSize then allows the grid a width of 3.15.
    return { low.x, low.y, high.x - GlobalGameObjects::ResourceDisplay()->GetResourceDisplayWidth() - low.x, high.y - low.y };
}

static Vector2 LargestSize() { return Vector2(Room().width, Room().height) * 0.9f; }

Popup* PopupResourceShop::Create(const PopupQueue::PopupResourceShopParameters& parameters)
{
    auto* popup = SceneObject::Create("PopupResourceShopParent")->Add<PopupResourceShop>();
    popup->mCloseCallback = parameters.Callback;
    popup->transform()->setPosition(Room().center());
    const FlexGridLayout* grid = popup->CreateGrid(TemplateOf(parameters.Resource), parameters.Resource, LargestSize());
    // Who comes back goes on where he was.
    if (const FlexGridModule* last = grid->GetModuleAtPosition(parameters.cursorPosX, parameters.cursorPosY))
        popup->defaultInputHandler = last->object()->InChildren<InputHandler>();
    Analytics::LogView(ViewOf(parameters.Resource));
    return popup;
}

// Only the size is fitted again; the position stays as Create set it.
void PopupResourceShop::FollowScreen() { mLayout->FitInto(LargestSize()); }

void PopupResourceShop::ClosePopup()
{
    // The member is emptied before the call, so a callback that leads back here doesn't run a
    // second time. It runs before the base class closes the page.
    if (const Action callback = std::exchange(mCloseCallback, nullptr))
        callback();
    PopupShopGrid::ClosePopup();
}
