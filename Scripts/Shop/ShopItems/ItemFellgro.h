// ItemFellgro.h
// A tonic for wool; for developers.
#pragma once

#include "Scripts/Shop/ShopItems/ShopItemSheep.h"

class ItemFellgro : public ShopItemSheep
{
protected:
    void UseItem(InputHandler& sheep) override;
    bool CanBeUsedOn(const InputHandler& target) const override;

private:
    static const ComponentClass<ItemFellgro> registered;
};
