// PlaceableObjectData.h
// How a thing behaves while the player places it: its footprint, and what it may stand on.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/Shop/NoItem.h"

class ShopItem;
class ShopItemHolder;

class PlaceableObjectData : public Behaviour
{
public:
    ShopItem* GetShopItem();                            // none for what the shop doesn't sell

    // Set in the template.
    ItemEnum item = NO_ITEM;                            // none named: the one that puts such an object onto the pasture
    Vector2 size = { 1, 1 };                            // half the footprint, along x and z
    Vector3 offset;                                     // of the footprint's middle
    bool renderOnTop = false;
    bool activateOnRelease = false;
    bool clampInPastureBounds = true;
    bool clampHeight = false;
    bool checkCollisions = true;
    bool startAtPasutreFront = true;
    float buttonOffset = 0;                             // how much higher its buttons lie

private:
    static const ComponentClass<PlaceableObjectData> registered;
    ShopItem* FindItemThatPlaces(const ShopItemHolder& shop) const;

    Ref<ShopItem> mReferencedShopItem;
};
