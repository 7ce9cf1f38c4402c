// ItemPuberty.h
// Makes a lamb grow up; for developers.
#pragma once

#include "Scripts/Shop/ShopItems/ShopItemSheep.h"

class ItemPuberty : public ShopItemSheep
{
protected:
    void UseItem(InputHandler& sheep) override;

private:
    static const ComponentClass<ItemPuberty> registered;
};
