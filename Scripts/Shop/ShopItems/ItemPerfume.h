// ItemPerfume.h
// Makes a grown sheep long for love.
#pragma once

#include "Scripts/Shop/ShopItems/ShopItemSheep.h"

class ItemPerfume : public ShopItemSheep
{
public:
    int GetHighlightBitMask() const override;

protected:
    void UseItem(InputHandler& sheep) override;
    bool CanBeUsedOn(const InputHandler& target) const override;

private:
    static const ComponentClass<ItemPerfume> registered;

    float loveValue = 0;                                // set in the template
};
