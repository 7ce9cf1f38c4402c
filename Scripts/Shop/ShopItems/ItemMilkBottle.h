// ItemMilkBottle.h
// Milk, which lambs like best.
#pragma once

#include "Scripts/Shop/ShopItems/ShopItemSheep.h"

class ItemMilkBottle : public ShopItemSheep
{
protected:
    void UseItem(InputHandler& sheep) override;

private:
    static const ComponentClass<ItemMilkBottle> registered;

    float waterValue = 0;                               // set in the template
};
