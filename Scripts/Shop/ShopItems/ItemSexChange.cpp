/*
 * Sends the sheep into StateSexChange and leaves the change to that state; the checks and the
 * buying come from ShopItemSheep.
 */
#include "Scripts/Shop/ShopItems/ItemSexChange.h"

#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateSexChange.h"
#include "Scripts/Shop/ShopItems/SheepItemParts.h"

const ComponentClass<ItemSexChange> ItemSexChange::registered = ComponentClass<ItemSexChange>("ItemSexChange").Base<ShopItemSheep>();

void ItemSexChange::UseItem(InputHandler& sheep) { sheep.Get<SheepStateMachine>()->Force<StateSexChange>(); }
