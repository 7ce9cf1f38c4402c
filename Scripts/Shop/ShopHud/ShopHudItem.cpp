/*
 * Draws one ShopItem as a tile made of scene objects and keeps it in step with the item. Init
 * stores the strip, the shop and the item, subscribes to events and calls Build, which relies on
 * those three, so Init has to run first. Build hangs its pieces in two containers, one that leans
 * with the box and one for the price, so a change is shown by destroying both and building again.
 * The cooldown wipe hangs on the tile itself, outlives such a rebuild and is driven by Update.
 */
#include "Scripts/Shop/ShopHud/ShopHudItem.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ItemSelectionInputHandler.h"
#include "Scripts/Shop/CooldownMeshGenerator.h"
#include "Scripts/Shop/DiscountManager.h"
#include "Scripts/Shop/ShopHud/ShopChestController.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

#include <algorithm>

const ComponentClass<ShopHudItem> ShopHudItem::registered = ComponentClass<ShopHudItem>("ShopHudItem").Base<HighlightableShopObject>();

// From back to front, in the tile's units.
static constexpr float kInnerBox = -0.0001f;
static constexpr float kIcon = -0.0002f;
static constexpr float kOverlay = -0.0001f;             // in front of the icon
static constexpr float kTag = -0.0004f;
static constexpr float kCorner = -0.0005f;              // lock, charges, news
static constexpr float kCooldown = -0.0008f;
static constexpr Color kGreyOnCream{ 0.87f, 0.9f, 0.99f };              // the box is cream
static constexpr float kTagSize = 1.5f;                 // of the price, beside the chest's

void ShopHudItem::Init(ItemSelectionInputHandler& strip, ShopItem& item)
{
    mItemSelectionInputHandler = &strip;
    mShopHud = GlobalGameObjects::ShopHud();
    mShopItem = &item;
    // These four events rebuild the tile without asking; a change of resources goes through
    // CheckChanges, which rebuilds only if the item has turned grey or back since the last Build.
    for (Event<>* event : { &item.OnItemUnlocked, &item.OnItemUsed, &item.OnChargesUpdated, &item.OnPriceChanged })
        event->Add(this, &ShopHudItem::UpdateItemDisplay);
    item.OnResourcesChanged.Add(this, &ShopHudItem::CheckChanges);
    if (DiscountManager* discounts = GlobalGameObjects::DiscountManager())
        discounts->OnDiscountChanged.Add(this, &ShopHudItem::OnDiscountChanged);
    Build();
    if (IsNew())
        AddUnlockedEffect();
}

// Mirrors Init: an event subscribed to there has to be listed here as well, or it would go on
// calling a tile that should be cut off from its item.
void ShopHudItem::RemoveDelegateDependencies()
{
    if (mShopItem)
        for (Event<>* event :
            { &mShopItem->OnItemUnlocked, &mShopItem->OnItemUsed, &mShopItem->OnChargesUpdated, &mShopItem->OnPriceChanged, &mShopItem->OnResourcesChanged })
            event->RemoveAll(this);
    if (DiscountManager* discounts = GlobalGameObjects::DiscountManager())
        discounts->OnDiscountChanged.RemoveAll(this);
}

Vector3 ShopHudItem::GetAbsoluteSize() const { return Vector3(1, 1) * (ItemSelectionInputHandler::SHOP_ITEM_EDGE_LENGTH * mShopHud->GetShopWidth()); }
Vector3 ShopHudItem::ChestScale() const { return mShopHud->GetChest()->transform()->localScale(); }
// A locked item shows no badge until it is unlocked, and one with charges has its number in that
// corner instead.
bool ShopHudItem::IsNew() const { return mShopItem->hasUnseenUnlock && !mShopItem->IsLocked() && !mShopItem->HasCharges(); }

