/*
 * Builds the catalogue of shop items and answers questions about their categories. When the holder
 * is created, it copies the accepted prefabs of the bundle, files each copy under its category and
 * that category's parents, and initializes it. A second set of lists holds the unlocked items
 * alone and is rebuilt after loading and at each OnItemUnlocked. Icons, texts and home
 * environments of the categories come from categoryIcons.
 */
#include "Scripts/Shop/ShopItemHolder.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/SaveGame/SaveGameObjectItem.h"
#include "Scripts/Shop/ShopItemCategoryRelations.h"

#include <algorithm>
#include <stdexcept>

const ComponentClass<ShopItemHolder> ShopItemHolder::registered = ComponentClass<ShopItemHolder>("ShopItemHolder")
    .Field("categoryIcons", &ShopItemHolder::categoryIcons)
    .Field("btnAccept", &ShopItemHolder::btnAccept)
    .Field("btnCancel", &ShopItemHolder::btnCancel)
    .Field("btnDustBin", &ShopItemHolder::btnDustBin)
    .Field("btnRandomize", &ShopItemHolder::btnRandomize)
    .Field("defaultMaterial", &ShopItemHolder::defaultMaterial)
    .Field("desaturatedMaterial", &ShopItemHolder::desaturatedMaterial)
    .Field("moveObjectOverlayMaterial", &ShopItemHolder::moveObjectOverlayMaterial);

const RecordClass<ShopItemHolder::CategoryIcon> ShopItemHolder::CategoryIcon::record = RecordClass<CategoryIcon>("ShopItemHolder.CategoryIcon")
    .Field("category", &CategoryIcon::category)
    .Field("icon", &CategoryIcon::icon)
    .Field("backIcon", &CategoryIcon::backIcon)
    .Field("descriptionHeadline", &CategoryIcon::descriptionHeadline)
    .Field("descriptionContent", &CategoryIcon::descriptionContent)
    .Field("relatedEnvironment", &CategoryIcon::relatedEnvironment);

Ref<ShopItemHolder> ShopItemHolder::instance;

// Gives null when the bundle has no such prefab; the next call then tries again.
ShopItemHolder* ShopItemHolder::GetInstance()
{
    if (instance)
        return instance;
    if (SceneObject* prefab = AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("prefabs", "prefabShopItemHolder"))
        Copy(prefab, Vector3::zero(), Quaternion::identity());              // takes its place as soon as it is there
    return instance;
}

void ShopItemHolder::Created()
{
    // Without this, a GetInstance from an item that is being made would copy the prefab again.
    instance = this;                                    // its items ask for it while they are made
    transform()->setPosition({ 0, 10000, 0 });          // far from everything that is seen
    for (SceneObject* prefab : AssetBundleManager::instance()->GetAllAssetsFromBundle<SceneObject>("shopitems"))
        AddItem(prefab);
    // AddItem subscribes only after Initialize, and setIsLocked raises no event, so this call
    // picks up what has been unlocked until then.
    Helper::RunAfterLoading(*this, [this] { UpdateUnlockedItems(); });
}

void ShopItemHolder::AddItem(SceneObject* prefab)
{
    // The prefab's name decides which item it is; of two with the same name the first one stays.
    const std::optional<ItemEnum> identifier = FromName<ItemEnum>(prefab->name());
    if (!identifier || mItems.contains(*identifier) || !prefab->Get<ShopItem>())
        return LogError("The shop leaves out '" + prefab->name() + "': there is no such item, or it's there already");
    SceneObject* copy = Copy(prefab, object());
    // ShopItem saves the object's name as its identifier, so the copy must carry the prefab's.
    copy->setName(prefab->name());
    copy->transform()->setLocalPosition(Vector3::zero());
    copy->Add<SaveGameObjectItem>();
    auto* item = copy->Get<ShopItem>();
    mItems[*identifier] = item;
    // An item of kWinter goes into the lists of kWinter and kDecoObjects, then kNone ends the
    // climb. An item whose own category is kNone gets into no list.
    for (Category category = item->category; category != Category::kNone; category = ShopItemCategoryRelations::GetParentCategoryFor(category))
        mCategoryItems[category].push_back(item);
    item->Initialize(*identifier);
    item->OnItemUnlocked.Add(this, &ShopItemHolder::UpdateUnlockedItems);
}

