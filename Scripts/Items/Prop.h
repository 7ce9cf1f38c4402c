// Prop.h
// An item that the player placed on the pasture.
#pragma once

#include "Scripts/Items/Item.h"

class Prop : public Item
{
private:
    static const ComponentClass<Prop> registered;
};