void ShopHudItem::SetItemIndex(int index)
{
    // At index 3 the box turns by -4 and mUpright, a child of it, by 4, so icon and charges stand
    // straight. The price tag hangs on the tile rather than on the box, so its 4 degrees are a
    // real lean to the other side.
    const float degrees = index % 2 == 0 ? 4 : -4;
    mItemIndex = index;
    mShopIconContainer->transform()->setLocalEulerAngles({ 0, 0, degrees });
    mUpright->transform()->setLocalEulerAngles({ 0, 0, -degrees });
    if (mPriceTagContainer)
        mPriceTagContainer->transform()->setLocalEulerAngles({ 0, 0, -degrees });
}

// ---------------------------------------------------------------- Its item changes

void ShopHudItem::UpdateItemDisplay()
{
    // Has to come before the containers go, since the badge hangs in one of them and the category
    // must be told. False keeps hasUnseenUnlock, so that IsNew can bring the badge back after
    // Build.
    RemoveUnlockedEffect(false);
    Destroy(mShopIconContainer);
    Destroy(mPriceTagContainer);
    Build();
    if (IsNew())
        AddUnlockedEffect();
    // The new tile may be taller or shorter, for example when a price tag has come or gone, so the
    // strip has to place its tiles again.
    mItemSelectionInputHandler->UpdateItemLayout();
}

void ShopHudItem::CheckChanges()
{
    if (mShopItem->ShowGreyscaledInShop() != mShowGreyscaledInShop)
        UpdateItemDisplay();
}

void ShopHudItem::OnDiscountChanged(bool)
{
    if (GlobalGameObjects::DiscountManager()->currentDiscountItem() == mShopItem)
        UpdateItemDisplay();
}

void ShopHudItem::Update()
{
    HighlightableShopObject::Update();
    const bool coolsDown = mShopItem && mShopItem->IsInCooldown();
    // Made on the first cooldown and afterwards only shown or hidden, so an item without one costs
    // no mesh.
    if (coolsDown && !mCooldownMeshGenerator)
        CreateCooldown();
    if (!mCooldownMeshGenerator)
        return;
    mCooldownMeshGenerator->object()->setActive(coolsDown);
    if (coolsDown)
        mCooldownMeshGenerator->UpdateMesh(mShopItem->GetCooldownProgress(), 1);
}

// ---------------------------------------------------------------- What it consists of

void ShopHudItem::Build()
{
    mShowGreyscaledInShop = mShopItem->ShowGreyscaledInShop();
    Material* look = mShowGreyscaledInShop ? mItemSelectionInputHandler->materialGrayscaled : mItemSelectionInputHandler->material;
    mShopIconContainer = SceneObject::Create("shopIconContainer", object());
    mUpright = SceneObject::Create("counterRotator", mShopIconContainer);
    // A tile may end up without a tag, and SetItemIndex must then find null rather than the
    // container that was just destroyed.
    mPriceTagContainer = nullptr;
    mObjectHeight = GetAbsoluteSize().y;
    CreateBox();
    CreateIcon(look);
    if (mShopItem->HasCharges())
        CreateChargesBox(look);
    else
        CreatePriceTag(look);
    // The new containers start unturned, so the remembered index is applied again.
    SetItemIndex(mItemIndex);
    object()->SetLayer(LayerID::UI, true);
}

void ShopHudItem::CreateBox()
{
    constexpr float kBorder = 0.0735f;
    const Vector3 size = GetAbsoluteSize();
    Material* material = mItemSelectionInputHandler->material;
    // The shift by half the size centres the box on its container. Within the outer box the origin
    // is thus the lower left corner and { 0, size.y } the upper left, where the lock goes.
    StretchBox* outer = StretchBox::Create(size.x, size.y, kBorder, mShopHud->iconBackground, material)->PlaceOn(mShopIconContainer, size / -2);
    StretchBox* inner = StretchBox::Create(size.x, size.y, kBorder, mShopHud->iconBackgroundSmall, material)->PlaceOn(outer->object(), { 0, 0, kInnerBox });
    inner->SetColor(mShowGreyscaledInShop ? kGreyOnCream : mShopItem->backgroundColor);
    if (mShopItem->IsLocked() && !mShopItem->HasCharges())
        CreatePicture("_lockIcon", mShopHud->lockedIcon, material, outer->object(), { 0, size.y, kCorner })
            ->transform()
            ->setLocalScale(Vector3::one() * ChestScale().x);
}

