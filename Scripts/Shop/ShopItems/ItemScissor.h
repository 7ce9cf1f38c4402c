// ItemScissor.h
// Shears a sheep.
#pragma once

#include "Scripts/Shop/ShopItems/ShopItemSheep.h"

class ItemScissor : public ShopItemSheep
{
public:
    int GetHighlightBitMask() const override;

protected:
    void UseItem(InputHandler& sheep) override;
    // Narrows the base check to grown sheep with wool, so nothing is paid for a lamb or a shorn
    // one.
    bool CanBeUsedOn(const InputHandler& target) const override;

private:
    static const ComponentClass<ItemScissor> registered;
};
