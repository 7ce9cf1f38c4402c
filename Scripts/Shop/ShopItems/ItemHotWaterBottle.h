// ItemHotWaterBottle.h
// Warms a freezing sheep.
#pragma once

#include "Scripts/Shop/ShopItems/ShopItemSheep.h"

class ItemHotWaterBottle : public ShopItemSheep
{
protected:
    void UseItem(InputHandler& sheep) override;

private:
    static const ComponentClass<ItemHotWaterBottle> registered;

    static Vector3 OffsetOnWool(const InputHandler& sheep);

    float heatValue = 0;                                // set in the template
};
