/*
 * Keeps the state that purchasable items share: the lock, the free charges and the cooldown.
 * Initialize sets the identifier on which locking depends, so it has to come before an unlock. Two
 * routines advance frame by frame: one earns charges until maxCharges is reached, the other takes
 * the cooldown's progress up to 1. They meet in setCharges, where having a charge ends the
 * cooldown. Changes are told through events such as OnChargesUpdated and OnItemUnlocked.
 */
#include "Scripts/Shop/ShopItem.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/MessageSystem/MessageTypes/ItemFreeChargeMessage.h"
#include "Scripts/MessageSystem/MessageTypes/ItemUnlockMessage.h"
#include "Scripts/Player/Requirement.h"
#include "Scripts/Shop/NoItem.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

#include <algorithm>
#include <cmath>

static constexpr int kMost = 1'000'000;                 // a damaged save may say more
// Saved values pass through setters that repair them: uses of -5 become 0 and charges of 2'000'000
// become 1'000'000, while setCharges itself takes care of negative ones. The setter of identifier
// does nothing, and that of isLoadedFromSavegame ignores its value: being called is what marks the
// item as loaded.
const ComponentClass<ShopItem> ShopItem::registered = ComponentClass<ShopItem>("ShopItem")
    .Interface<ISavegameSerializeable>()
    .Interface<IIconSupplier>()
    .Field("category", &ShopItem::category)
    .Field("displayName", &ShopItem::displayName)
    .Field("description", &ShopItem::description)
    .Field("icon", &ShopItem::icon)
    .Field("hasOverlay", &ShopItem::hasOverlay)
    .Field("overlayImage", &ShopItem::overlayImage)
    .Field("overlayColor", &ShopItem::overlayColor)
    .Field("backgroundColor", &ShopItem::backgroundColor)
    .Field("itemType", &ShopItem::itemType)
    .Field("poolType", &ShopItem::poolType)
    .Field("poolVariation", &ShopItem::poolVariation)
    .Field("challengeTypes", &ShopItem::challengeTypes)
    .Field("itemPrice", &ShopItem::itemPrice)
    .Field("lockedInEnvironments", &ShopItem::lockedInEnvironments)
    .Field("maxCharges", &ShopItem::maxCharges)
    .Field("chargeReloadDuration", &ShopItem::chargeReloadDuration)
    .Field("cooldownDuration", &ShopItem::cooldownDuration)
    .Field("allowDiscount", &ShopItem::allowDiscount)
    .Field("itemQuestReward", &ShopItem::itemQuestReward)
    .Field("sortingOrder", &ShopItem::sortingOrder)
    .Field("charges", &ShopItem::mCharges)
    .Saved("uses", &ShopItem::uses, [](ShopItem& item, int uses) { item.mUses = Clamp(uses, 0, kMost); })
    .Saved("charges", &ShopItem::charges, [](ShopItem& item, int charges) { item.setCharges(std::min(charges, kMost)); })
    .Saved("chargeReloadProgress", &ShopItem::chargeReloadProgress,
        [](ShopItem& item, float seconds) { item.mChargeReloadProgress = Clamp(seconds, 0.f, item.chargeReloadDuration); })
    .Saved("cooldownProgress", &ShopItem::cooldownProgress, &ShopItem::setCooldownProgress)
    .Saved("identifier", &ShopItem::identifier, &ShopItem::setIdentifier)
    .Saved("isLocked", &ShopItem::IsLocked, &ShopItem::setIsLocked)
    .Saved("isLoadedFromSavegame", &ShopItem::isLoadedFromSavegame, &ShopItem::setIsLoadedFromSavegame)
    .SavedField("hasUnseenUnlock", &ShopItem::hasUnseenUnlock);

static const RecordClass<CurrencyPrices> prices = RecordClass<CurrencyPrices>("ShopItem.CurrencyPrices")
    .Field("resource", &CurrencyPrices::resource)
    .Field("amount", &CurrencyPrices::amount);

using Category = ShopItem::ShopItemCategory;
static const EnumNames<Category> categories(ShopItem::ShopItemCategoryMembers);
static const EnumNames<ShopItem::ShopItemType> types(ShopItem::ShopItemTypeMembers);

