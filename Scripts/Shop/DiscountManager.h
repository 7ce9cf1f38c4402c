// DiscountManager.h
// Now and then one item of the shop costs less for two minutes, and is ready again sooner after a use.
//
// The discount itself runs on game time; the pause between two of them also passes while the game is closed.
#pragma once

#include "Engine/Core/Date.h"
#include "Scripts/Shop/ShopItem.h"

#include <deque>

class DiscountManager : public Behaviour, public ISavegameSerializeable
{
public:
    static constexpr int DISCOUNT_START_DELAY_MIN = 60;                     // seconds after loading
    static constexpr int DISCOUNT_START_DELAY_MAX = 180;
    static constexpr float MIN_REAL_TIME_BETWEEN_DISCOUNTS = 300;
    static constexpr float DISCOUNT_TIMER = 120;                            // how long it lasts
    static constexpr float DISCOUNT_ICON_ANIMATION_DURATION_AFTER_FOCUS = 3;
    static constexpr float DISCOUNT_COOLDOWN_MAX = 3;
    static constexpr size_t LAST_DISCOUNT_ITEMS_MAX_LENGTH = 5;             // these wait while there are others

    ShopItem* currentDiscountItem() const { return mCurrentDiscountItem; }  // none: there is no discount
    Event<bool> OnDiscountChanged;                                          // it starts, or ends
    float GetRemainingDiscountNormalizedTime() const { return mDiscountTimer / DISCOUNT_TIMER; }

    // The player has an item in hand, or the environment changes: time stands still. Each stop ends with its own start.
    void UpdateDiscountTimer(bool shouldUpdate);
    bool IsDiscountTimerStopped() const { return mStopDiscountTimerCount > 0; }

    // Once for each discount the shop leads the player to the list that leads to its item, and to the item itself.
    bool ShouldFocusDiscountItem(ShopItem::ShopItemCategory category) const;        // it's in that list, and wasn't shown yet
    bool IsPlayerLedThere() const { return mIsPlayerLedThere; }             // to one of them
    void OnPlayerLedTo(ShopItem::ShopItemCategory category);
    bool ShouldPlayDiscountIconAnimation() const;                           // until the player has seen it

    void OnLoad(const AttributeKinds&) override { Init(); }

protected:
    void Created() override;
    void Update() override;

private:
    static const ComponentClass<DiscountManager> registered;

    void Init();
    void StartDiscount();
    void EndDiscount();
    bool ChooseDiscountItem();
    void CalculateDiscountedItemPrice();
    void LogDiscount(const std::string& message) const;

    bool logDiscount = true;                                                // set in the scene
    bool mInitialized = false;
    Ref<ShopItem> mCurrentDiscountItem;
    std::vector<ShopItem::CurrencyPrices> originalItemPrice;
    float originalItemCooldownDuration = 0;
    float mDiscountTimer = 0;                                               // seconds left
    bool mIsPlayerLedThere = false;
    Date mDiscountItemFocusedTimeStamp;                                     // the earliest date: not yet
    Date nextDiscountTime = Date::Now();
    std::deque<ItemEnum> lastDiscountItems;                                 // the latest comes last
    int mStopDiscountTimerCount = 0;
};
