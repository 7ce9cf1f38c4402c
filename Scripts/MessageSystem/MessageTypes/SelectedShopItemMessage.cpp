/*
 * Keeps a message on the banner while the shop has a selected item: Update ends it when the
 * selection is gone, and a tap removes it and clears the selection.
 */
#include "Scripts/MessageSystem/MessageTypes/SelectedShopItemMessage.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopHud/ShopHudItem.h"

const ComponentClass<SelectedShopItemMessage> SelectedShopItemMessage::registered =
    ComponentClass<SelectedShopItemMessage>("SelectedShopItemMessage").Base<TextWithIconMessage>();

static const ShopHudItem* Selected() { return GlobalGameObjects::ShopHud()->mSelectedShopHudItem; }

void SelectedShopItemMessage::Update()
{
    // Nothing selected is what gets as far as the exchange, which starts the ending once although
    // Update runs again.
    if (!Selected() && !std::exchange(mIsRemoving, true))
        StartRoutine(EndingCoroutine());
}

void SelectedShopItemMessage::OnTapped()
{
    RemoveObject();
    GlobalGameObjects::ShopHud()->SetSelectedShopItem(nullptr);
}

SceneObject* SelectedShopItemMessage::CreateIcon()
{
    // Without an icon the base class shows the text alone.
    const ShopItem* item = Selected() ? Selected()->GetShopItem() : nullptr;
    return item ? item->SupplyIcon(LayerID::UI) : nullptr;
}