// Both are defined here because the header only declares Requirement, and destroying the
// unique_ptrs needs the full type.
ShopItem::ShopItem() = default;
ShopItem::~ShopItem() = default;

void ShopItem::Initialize(ItemEnum identifier)
{
    itemIdentifier = identifier;
    mRequirements = Requirement::GetRequirements(identifier);
    // A template's 100 becomes 10 seconds, 0.25 is raised from 0.5 to 1, and 3600 is cut from 60
    // to 30. A 0 stays 0: no pause. A second call would take the root again.
    if (cooldownDuration > 0)
        cooldownDuration = std::clamp(std::sqrt(cooldownDuration), 1.0f, 30.0f);
    if (mCharges < maxCharges)
        mReloading = StartRoutine(ReloadCharges());
    if (CheckUnlock() && !mIsLoadedFromSavegame)
        hasUnseenUnlock = false;                        // what is there from the start is no news
}

// Compares instead of subtracting, so that extreme orders can't overflow: 5 against 3 gives 1 - 0
// = 1.
int ShopItem::CompareTo(const ShopItem& other) const { return (sortingOrder > other.sortingOrder) - (sortingOrder < other.sortingOrder); }

std::string ShopItem::GetLocalizedDisplayName() const { return kzutil::Language::Get(displayName); }

std::string ShopItem::GetLocalizedDescription() const
{
    return kzutil::Language::Get(IsLockedByEnvironment() ? "T_CHALLENGE_DESC_ENVIRONMENT" : description);
}

SceneObject* ShopItem::SupplyIcon(int layer) const
{
    SceneObject* object = SceneObject::Create("icon");
    object->Add<SpriteRenderer>()->setSprite(icon);
    if (hasOverlay)
    {
        SceneObject* overlay = SceneObject::Create("overlay", object);
        overlay->transform()->setLocalPosition({ 0, 0, -0.01f });
        auto* renderer = overlay->Add<SpriteRenderer>();
        renderer->setSprite(overlayImage);
        renderer->setColor(overlayColor);
    }
    object->SetLayer(layer, true);
    return object;
}

// ---------------------------------------------------------------- Saved games

std::string ShopItem::identifier() const { return object()->name(); }

// NO_ITEM can't be unlocked, and until Initialize has run that holds for any item.
void ShopItem::setIsLocked(bool isLocked) { mIsLocked = isLocked || itemIdentifier == NO_ITEM; }

// The cooldown goes before the charges because setCharges ends it when a charge is left; the other
// way round an item with charges would have to wait. OnItemUnlocked is raised for an item that was
// open before, too, so listeners must bear repeats.
void ShopItem::RestoreFromSavegame(bool isLocked, float reloadProgress, float progress, int amountOfCharges)
{
    mChargeReloadProgress = reloadProgress;
    setIsLocked(isLocked);
    setCooldownProgress(progress);
    setCharges(amountOfCharges);
    if (!mIsLocked)
        OnItemUnlocked();
}

// ---------------------------------------------------------------- Whether the player may have it

bool ShopItem::CheckUnlock()
{
    // Without requirements this stays true, so such an item opens at the first call. For an item
    // that is open already the result is false, as Unlock reports only a change.
    bool isFulfilled = true;
    for (const std::unique_ptr<Requirement>& requirement : mRequirements)
        isFulfilled &= requirement->IsFulfilled();
    return isFulfilled && Unlock(false);
}

bool ShopItem::Unlock(bool showUnlockMessage)
{
    if (!mIsLocked || itemIdentifier == NO_ITEM)
        return false;
    // The lock falls before the event, because the catalogue's UpdateUnlockedItems reads IsLocked
    // when it hears of it.
    mIsLocked = false;
    hasUnseenUnlock = true;
    if (MessageSystem* messages = GlobalGameObjects::MessageSystem(); messages && showUnlockMessage)
        messages->ShowMessage<ItemUnlockMessage>({ SupplyIcon(LayerID::UI) });
    OnItemUnlocked();
    return true;
}

