// ItemCoffee.h
// Wakes a grown sheep up and warms it.
#pragma once

#include "Scripts/Shop/ShopItems/ShopItemSheep.h"

class ItemCoffee : public ShopItemSheep
{
public:
    int GetHighlightBitMask() const override;

protected:
    void UseItem(InputHandler& sheep) override;
    bool CanBeUsedOn(const InputHandler& target) const override;

private:
    static const ComponentClass<ItemCoffee> registered;

    float caffeinValue = 0;                             // set in the template, as the next two
    float waterValue = 0;
    float heatValue = 0;
};
