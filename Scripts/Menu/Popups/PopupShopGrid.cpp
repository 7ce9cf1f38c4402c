/*
 * Fills a dialog with a grid copied from a template and works out how much room such a grid may
 * take. CreateGrid copies the template under the dialog, adds a close button in the look of the
 * resource and then initializes the layout with both. RoomBesideCounters is independent of that
 * and gives a size that can be passed in as the room.
 */
#include "Scripts/Menu/Popups/PopupShopGrid.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Shop/ResourceShop/FlexGridLayout.h"
#include "Scripts/Shop/ResourceShop/FlexGridModule.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

const ComponentClass<PopupShopGrid> PopupShopGrid::registered = ComponentClass<PopupShopGrid>("PopupShopGrid").Base<Popup>();

FlexGridLayout* PopupShopGrid::CreateGrid(const std::string& templateName, Resource resource, Vector2 room)
{
    SceneObject* shop = Copy(AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("prefabs", templateName), object());
    const ResourceDisplay::ResourceGraphics& look = GlobalGameObjects::ResourceDisplay()->GetGraphicsForResource(resource);
    // Does what the back key does.
    SceneObject* close = CreateCloseButton(look.close, [this] { OnBackButtonPressed(); }, object(), look.buttonColor);
    mLayout = shop->Get<FlexGridLayout>();
    mLayout->Initialize({ .size = room, .popup = this, .backButton = close, .resourceType = resource });
    // The module can be asked for only after Initialize has run. If the first cell is empty,
    // defaultInputHandler keeps the value it had.
    if (const FlexGridModule* first = mLayout->GetModuleAtPosition(0, 0))
        defaultInputHandler = first->object()->InChildren<InputHandler>();
    return mLayout;
}

Vector2 PopupShopGrid::RoomBesideCounters()
{
    const ShopHud* shop = GlobalGameObjects::ShopHud();
    // Without a shop panel only the counters take room. On a screen 4 wide, counters of 0.5 and a
    // panel of 1 leave 2.5.
    const float taken = GlobalGameObjects::ResourceDisplay()->GetResourceDisplayWidth() + (shop ? shop->GetShopExtentX() : 0);
    return { ScreenHelper::GetScreenWorldWidth() - taken, ScreenHelper::GetScreenWorldHeight(true) };
}
