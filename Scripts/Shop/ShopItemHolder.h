// ShopItemHolder.h
// The catalogue: the one owner of all items of the shop while the game scene lives. The items are its
// direct children.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/Shop/NoItem.h"
#include "Scripts/Shop/ShopItem.h"

#include <map>

class IIconSupplier;
class Material;
class Sprite;
template <class T> class RecordClass;

class ShopItemHolder : public Behaviour
{
public:
    using Category = ShopItem::ShopItemCategory;
    using Items = std::vector<Ref<ShopItem>>;

    // How the shop shows a category.
    struct CategoryIcon
    {
        Category category = Category::kNone;
        Ref<Sprite> icon;                               // of its tab
        Ref<Sprite> backIcon;                           // of the way back out of it
        std::string descriptionHeadline;                // these two are keys of texts
        std::string descriptionContent;
        Environments relatedEnvironment = Environments::kUndefined;

        static const RecordClass<CategoryIcon> record;
    };

    static ShopItemHolder* GetInstance();               // made on first use; none before the bundles are loaded

    // ---- items
    ShopItem* GetItem(ItemEnum item) const;             // none: the shop doesn't have it
    bool IsItemLocked(ItemEnum item) const;
    std::vector<ShopItem*> GetAllShopItems() const;
    // Those that the player has unlocked, of the category and those inside it. None: it has no items at all, or
    // the game is still loading.
    const Items* GetAvailableItemsForCategory(Category category) const;
    int GetNumberOfAvailableItemsForCategory(Category category) const;

    std::vector<IIconSupplier*> CheckUnlocks();         // what the player may buy from now on
    void RefreshAllItems();                             // the flock changed

    // ---- categories
    const std::vector<CategoryIcon>& GetCategoryIcons() const { return categoryIcons; }     // in the order of the tabs
    Sprite* GetCategoryIcon(Category category) const;
    Sprite* GetBackIcon(Category category) const;
    std::string GetCategoryHeadline(Category category) const;
    std::string GetCategoryContent(Category category) const;
    Environments GetCategoryEnvironment(Category category) const;

    // ---- for placing things; set in the template
    Ref<Sprite> btnAccept;
    Ref<Sprite> btnCancel;
    Ref<Sprite> btnDustBin;
    Ref<Sprite> btnRandomize;
    Ref<Material> defaultMaterial;
    Ref<Material> desaturatedMaterial;
    Ref<Material> moveObjectOverlayMaterial;

protected:
    void Created() override;

private:
    static const ComponentClass<ShopItemHolder> registered;
    static Ref<ShopItemHolder> instance;

    void AddItem(SceneObject* prefab);
    void UpdateUnlockedItems();
    const CategoryIcon& Find(Category category) const;
    void OnResourceChanged(Resource) {}

    std::vector<CategoryIcon> categoryIcons;            // set in the template, one for each category that has items
    std::map<ItemEnum, Ref<ShopItem>> mItems;
    std::map<Category, Items> mCategoryItems;           // also under all categories around their own
    std::map<Category, Items> mUnlockedCategoryItems;
};
