// ShopHudItem.h
// An item in the shop. It isn't seen there yet; its price tag shows in dialogs, too.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Quaternion.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/Shop/ShopItem.h"

#include <vector>

class Material;
class SceneObject;

class ShopHudItem : public Behaviour
{
public:
    ShopItem* GetShopItem() const { return mShopItem; }

    // Around its own middle, on the interface's layer. A double one has its second price below the first.
    static SceneObject* CreatePriceTagSingle(const ShopItem::CurrencyPrices& price, Vector3 scale, Quaternion rotation, SceneObject* root,
        Material* spriteMaterial, Material* textMaterial);
    static SceneObject* CreatePriceTagDouble(const std::vector<ShopItem::CurrencyPrices>& costs, Vector3 scale, Quaternion rotation,
        SceneObject* root, Material* spriteMaterial, Material* upperTextMaterial, Material* lowerTextMaterial);

    Ref<ShopItem> mShopItem;

private:
    static const ComponentClass<ShopHudItem> registered;
};
