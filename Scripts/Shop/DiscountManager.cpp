/*
 * Runs the cycle of discount and pause from Update. When nextDiscountTime has come, StartDiscount
 * picks an item and changes its price and cooldown in place, with the original values kept here;
 * EndDiscount must put them back before it lets go of the item. Whether mCurrentDiscountItem is
 * set tells the two phases apart. The pause is measured by dates, the discount by mDiscountTimer,
 * which stands still while a stop is counted.
 */
#include "Scripts/Shop/DiscountManager.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/SaveGame/SaveGameValueSerializer.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/Tutorial/TutorialSystem.h"

#include <algorithm>
#include <ranges>

class TutorialCampfire;

const ComponentClass<DiscountManager> DiscountManager::registered = ComponentClass<DiscountManager>("DiscountManager")
    .Interface<ISavegameSerializeable>()
    .Field("logDiscount", &DiscountManager::logDiscount)
    .SavedField("nextDiscountTime", &DiscountManager::nextDiscountTime)
    .SavedField("lastDiscountItems", &DiscountManager::lastDiscountItems);

// Adds the amounts whatever their resource: 10 of one and 5 of another make 15.
static int SumOf(const ShopItem& item)
{
    int sum = 0;
    for (const CurrencyPrices& price : item.itemPrice)
        sum += price.amount;
    return sum;
}

void DiscountManager::Created()
{
    Helper::RunAfterLoading(*this, [this] { Init(); });
}

void DiscountManager::Init()
{
    // OnLoad and the callback from Created both lead here; the first to come does the work.
    if (std::exchange(mInitialized, true))
        return;
    const Date now = Date::Now();
    const Date earliest = now.AddSeconds(Random::Int(DISCOUNT_START_DELAY_MIN, DISCOUNT_START_DELAY_MAX));
    const Date latest = now.AddSeconds(MIN_REAL_TIME_BETWEEN_DISCOUNTS + DISCOUNT_TIMER);       // the clock may have been set back
    // A date long past moves to between one and three minutes from now, one that lies days ahead
    // to 420 seconds from now. The clamp needs earliest to stay below latest, here 180 against 420
    // seconds at worst.
    nextDiscountTime = std::clamp(nextDiscountTime, earliest, latest);
    while (lastDiscountItems.size() > LAST_DISCOUNT_ITEMS_MAX_LENGTH)
        lastDiscountItems.pop_front();
}

void DiscountManager::Update()
{
    if (!mInitialized)
        return;
    if (!mCurrentDiscountItem)
    {
        if (nextDiscountTime <= Date::Now())
            StartDiscount();
        return;
    }
    if (IsDiscountTimerStopped())
        return;
    // Stops at exactly 0, which the comparison below relies on.
    mDiscountTimer = std::max(0.0f, mDiscountTimer - Time::DeltaTime());
    if (mDiscountTimer == 0 || mCurrentDiscountItem->IsLockedByEnvironment())      // the player has left for another land
        EndDiscount();
}

void DiscountManager::StartDiscount()
{
    // The tutorial is asked first, because ChooseDiscountItem has already cut a price when it
    // returns true.
    if (!TutorialSystem::IsTutorialFinished<TutorialCampfire>() || !ChooseDiscountItem())
    {
        // Waits two minutes before the next try; otherwise Update would try again in each frame.
        nextDiscountTime = Date::Now().AddSeconds(DISCOUNT_TIMER);
        return;
    }
    mIsPlayerLedThere = false;
    mDiscountItemFocusedTimeStamp = Date::Min();
    mDiscountTimer = DISCOUNT_TIMER;
    // This date is saved, and it already covers the discount and the pause after it, in case the
    // game closes midway. EndDiscount replaces it.
    nextDiscountTime = Date::Now().AddSeconds(MIN_REAL_TIME_BETWEEN_DISCOUNTS + DISCOUNT_TIMER);
    OnDiscountChanged(true);
}

void DiscountManager::EndDiscount()
{
    LogDiscount("discount for " + NameOf(mCurrentDiscountItem->itemIdentifier) + " has ended!");
    mCurrentDiscountItem->cooldownDuration = originalItemCooldownDuration;
    mCurrentDiscountItem->itemPrice = std::exchange(originalItemPrice, {});
    // Listeners hear of the end when the old price is back but the item is still set, so they can
    // ask which one it was.
    OnDiscountChanged(false);
    mCurrentDiscountItem = nullptr;
    nextDiscountTime = Date::Now().AddSeconds(MIN_REAL_TIME_BETWEEN_DISCOUNTS);
}

// ---------------------------------------------------------------- The item