bool ShopItem::IsLockedByEnvironment() const
{
    const EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
    const Environments current = environments ? environments->CurrentEnvironment() : Environments::kUndefined;
    const Environments home = GlobalGameObjects::ShopItemHolder()->GetCategoryEnvironment(category);
    // A category with a home is open there alone, and the item's own list isn't consulted; a
    // category without one goes by that list. With no manager, current is kUndefined, which locks
    // the items whose category has a home.
    return home == Environments::kUndefined ? std::ranges::find(lockedInEnvironments, current) != lockedInEnvironments.end() : home != current;
}

// A free charge opens an item whose requirements aren't met yet, but it doesn't override the
// environment.
bool ShopItem::CanBeBought() const { return !IsLockedByEnvironment() && (HasCharges() || !mIsLocked); }
// The qualified call bypasses overrides, so a subclass's further reasons against buying don't
// count here.
bool ShopItem::ShowGreyscaledInShop() const { return !ShopItem::CanBeBought(); }

// ---------------------------------------------------------------- Charges and cooldown

void ShopItem::setCharges(int charges)
{
    mCharges = std::max(0, charges);
    if (mCharges > 0)
        ResetCooldown();
    OnChargesUpdated();
    // maxCharges limits the reloading, not the count: AddCharges may go above it. The check of
    // mReloading matters because ReloadCharges itself comes through here with each charge.
    if (mCharges < maxCharges && !mReloading)
        mReloading = StartRoutine(ReloadCharges());
}

void ShopItem::AddCharges(int amount, bool showMessage)
{
    setCharges(mCharges + amount);
    MessageSystem* messages = GlobalGameObjects::MessageSystem();
    if (amount > 0 && showMessage && messages)
        messages->ShowMessage<ItemFreeChargeMessage>({ SupplyIcon(LayerID::UI) })->itemCount = amount;
}

Routine ShopItem::ReloadCharges()
{
    // A continue still waits for the next frame, because co_await stands in the loop's step.
    for (; mCharges < maxCharges; co_await NextFrame())
    {
        if (!Config::ShowShop())                        // it couldn't be used yet
            continue;
        mChargeReloadProgress += Time::DeltaTime();
        if (mChargeReloadProgress < chargeReloadDuration)
            continue;
        // The surplus is kept: 60.2 of 60 seconds leave 0.2 for the next charge. At most one
        // charge comes per frame.
        mChargeReloadProgress -= chargeReloadDuration;
        AddCharges(1, true);
    }
}

void ShopItem::setCooldownProgress(float progress)
{
    progress = progress >= 0 ? std::min(progress, 1.0f) : 1;                // not a number: none
    // While a cooldown runs, only the number changes and the running routine goes on from it; a 1
    // lets it end.
    if (progress < 1 && !mIsInCooldown)
        StartCooldown(progress);
    else
        mCooldownProgress = progress;
}

void ShopItem::StartCooldown(float progress)
{
    StopRoutine(mCooling);
    mIsInCooldown = true;
    // Without a duration the progress starts at 1, so Cooldown skips its loop with the division
    // and just clears the flag.
    mCooldownProgress = cooldownDuration > 0 ? progress : 1;
    mCooling = StartRoutine(Cooldown());
}

Routine ShopItem::Cooldown()
{
    // With a duration of 20 seconds, a frame of 0.02 adds 0.001.
    for (; mCooldownProgress < 1; co_await NextFrame())
        mCooldownProgress = std::min(1.0f, mCooldownProgress + Time::DeltaTime() / cooldownDuration);
    mIsInCooldown = false;
}

void ShopItem::ResetCooldown()
{
    // A stopped routine doesn't get to its last line, so the flag is cleared here.
    StopRoutine(mCooling);
    mIsInCooldown = false;
    mCooldownProgress = 1;
}

int ShopItem::GetGemCostsForCooldown() const
{
    // Rounds up: at 2 gems a minute, 45 remaining seconds give 1.5 and cost 2.
    return CeilToInt(ResourceManager::GEMS_TO_SKIP_COOLDOWN_PER_MINUTE * std::max(0.0f, GetRemainingCooldownTime()) / 60);
}

void ShopItem::CheckCooldown(const Action& confirmCallback, const Action& cancelCallback)
{
    // Outside a cooldown confirmCallback runs before this returns, and cancelCallback isn't used.
    if (mIsInCooldown)
        CreateSkipCooldownPopup(confirmCallback, cancelCallback, GetGemCostsForCooldown());
    else
        confirmCallback();
}
