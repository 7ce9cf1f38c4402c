// GrowingConsumable.h
// Fruit and the like: it looks the same until the last bite.
#pragma once

#include "Scripts/Items/Consumable.h"

class GrowingConsumable : public Consumable
{
public:
    void UpdateVisual() override {}

private:
    static const ComponentClass<GrowingConsumable> registered;
};
