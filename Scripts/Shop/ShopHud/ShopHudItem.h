// ShopHudItem.h
// The tile of an item in the shop: its picture on a slightly tilted box, and below it what it costs. Free uses show
// as a number in the corner instead, and a clock's hand wipes the time until it can be used again.
//
// It follows its item: whenever that is unlocked, used, cheaper or out of reach, the tile is built anew.
#pragma once

#include "Engine/Maths/Quaternion.h"
#include "Scripts/Shop/ShopHud/HighlightableShopObject.h"
#include "Scripts/Shop/ShopItem.h"

#include <vector>

class CooldownMeshGenerator;
class ItemSelectionInputHandler;
class Material;
class ShopHud;
class Sprite;
class SpriteRenderer;

class ShopHudItem : public HighlightableShopObject
{
public:
    void Init(ItemSelectionInputHandler& strip, ShopItem& item);
    void SetItemIndex(int index);                       // its place in the strip: neighbours lean to different sides
    ShopItem* GetShopItem() const { return mShopItem; }
    float GetHeight() const { return mObjectHeight; }                       // with what hangs below the box
    Vector3 GetAbsoluteSize() const override;

    void UpdateItemDisplay();
    void AddUnlockedEffect();                           // the item is new
    void RemoveUnlockedEffect(bool itemSeen);
    void RemoveDelegateDependencies();                  // it follows its item no longer

    static SpriteRenderer* CreatePicture(const std::string& name, Sprite* sprite, Material* material, SceneObject* parent, Vector3 position);
    // Around its own middle, on the interface's layer. A double one has its second price below the first.
    static SceneObject* CreatePriceTagSingle(const ShopItem::CurrencyPrices& price, Vector3 scale, Quaternion rotation, SceneObject* root,
        Material* spriteMaterial, Material* textMaterial);
    static SceneObject* CreatePriceTagDouble(const std::vector<ShopItem::CurrencyPrices>& costs, Vector3 scale, Quaternion rotation,
        SceneObject* root, Material* spriteMaterial, Material* upperTextMaterial, Material* lowerTextMaterial);

    Ref<ShopItem> mShopItem;

protected:
    void Update() override;

private:
    static const ComponentClass<ShopHudItem> registered;

    void Build();
    void CreateIcon(Material* look);
    void CreateBox();
    void CreateChargesBox(Material* look);
    void CreatePriceTag(Material* look);
    void CreateCooldown();
    void CheckChanges();
    void OnDiscountChanged(bool active);
    bool IsNew() const;
    Vector3 ChestScale() const;

    Ref<ItemSelectionInputHandler> mItemSelectionInputHandler;
    Ref<ShopHud> mShopHud;
    int mItemIndex = 0;
    Ref<SceneObject> mShopIconContainer;                // all but the price
    Ref<SceneObject> mUpright;                          // what doesn't lean with the box
    Ref<SceneObject> mPriceTagContainer;
    Ref<SceneObject> mRecentlyUnlockedEffect;
    Ref<CooldownMeshGenerator> mCooldownMeshGenerator;
    float mObjectHeight = 0;
    bool mShowGreyscaledInShop = false;
};
