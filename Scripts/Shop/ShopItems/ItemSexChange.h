// ItemSexChange.h
// Makes a ram of a ewe, and a ewe of a ram.
#pragma once

#include "Scripts/Shop/ShopItems/ShopItemSheep.h"

class ItemSexChange : public ShopItemSheep
{
protected:
    void UseItem(InputHandler& sheep) override;

private:
    static const ComponentClass<ItemSexChange> registered;
};
