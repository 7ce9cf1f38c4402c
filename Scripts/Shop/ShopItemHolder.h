// ShopItemHolder.h
// The catalogue: the one owner of all items of the shop while the game scene lives. The items are its
// direct children.
#pragma once

#include "Engine/Core/Behaviour.h"

class ShopItemHolder : public Behaviour
{
public:
    static ShopItemHolder* GetInstance();       // made on first use; none before the bundles are loaded

    void RefreshAllItems() {}                   // prices, locks, and sheep when the flock is full

private:
    static const ComponentClass<ShopItemHolder> registered;
    static Ref<ShopItemHolder> instance;
};
