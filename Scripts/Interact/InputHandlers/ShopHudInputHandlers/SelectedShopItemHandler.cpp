#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/SelectedShopItemHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/InputModules/LongPressable.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ItemSelectionInputHandler.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopHud/ShopHudItem.h"

const ComponentClass<SelectedShopItemHandler> SelectedShopItemHandler::registered =
    ComponentClass<SelectedShopItemHandler>("SelectedShopItemHandler").Base<IInputModule>();

void SelectedShopItemHandler::Init() { setPriority(kPrioritySelectedShopItemHandler); }


// The strip takes the press over, as if the item had been dragged here.
bool SelectedShopItemHandler::UseSelectedItem()
{
    ShopHud* shop = GlobalGameObjects::ShopHud();
    if (!shop || !shop->mSelectedShopHudItem)
        return false;
    if (ItemSelectionInputHandler* strip = shop->shopVisible ? shop->GetCurrentItemSelectionInputHandler() : nullptr)
    {
        Get<InputHandler>()->GiveInputsToHandler(*strip);
        if (auto* longPress = strip->Get<LongPressable>())
            longPress->EnableLongpress(false);
    }
    shop->SetSelectedShopItem(nullptr);
    return false;
}