static bool MayBeDiscounted(const ShopItem& item)
{
    return item.allowDiscount && item.CanBeBought() && !item.IsLocked() && !item.IsInCooldown() && SumOf(item) > 3;
}

// Rather one on which the player has spent little so far. A beginner can buy only a few: those take turns.
bool DiscountManager::ChooseDiscountItem()
{
    std::vector<ShopItem*> candidates = GlobalGameObjects::ShopItemHolder()->GetAllShopItems();
    std::erase_if(candidates, [](const ShopItem* item) { return !MayBeDiscounted(*item); });
    // From the latest back, and only while others remain. With candidates A, B and C, discounted
    // in that order, C and B go and A, whose turn was longest ago, is left.
    for (const ItemEnum recent : lastDiscountItems | std::views::reverse)
        if (candidates.size() > 1)
            std::erase_if(candidates, [&](const ShopItem* item) { return item->itemIdentifier == recent; });
    // An item with no uses ranks first, whatever it costs; 3 uses at a sum of 10 rank behind 1 use
    // at 20. Equal ones keep the order of the holder.
    std::ranges::stable_sort(candidates, {}, [](const ShopItem* item) { return item->uses() * SumOf(*item); });
    // Rounded up, so that a single candidate still makes a list of one; from 10 it takes 3 to 8.
    // Only an empty list gives 0.
    const int shortListLength = CeilToInt(Random::Float(0.25f, 0.75f) * static_cast<float>(candidates.size()));
    LogDiscount(Format("shortListLength {0} from {1}", shortListLength, candidates.size()));
    if (shortListLength == 0)
        return false;
    mCurrentDiscountItem = candidates[static_cast<size_t>(Random::Int(0, shortListLength))];
    LogDiscount("new discount started for " + NameOf(mCurrentDiscountItem->itemIdentifier));
    CalculateDiscountedItemPrice();
    lastDiscountItems.push_back(mCurrentDiscountItem->itemIdentifier);
    if (lastDiscountItems.size() > LAST_DISCOUNT_ITEMS_MAX_LENGTH)
        lastDiscountItems.pop_front();
    return true;
}

void DiscountManager::CalculateDiscountedItemPrice()
{
    ShopItem& item = *mCurrentDiscountItem;
    // The originals have to be kept before the lines below overwrite the item.
    originalItemPrice = item.itemPrice;
    originalItemCooldownDuration = item.cooldownDuration;
    item.cooldownDuration = std::min(item.cooldownDuration, DISCOUNT_COOLDOWN_MAX);
    const int sum = SumOf(item);
    // The sum before the cut sets the factor for every part of the price: 10 falls to 5, 20 to 14,
    // 40 to 30. A price of 10 and 5 has the sum 15, so its parts become 7 and 4. Rounding up keeps
    // an amount of 1 at 1.
    const float factor = sum < 15 ? 0.5f : sum < 30 ? 2 / 3.0f : 0.75f;
    for (CurrencyPrices& price : item.itemPrice)
    {
        const int old = std::exchange(price.amount, CeilToInt(factor * static_cast<float>(price.amount)));
        if (price.amount > 0)
            LogDiscount(Format("resource {0} price cut from {1} to {2}", NameOf(price.resource), old, price.amount));
    }
}

void DiscountManager::LogDiscount(const std::string& message) const
{
    if (logDiscount)
        LogInfo("DiscountManager: " + message);
}

// ---------------------------------------------------------------- What the shop asks

void DiscountManager::UpdateDiscountTimer(bool shouldUpdate) { mStopDiscountTimerCount = std::max(0, mStopDiscountTimerCount + (shouldUpdate ? -1 : 1)); }

bool DiscountManager::ShouldFocusDiscountItem(ShopItem::ShopItemCategory category) const
{
    return mCurrentDiscountItem && mCurrentDiscountItem->category == category && mDiscountItemFocusedTimeStamp == Date::Min();
}

void DiscountManager::OnPlayerLedTo(ShopItem::ShopItemCategory category)
{
    // Set for whichever list the player was led to, while the time stamp waits for the list of the
    // item. Later calls don't move the stamp, since ShouldFocusDiscountItem is false once it is
    // set.
    mIsPlayerLedThere = true;
    if (ShouldFocusDiscountItem(category))
        mDiscountItemFocusedTimeStamp = Date::Now();
}

bool DiscountManager::ShouldPlayDiscountIconAnimation() const
{
    // Plays from the start of the discount until 3 seconds after the item was focused.
    return mDiscountItemFocusedTimeStamp == Date::Min()
        || Date::Now().SecondsSince(mDiscountItemFocusedTimeStamp) < DISCOUNT_ICON_ANIMATION_DURATION_AFTER_FOCUS;
}
