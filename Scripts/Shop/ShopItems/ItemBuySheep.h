// ItemBuySheep.h
// A new sheep for the flock. It costs more the larger the flock is, and comes only where there is room for it.
#pragma once

#include "Scripts/Shop/ShopItems/ItemPlaceable.h"

class ItemBuySheep : public ItemPlaceable
{
public:
    using ItemPlaceable::ActivateItem;
    void ActivateItem(InputHandler* target, const Action& successCallback, const Action& failCallback) override;
    bool CanBeBought() const override;
    void ShowWhyNot() override;                         // the flock is full
    bool ShowGreyscaledInShop() const override;
    void OnRefresh() override;

protected:
    int Place(InputHandler& target, Vector3 position) override;

private:
    static const ComponentClass<ItemBuySheep> registered;
};
