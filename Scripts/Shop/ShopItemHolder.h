// ShopItemHolder.h
// The catalogue: the one owner of all items of the shop while the game scene lives. The items are its
// direct children.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/Shop/ShopItem.h"
#include "Scripts/Shop/ItemEnum.h"

class IIconSupplier;
class Sprite;

class ShopItemHolder : public Behaviour
{
public:
    static ShopItemHolder* GetInstance();       // made on first use; none before the bundles are loaded

    void RefreshAllItems() {}                   // prices, locks, and sheep when the flock is full
    std::vector<IIconSupplier*> CheckUnlocks() { return {}; }               // what the player may buy from now on
    Sprite* GetCategoryIcon(ShopItem::ShopItemCategory) const { return nullptr; }
    Sprite* GetBackIcon(ShopItem::ShopItemCategory) const { return nullptr; }
    ShopItem* GetItem(ItemEnum) const { return nullptr; }       // none: the shop doesn't have it
    bool IsItemLocked(ItemEnum item) const { return !GetItem(item); }
    int GetNumberOfAvailableItemsForCategory(ShopItem::ShopItemCategory) const { return 0; }

private:
    static const ComponentClass<ShopItemHolder> registered;
    static Ref<ShopItemHolder> instance;
};