void ShopItemHolder::UpdateUnlockedItems()
{
    // Clearing destroys the old lists, so a pointer from GetAvailableItemsForCategory mustn't be
    // kept beyond the next unlock. The items stay in the order in which they were added, not in
    // that of sortingOrder.
    mUnlockedCategoryItems.clear();
    for (const auto& [category, items] : mCategoryItems)
        std::ranges::copy_if(items, std::back_inserter(mUnlockedCategoryItems[category]), [](const Ref<ShopItem>& item) { return !item->IsLocked(); });
}

// ---------------------------------------------------------------- Items

ShopItem* ShopItemHolder::GetItem(ItemEnum item) const
{
    const auto found = mItems.find(item);
    return found == mItems.end() ? nullptr : found->second.get();
}

bool ShopItemHolder::IsItemLocked(ItemEnum item) const
{
    const ShopItem* found = GetItem(item);
    // An item that the catalogue doesn't have counts as locked.
    return !found || found->IsLocked();
}

std::vector<ShopItem*> ShopItemHolder::GetAllShopItems() const
{
    std::vector<ShopItem*> items;
    for (const auto& [identifier, item] : mItems)
        items.push_back(item);
    return items;
}

const ShopItemHolder::Items* ShopItemHolder::GetAvailableItemsForCategory(Category category) const
{
    // Null means that the category has no items at all, or that the lists haven't been built yet;
    // where all items are locked, the list is there but empty.
    const auto found = mUnlockedCategoryItems.find(category);
    return found == mUnlockedCategoryItems.end() ? nullptr : &found->second;
}

int ShopItemHolder::GetNumberOfAvailableItemsForCategory(Category category) const
{
    const Items* items = GetAvailableItemsForCategory(category);
    return items ? static_cast<int>(items->size()) : 0;
}

std::vector<IIconSupplier*> ShopItemHolder::CheckUnlocks()
{
    std::vector<IIconSupplier*> unlocked;
    // Collects just the items that this call opens, for which CheckUnlock shows no message. Each
    // of them makes UpdateUnlockedItems rebuild its lists; that leaves mItems alone, so the loop
    // isn't disturbed.
    for (const auto& [identifier, item] : mItems)
        if (item->CheckUnlock())
            unlocked.push_back(item);
    return unlocked;
}

void ShopItemHolder::RefreshAllItems()
{
    for (const auto& [identifier, item] : mItems)
        item->OnRefresh();
}

// ---------------------------------------------------------------- Categories

const ShopItemHolder::CategoryIcon& ShopItemHolder::Find(Category category) const
{
    const auto found = std::ranges::find(categoryIcons, category, &CategoryIcon::category);
    // A category missing from categoryIcons throws, so each one that is asked for needs an entry
    // there. That includes the categories of the items, because IsLockedByEnvironment comes
    // through here as well.
    if (found == categoryIcons.end())
        throw std::logic_error("The catalogue doesn't know the category " + NameOf(category));
    return *found;
}

Sprite* ShopItemHolder::GetCategoryIcon(Category category) const { return Find(category).icon; }
Sprite* ShopItemHolder::GetBackIcon(Category category) const { return Find(category).backIcon; }
std::string ShopItemHolder::GetCategoryHeadline(Category category) const { return kzutil::Language::Get(Find(category).descriptionHeadline); }
std::string ShopItemHolder::GetCategoryContent(Category category) const { return kzutil::Language::Get(Find(category).descriptionContent); }
Environments ShopItemHolder::GetCategoryEnvironment(Category category) const { return Find(category).relatedEnvironment; }
