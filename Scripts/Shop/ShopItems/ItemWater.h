// ItemWater.h
// A bucket of water for a thirsty sheep.
#pragma once

#include "Scripts/Shop/ShopItems/ShopItemSheep.h"

class ItemWater : public ShopItemSheep
{
protected:
    void UseItem(InputHandler& sheep) override;

private:
    static const ComponentClass<ItemWater> registered;

    float waterValue = 0;                               // set in the template
};
