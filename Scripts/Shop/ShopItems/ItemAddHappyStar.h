// ItemAddHappyStar.h
// Makes a sheep jump for joy; for developers.
#pragma once

#include "Scripts/Shop/ShopItems/ShopItemSheep.h"

class ItemAddHappyStar : public ShopItemSheep
{
protected:
    void UseItem(InputHandler& sheep) override;

private:
    static const ComponentClass<ItemAddHappyStar> registered;
};
