// ShopItem.h
// Something that the player can buy. The catalogue has one of each kind, made from the template of its name.
//
// What may be bought when, and how it is paid, is the same for all and stands here; what an item does, and to whom,
// is told by the classes in ShopItems.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/NamedEnum.h"
#include "Engine/Maths/Color.h"
#include "Scripts/Challenge/ChallengeNames.h"
#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"
#include "Scripts/Shop/CurrencyPrices.h"
#include "Scripts/Shop/IIconSupplier.h"
#include "Scripts/Shop/NoItem.h"
#include "Scripts/World/Environments/Environments.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

class InputHandler;
class Requirement;
class Sprite;

class ShopItem : public Behaviour, public ISavegameSerializeable, public IIconSupplier
{
public:
    NAMED_ENUM(ShopItemCategory,
        kSheepItem = 0,
        kSheepHat = 1,
        kSheepColor = 2,
        kPlant = 3,
        kBuilding = 4,
        kBackground = 5,
        kTree = 7,
        kDecoObjects = 9,
        kFarm = 10,
        kPirate = 11,
        kWildWest = 12,
        kWinter = 13,
        kCheat = 1000000,
        kNone = 1000001,
    );
    NAMED_ENUM(ShopItemType,
        kUndefined = 0,
        kTypePlaceableItem = 1,                         // put onto the pasture
        kTypeConsumableItem = 2,                        // used on a sheep, or on a thing
    );
    using CurrencyPrices = ::CurrencyPrices;
    using Action = std::function<void()>;
    using ShopItemSuccess = std::function<int()>;       // does what the item is for. How many times; 0: it wasn't possible

    ShopItem();
    ~ShopItem() override;
    void Initialize(ItemEnum identifier);               // by the catalogue

    // ---- using it on what it was dropped on. For free: somebody threw it, nothing is paid or counted
    virtual void ActivateItem(InputHandler* target, bool isForFree) = 0;
    virtual int GetHighlightBitMask() const = 0;        // what it may be dropped on: HighlightProperties::HIGHLIGHT_...

    // ---- whether the player may have it now
    virtual bool CanBeBought() const;
    virtual void ShowWhyNot() {}                        // a dialog that tells the player, where there is more to say than its lock
    virtual bool ShowGreyscaledInShop() const;
    bool IsLocked() const { return mIsLocked; }
    bool IsLockedByEnvironment() const;
    bool CheckUnlock();                                 // true when this call unlocked it
    bool Unlock(bool showUnlockMessage);
    const std::vector<std::unique_ptr<Requirement>>& Requirements() const { return mRequirements; }
    bool hasUnseenUnlock = false;                       // the shop shows a mark on it until the player has seen it

    // ---- uses for nothing, that come back with time
    int charges() const { return mCharges; }
    void setCharges(int charges);
    void AddCharges(int amount, bool showMessage);
    bool HasCharges() const { return mCharges > 0; }
    int GetAmountOfCharges() const { return mCharges; }
    float chargeReloadProgress() const { return mChargeReloadProgress; }    // seconds

    // ---- the pause after a use that was paid
    float cooldownProgress() const { return mCooldownProgress; }            // 0..1; 1: none
    void setCooldownProgress(float progress);
    bool IsInCooldown() const { return mIsInCooldown; }
    float GetCooldownProgress() const { return mCooldownProgress; }
    float GetRemainingCooldownTime() const { return (1 - mCooldownProgress) * cooldownDuration; }
    int GetGemCostsForCooldown() const;
    void StartCooldown(float progress);
    void ResetCooldown();
    void CheckCooldown(const Action& confirmCallback, const Action& cancelCallback);

    // ---- paying
    bool HasEnoughResources() const;
    void CheckResources(const Action& confirmCallback, const Action& cancelCallback);
    void CreateSkipCooldownPopup(const Action& confirmCallback, const Action& cancelCallback, int gemCosts);
    void UpdateChallenges(int amount, const SceneObject* target);           // for a use of which the shop knows nothing
    int uses() const { return mUses; }

    virtual void OnRefresh() {}                         // the flock changed, and with it the prices of some
    virtual bool ReleaseGamePadInput() const { return true; }
    int CompareTo(const ShopItem& other) const;         // in its strip: -1, 0, 1

    std::string GetLocalizedDisplayName() const;
    std::string GetLocalizedDescription() const;
    SceneObject* SupplyIcon(int layer) const override;

    void RestoreFromSavegame(bool isLocked, float reloadProgress, float progress, int amountOfCharges);
    void OnLoad(const AttributeKinds&) override {}

    Event<> OnChargesUpdated;
    Event<> OnItemUsed;                                 // it was paid
    Event<> OnItemUnlocked;
    Event<> OnPriceChanged;
    Event<> OnResourcesChanged;

    // ---- set in the template; prices and cooldown change during a discount
    ShopItemCategory category = ShopItemCategory::kNone;
    std::string displayName = "item";                   // these two are keys of texts
    std::string description = "Item Description";
    Ref<Sprite> icon;
    bool hasOverlay = false;
    Ref<Sprite> overlayImage;
    Color overlayColor = Color::white();
    Color backgroundColor = Color::white();             // of its tile
    ShopItemType itemType = ShopItemType::kUndefined;
    ObjectPool::ObjectType poolType{};                  // what it puts onto the pasture
    int poolVariation = 0;
    ChallengeNames challengeTypes;                      // that a use counts for
    std::vector<CurrencyPrices> itemPrice;              // empty: free
    std::vector<Environments> lockedInEnvironments;
    int maxCharges = 0;
    float chargeReloadDuration = 0;                     // seconds, for each
    float cooldownDuration = 1;                         // seconds; the template tells their square, 30 seconds at most
    bool allowDiscount = false;
    int itemQuestReward = 0;
    int sortingOrder = 0;

    ItemEnum itemIdentifier = NO_ITEM;

protected:
    // The way of every purchase. It may ask the player first; the fail callback hears of a no.
    void BuyItem(const ShopItemSuccess& successCallback, const Action& failCallback, bool isForFree, SceneObject* target);
    virtual int PayForItem();                           // the price as listed
    // Now, or when the sheep has woken up.
    static void HandleSleepingSheep(InputHandler* target, const std::function<void(InputHandler*)>& wakeUpCallback);

private:
    static const ComponentClass<ShopItem> registered;

    void UseItem(const ShopItemSuccess& successCallback, SceneObject* target, bool isForFree);
    Routine ReloadCharges();
    Routine Cooldown();
    std::string identifier() const;
    void setIdentifier(const std::string&) {}
    void setIsLocked(bool isLocked);
    bool isLoadedFromSavegame() const { return mIsLoadedFromSavegame; }
    void setIsLoadedFromSavegame(bool) { mIsLoadedFromSavegame = true; }

    int mUses = 0;
    int mCharges = 0;
    float mChargeReloadProgress = 0;
    float mCooldownProgress = 1;
    bool mIsInCooldown = false;
    bool mIsLocked = true;
    bool mIsLoadedFromSavegame = false;
    RoutineHandle mReloading;
    RoutineHandle mCooling;
    std::vector<std::unique_ptr<Requirement>> mRequirements;
};
