// ItemWateringCan.h
// Waters whatever is around the chosen spot, and leaves some puddles.
#pragma once

#include "Scripts/Shop/ShopItems/ItemPlaceable.h"

class ItemWateringCan : public ItemPlaceable
{
protected:
    int Place(InputHandler& target, Vector3 position) override;

private:
    static const ComponentClass<ItemWateringCan> registered;

    int amount = 2;                                     // of puddles; set in the template
};
