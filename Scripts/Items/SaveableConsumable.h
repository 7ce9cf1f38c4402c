// SaveableConsumable.h
// A consumable that knows which kind it is.
#pragma once

#include "Scripts/Items/Consumable.h"

class SaveableConsumable : public Consumable
{
public:
    const std::string& ConsumableTypeName() const { return consumableTypeName; }

private:
    static const ComponentClass<SaveableConsumable> registered;
    std::string consumableTypeName;                     // "Grass_02"; set in the template
};
