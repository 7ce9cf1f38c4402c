// ItemNotUsed.h
// Added to the picture of a dragged item that was dropped where nobody can use it: it swells, reddens and is gone.
#pragma once

#include "Engine/Core/Behaviour.h"

class ShopItem;

class ItemNotUsed : public Behaviour
{
public:
    // For one that was given, but had no effect: seeds that found no room.
    static void Show(const ShopItem& item, Vector3 place);

protected:
    void Start() override;

private:
    static const ComponentClass<ItemNotUsed> registered;

    Routine Vanish();
};
