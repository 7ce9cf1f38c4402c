/*
 * Picks the title by itemCount, with the number in it from 2 up, and leaves the rest to
 * ItemUnlockMessage, whose Initialize reads mDescription and so has to come last.
 */
#include "Scripts/MessageSystem/MessageTypes/ItemFreeChargeMessage.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Localization/Language.h"

const ComponentClass<ItemFreeChargeMessage> ItemFreeChargeMessage::registered =
    ComponentClass<ItemFreeChargeMessage>("ItemFreeChargeMessage").Base<ItemUnlockMessage>();

void ItemFreeChargeMessage::Initialize()
{
    mDescription = itemCount > 1 ? kzutil::Language::GetStringWithParams({ "T_FREE_ITEM_CHARGES", "number", std::to_string(itemCount) }) : "T_FREE_ITEM_CHARGE";
    ItemUnlockMessage::Initialize();
}
