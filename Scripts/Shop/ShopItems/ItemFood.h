// ItemFood.h
// Fruit and the like, for a sheep or for whatever else eats.
#pragma once

#include "Scripts/Shop/ShopItems/ShopItemSheep.h"

class ItemFood : public ShopItemSheep
{
public:
    int GetHighlightBitMask() const override;

protected:
    void UseItem(InputHandler& sheep) override;
    bool CanBeUsedOn(const InputHandler& target) const override;

private:
    static const ComponentClass<ItemFood> registered;

    float foodValue = 0;                                // set in the template, as the next two
    std::string fxAnimationAdult;                          // the item at work; may be none
    std::string fxAnimationBaby;
};
