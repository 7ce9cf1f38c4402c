/*
 * Calls GrowUp on a lamb; a grown sheep stays as it is, though the item counts as used.
 */
#include "Scripts/Shop/ShopItems/ItemPuberty.h"

#include "Scripts/Shop/ShopItems/SheepItemParts.h"

const ComponentClass<ItemPuberty> ItemPuberty::registered = ComponentClass<ItemPuberty>("ItemPuberty").Base<ShopItemSheep>();

void ItemPuberty::UseItem(InputHandler& sheep)
{
    if (auto* lamb = sheep.Get<FlockSheep>(); lamb->IsBaby())
        lamb->GrowUp();
}
