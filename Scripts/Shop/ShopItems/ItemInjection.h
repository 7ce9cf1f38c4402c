// ItemInjection.h
// Medicine. A healthy sheep has no need of it, and says so.
#pragma once

#include "Scripts/Shop/ShopItems/ShopItemSheep.h"

class ItemInjection : public ShopItemSheep
{
protected:
    void UseItem(InputHandler& sheep) override;

private:
    static const ComponentClass<ItemInjection> registered;

    float healthValue = 20;                             // set in the template, as the next one
    float poisonValue = 20;
};
