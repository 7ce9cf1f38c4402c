/*
 * Describes how an object is placed, and on demand finds the shop item that belongs to it, by the
 * named item or else by the object's pool type and variation.
 */
#include "Scripts/World/PlaceableObjectData.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Shop/NoItem.h"
#include "Scripts/Shop/ShopItem.h"
#include "Scripts/Shop/ShopItemHolder.h"

const ComponentClass<PlaceableObjectData> PlaceableObjectData::registered = ComponentClass<PlaceableObjectData>("PlaceableObjectData")
    .Field("item", &PlaceableObjectData::item)
    .Field("size", &PlaceableObjectData::size)
    .Field("offset", &PlaceableObjectData::offset)
    .Field("renderOnTop", &PlaceableObjectData::renderOnTop)
    .Field("activateOnRelease", &PlaceableObjectData::activateOnRelease)
    .Field("clampInPastureBounds", &PlaceableObjectData::clampInPastureBounds)
    .Field("clampHeight", &PlaceableObjectData::clampHeight)
    .Field("checkCollisions", &PlaceableObjectData::checkCollisions)
    .Field("startAtPasutreFront", &PlaceableObjectData::startAtPasutreFront)
    .Field("buttonOffset", &PlaceableObjectData::buttonOffset);

// A found item is kept for later calls. A null isn't, so without a shop or a match the next call
// searches again.
ShopItem* PlaceableObjectData::GetShopItem()
{
    const ShopItemHolder* shop = mReferencedShopItem ? nullptr : ShopItemHolder::GetInstance();
    if (shop)
        mReferencedShopItem = item == NO_ITEM ? FindItemThatPlaces(*shop) : shop->GetItem(item);
    return mReferencedShopItem;
}

ShopItem* PlaceableObjectData::FindItemThatPlaces(const ShopItemHolder& shop) const
{
    const auto* mark = Get<SaveGameObjectPool>();
    ShopItem* found = nullptr;
    // The first item of the right type is a fallback that one with the same variation replaces:
    // for variation 2 among 0, 1, 2 the third wins, for variation 7 the first stays.
    for (ShopItem* candidate : mark ? shop.GetAllShopItems() : std::vector<ShopItem*>())
        if (candidate->poolType == mark->type && (!found || candidate->poolVariation == mark->variation))
            found = candidate;
    return found;
}