// Alpha 0 is grey.
void ShopHudItem::CreateIcon(Material* look)
{
    constexpr float kPartOfBox = 0.75f;
    const Color color = Color::white().WithAlpha(mShowGreyscaledInShop ? 0.f : 1.f);
    SpriteRenderer* icon = CreatePicture("_iconSprite", mShopItem->icon, look, mUpright, { 0, 0, kIcon });
    icon->setColor(color);
    // The longer side fills 0.75 of the tile. With a tile of 0.2 and a picture of 1 by 2 the scale
    // is 0.75 * 0.2 / 2 = 0.075, which draws it 0.075 by 0.15.
    if (mShopItem->icon)
        icon->transform()->setLocalScale(Vector3::one() * (kPartOfBox * GetAbsoluteSize().x / std::max(mShopItem->icon->size().x, mShopItem->icon->size().y)));
    if (!mShopItem->hasOverlay)
        return;
    // The player still sees which colour it is.
    const bool keepsColor = mShopItem->category == ShopItem::ShopItemCategory::kSheepColor;
    // Hangs on the icon and so shares its scale. An overlay of alpha 0.6 falls to 0 on a grey
    // item, but stays 0.6 for kSheepColor.
    CreatePicture("_iconSpriteOverlay", mShopItem->overlayImage, look, icon->object(), { 0, 0, kOverlay })
        ->setColor(mShopItem->overlayColor.WithAlpha(keepsColor ? mShopItem->overlayColor.a : mShopItem->overlayColor.a * color.a));
}

void ShopHudItem::CreateChargesBox(Material* look)
{
    constexpr float kTextHeight = 0.06f;
    constexpr float kBelowBox = 0.08f;
    const Vector3 size = GetAbsoluteSize();
    SceneObject* root = SceneObject::Create("ChargeRoot", mUpright);
    root->transform()->setLocalPosition({ 0.015f - size.x / 2, size.y / 2 + 0.0125f, kCorner });
    CreatePicture("ChargesBackground", mShopHud->chargesBackground, look, root, {})->transform()->setLocalScale(Vector3::one() * 0.2f);
    Material* material = mItemSelectionInputHandler->materialChargesText;
    TextBox* text = Helper::CreateText(*SceneObject::Create("ChargeText", root), material, std::to_string(mShopItem->GetAmountOfCharges()));
    text->setSharedMaterial(material);
    text->transform()->setLocalPosition({ 0, 0, kOverlay });
    // Gives the same height to any number: a mesh 0.3 high is scaled by 0.06 / 0.3 = 0.2.
    text->transform()->setLocalScale(Vector3::one() * (kTextHeight / text->meshBounds().size().y));
    mObjectHeight += kBelowBox;
}

