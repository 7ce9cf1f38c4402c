#include "Scripts/World/PlaceableObjectData.h"

#include "Engine/Core/ComponentClass.h"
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

ShopItem* PlaceableObjectData::GetShopItem()
{
    if (!mReferencedShopItem && item != ItemEnum::PlaceHolder)
        if (const ShopItemHolder* shop = ShopItemHolder::GetInstance())
            mReferencedShopItem = shop->GetItem(item);
    return mReferencedShopItem;
}