void ShopHudItem::CreatePriceTag(Material* look)
{
    const Vector3 scale = ChestScale() * kTagSize;
    if (mShopItem->IsLocked() || mShopItem->IsLockedByEnvironment())
    {
        // Nothing is drawn below, yet some room is kept: 0.4 of a small tag's height, where a real
        // tag counts for 0.9.
        mObjectHeight += 0.4f * scale.y * mShopHud->priceTagBackgroundBoxSmall->size().y;
        return;
    }
    std::vector<CurrencyPrices> prices = mShopItem->itemPrice;
    // Works on a copy, so the item keeps its full list. Prices of 5 and 0 leave one entry and get
    // the single tag; if none is left there is no tag and no added height.
    std::erase_if(prices, [](const CurrencyPrices& price) { return price.amount <= 0; });
    if (prices.empty())
        return;
    if (prices.size() > 2)
        return LogError(mShopItem->name() + ": can not handle " + std::to_string(prices.size()) + " price tags");

    const bool single = prices.size() == 1;
    const auto text = [&](size_t price) { return mItemSelectionInputHandler->GetPriceTagMaterial(prices[price].resource); };
    // Only the chosen branch is evaluated, so prices[1] is read only when there are two.
    mPriceTagContainer = single ? CreatePriceTagSingle(prices[0], scale, Quaternion::identity(), object(), look, text(0))
                                : CreatePriceTagDouble(prices, scale, Quaternion::identity(), object(), look, text(0), text(1));
    const float height = scale.y * (single ? mShopHud->priceTagBackgroundBoxSmall : mShopHud->priceTagBackgroundBoxBig)->size().y;
    // Puts the tag's upper edge on the box's lower one: with a box of 0.2 and a tag of 0.1 its
    // middle is at -0.15 and it reaches from -0.1 to -0.2.
    mPriceTagContainer->transform()->setLocalPosition({ 0, -(GetAbsoluteSize().y + height) / 2, kTag });
    mObjectHeight += 0.9f * height;
}

void ShopHudItem::CreateCooldown()
{
    const float width = mShopHud->GetShopWidth();
    const float radius = mShopHud->cooldownSprite->size().x / 2;
    Material* material = mItemSelectionInputHandler->material;
    SceneObject* wipe = SceneObject::Create("_CooldownMesh", object());
    wipe->transform()->setLocalPosition(Vector3(-0.45f, 0.45f) * GetAbsoluteSize().x + Vector3(0, 0, kCooldown));
    // Makes the radius 0.15 of the shop's width whatever the sprite's size: for a width of 1 and a
    // sprite radius of 0.5 the scale is 0.3.
    wipe->transform()->setLocalScale(Vector3::one() * (0.15f * width / radius));
    CreatePicture("meshBackground", mShopHud->cooldownBackground, material, wipe, { 0, 0, 0.0001f });
    mCooldownMeshGenerator = wipe->Add<CooldownMeshGenerator>();
    mCooldownMeshGenerator->sprite = mShopHud->cooldownSprite;
    mCooldownMeshGenerator->radius = radius;
    mCooldownMeshGenerator->Init(material);
    // Update creates this after Build has given out the layer, so it has to set its own.
    wipe->SetLayer(LayerID::UI, true);
}

// ---------------------------------------------------------------- News

void ShopHudItem::AddUnlockedEffect()
{
    const Vector3 box = GetAbsoluteSize();
    const Vector2 picture = mShopHud->shopItemUnlockIcon->size();
    SpriteRenderer* badge = CreatePicture(
        "recentlyUnlocked", mShopHud->shopItemUnlockIcon, mItemSelectionInputHandler->material, mShopIconContainer, { -0.4f * box.x, 0.4f * box.y, kCorner });
    badge->transform()->setLocalScale(Vector3::one() * (0.4f * box.x / std::max(picture.x, picture.y)));
    mRecentlyUnlockedEffect = badge->object();
    mRecentlyUnlockedEffect->setLayer(LayerID::UI);
    // Has its counterpart in RemoveUnlockedEffect; the two must stay paired for the category's
    // news to be right.
    if (mShopHud->mChestController)
        mShopHud->mChestController->AddUnlockToCategory(mShopItem->category);
}

void ShopHudItem::RemoveUnlockedEffect(bool itemSeen)
{
    // Without a badge there is nothing to take back from the category, and the item's flag stays
    // as it is.
    if (!mRecentlyUnlockedEffect)
        return;
    if (itemSeen)
        mShopItem->hasUnseenUnlock = false;
    if (mShopHud->mChestController)
        mShopHud->mChestController->RemoveUnlockFromCategory(mShopItem->category);
    Destroy(mRecentlyUnlockedEffect);
    mRecentlyUnlockedEffect = nullptr;
}
