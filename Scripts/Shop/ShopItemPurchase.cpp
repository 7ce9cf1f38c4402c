// The way from the wish for an item to its use: what it costs, and who has to hear of it.
#include "Scripts/Shop/ShopItem.h"

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupGems.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Menu/Popups/PopupYesNoPriceText.h"
#include "Scripts/Sheep/Needs/SheepNeedHandler.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateSleeping.h"
#include "Scripts/Sheep/States/StateWakeUp.h"
#include "Scripts/Shop/DiscountManager.h"
#include "Scripts/Shop/ShopHud/ItemNotUsed.h"
#include "Scripts/Social/SocialQuestManager.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

#include <algorithm>
#include <cmath>

// Named only as a template argument below, so a declaration is enough here.
class ChallengeDiscount;

using Analytics = GoogleAnalyticsHandler;

// The resource becomes part of the event's name, so the currencies are counted apart: spending
// Resource::Gem is logged under the constant with _GEM behind it.
static void LogSpending(Resource resource, const std::string& label, int amount)
{
    Analytics::LogEvent(Analytics::ANALYTICS_EVENT_SPENT_RESOURCE + ("_" + Text::Upper(NameOf(resource))), label, amount);
}

// One unit above the target, or nothing when there is no target.
static std::optional<Vector3> Above(const SceneObject* target)
{
    return target ? std::optional(target->transform()->position() + Vector3::up()) : std::nullopt;
}

// Tries the ways to an item in a fixed order: for free, from a charge, then by paying. The first
// two come before the test of the lock, so they work on a locked item too. The success callback
// does the actual work and returns the number of its effects.
void ShopItem::BuyItem(const ShopItemSuccess& successCallback, const Action& failCallback, bool isForFree, SceneObject* target)
{
    // A free use goes past UseItem, so it has no payment, cooldown or purchase events, and it
    // counts as a use whatever the callback returns.
    if (isForFree || Config::ShopItemsForFree())
    {
        // Needs a statement of its own: the order in which arguments are evaluated is unspecified,
        // so within the call below the callback could run first and move or remove the target.
        const std::optional<Vector3> checkmark = Above(target);
        ReportChallenges(challengeTypes, successCallback(), itemIdentifier, checkmark);
        ++mUses;
        return;
    }
    if (HasCharges())
    {
        // UseItem raises mUses only after an effect, which is how a wasted try is told from a real
        // one. The charge is taken off after UseItem has returned, so HasCharges still sees it
        // there.
        const int before = mUses;
        UseItem(successCallback, target, true);
        return mUses > before ? setCharges(mCharges - 1) : void();         // without an effect it's still there
    }
    if (mIsLocked)
        return;
    // The answer may come later, when the target is gone.
    const Action confirm = [this, successCallback, where = Ref<SceneObject>(target)] { UseItem(successCallback, where, false); };
    if (mIsInCooldown)
        CreateSkipCooldownPopup(confirm, failCallback, GetGemCostsForCooldown());
    else
        CheckResources(confirm, failCallback);
}

// Runs the effect first and settles everything else afterwards. A result of zero or less leaves
// before the use is counted, paid for or reported, so a failed use costs nothing.
void ShopItem::UseItem(const ShopItemSuccess& successCallback, SceneObject* target, bool isForFree)
{
    const std::optional<Vector3> above = Above(target);             // the use may take the target away
    const std::vector<CurrencyPrices> agreed = itemPrice;           // and change the price: each sheep makes the next one dearer
    const int effects = successCallback();
    if (effects <= 0)
        return above ? ItemNotUsed::Show(*this, *above) : void();
    ++mUses;
    int value = 0;
    for (const CurrencyPrices& price : agreed)
        value += price.amount;
    if (!isForFree)
    {
        // PayForItem reads itemPrice, so the agreed price is put in its place for the call and the
        // new one is put back afterwards. If a sheep was offered for 20 and its arrival raised the
        // price to 25, the player pays 20 and the shop goes on with 25.
        const std::vector<CurrencyPrices> next = std::exchange(itemPrice, agreed);
        value = PayForItem();
        itemPrice = next;
    }
    OnItemUsed();
    if (const DiscountManager* discounts = GlobalGameObjects::DiscountManager(); discounts && discounts->currentDiscountItem() == this)
        ChallengeController::OnChallengeProgress<ChallengeDiscount>();
    if (auto* needs = target ? target->Get<SheepNeedHandler>() : nullptr)
    {
        if (category == ShopItemCategory::kSheepColor)
            needs->OnNeedSolved(SheepNeedSolution::Solution::kColor);
        if (category == ShopItemCategory::kSheepHat)
            needs->OnNeedSolved(SheepNeedSolution::Solution::kHat);
    }
    // The names of the categories begin with a k, which substr cuts off: kSheepHat gives an event
    // that ends in _SHEEPHAT.
    Analytics::LogEvent(Analytics::ANALYTICS_EVENT_PURCHASED_CATEGORY + ("_" + Text::Upper(NameOf(category).substr(1))), object()->name(), value);
    Analytics::LogEvent(Analytics::ANALYTICS_EVENT_ITEM_PURCHASED, object()->name(), value);
    SocialQuestManager::OnItemPurchased(*this);
    // Has to come after PayForItem, which still charges for what is left of the old cooldown.
    if (!HasCharges())
        StartCooldown(0);
    ReportChallenges(challengeTypes, effects, itemIdentifier, above);
}

// ---------------------------------------------------------------- Paying

// What the player lacks, and the rest of a cooldown, is paid with gems.
int ShopItem::PayForItem()
{
    ResourceManager* purse = GlobalGameObjects::ResourceManager();
    int listed = 0;
    int gems = 0;
    for (const CurrencyPrices& price : itemPrice)
    {
        listed += price.amount;
        // Takes what the player holds and turns each missing unit into one gem. With a price of 20
        // and 15 in the purse, part is 15 and 5 gems are added.
        const int part = std::min(price.amount, purse->ResourceAmounts().at(price.resource));
        if (part > 0)
        {
            purse->UseResource(price.resource, part, true);
            LogSpending(price.resource, object()->name(), part);
        }
        gems += price.amount - part;
    }
    // Worked out at the moment of paying, not handed over from the popup.
    if (const int skip = GetGemCostsForCooldown(); skip > 0)
    {
        gems += skip;
        LogSpending(Resource::Gem, "skip cooldown", skip);
    }
    if (gems > 0)
    {
        purse->UseResource(Resource::Gem, gems, true);
        LogSpending(Resource::Gem, object()->name(), gems);
    }
    // The sum of the listed amounts over all currencies, whatever they were paid with; gems for
    // skipping a cooldown aren't in it.
    return listed;
}

// Each price is tested on its own. An empty list, or one with amounts of zero or less, is enough
// without a look into the purse.
bool ShopItem::HasEnoughResources() const
{
    const ResourceManager* purse = GlobalGameObjects::ResourceManager();
    const bool isEnough = std::ranges::all_of(itemPrice, [&](const CurrencyPrices& price) {
        return price.amount <= 0 || purse->HasResource(price.resource, price.amount);
    });
    return isEnough || Config::ShopItemsForFree();
}

void ShopItem::CheckResources(const Action& confirmCallback, const Action& cancelCallback)
{
    if (HasEnoughResources())
        return confirmCallback();
    // Gems can't stand in for a price that is itself in gems, so the player is offered more of
    // them. The first argument is empty: unlike the cooldown popup, this one passes nothing that
    // would take up the purchase again.
    if (std::ranges::any_of(itemPrice, [](const CurrencyPrices& price) { return price.resource == Resource::Gem && price.amount > 0; }))
        return PopupGems::Offer({}, cancelCallback);
    ResourceManager::CreatePayWithGemsPopup(confirmCallback, cancelCallback, itemPrice, false);
}

// Asks one question for two obstacles: the cooldown and whatever resources are missing, added up
// in gems. The texts speak of skipping alone when nothing is missing, otherwise of buying at once.
// The remaining time is rounded to whole seconds, so 65 seconds read 1:05.
void ShopItem::CreateSkipCooldownPopup(const Action& confirmCallback, const Action& cancelCallback, int gemCosts)
{
    const int missing = ResourceManager::GetMissingResourcesAsGemCosts(itemPrice);
    const int seconds = static_cast<int>(std::nearbyint(GetRemainingCooldownTime()));
    const int combined = missing + gemCosts;

    auto question = std::make_shared<PopupQueue::PopupYesNoPriceTextParameters>();
    question->Title = kzutil::Language::GetStringWithParams(missing <= 0 ? "T_POPUP_SKIP_COOLDOWN" : "T_POPUP_BUY_INSTANTLY_TITLE",
        { { "number", std::to_string(combined) } });
    question->Text = kzutil::Language::GetStringWithParams(missing <= 0 ? "T_POPUP_SKIP_COOLDOWN_MIN" : "T_POPUP_BUY_INSTANTLY_TEXT",
        { { "number", Format("{0}:{1:00}", seconds / 60, seconds % 60) } });
    question->Prices = { { Resource::Gem, combined } };
    question->ResourceDisplayVisibility = PopupQueue::Visibility::kOpen;
    question->AddBackgroundPlane = true;
    question->CallbackCancel = cancelCallback;
    // The callbacks are captured as copies, since the references passed in may be gone by the time
    // the player answers.
    question->CallbackConfirm = [=, this] {
        // A price in gems comes on top of those that the player holds for it.
        int gems = combined;
        // With a price of 8 gems, 10 held and 3 for the cooldown, nothing is missing and the popup
        // shows 3. The purchase takes 8 + 3 = 11, so the player is short by one and gets the
        // offer.
        for (const CurrencyPrices& price : itemPrice)
            if (price.resource == Resource::Gem)
                gems += std::min(price.amount, GlobalGameObjects::ResourceManager()->ResourceAmounts().at(Resource::Gem));
        if (GlobalGameObjects::ResourceManager()->HasResource(Resource::Gem, gems))
            confirmCallback();
        else
            PopupGems::Offer([=, this] { CreateSkipCooldownPopup(confirmCallback, cancelCallback, gemCosts); }, cancelCallback);
    };
    PopupQueue::CreatePopup<PopupYesNoPriceText>(question);
    Analytics::LogView(Analytics::ANALYTICS_ENTER_VIEW_SKIP_COOLDOWN_POPUP);
}

// ---------------------------------------------------------------- Who hears of it

void ShopItem::UpdateChallenges(int amount, const SceneObject* target) { ReportChallenges(challengeTypes, amount, itemIdentifier, Above(target)); }

// Calls back once the sheep is awake. One that is waking up gets the callback added to its event,
// a sleeping one is asked to wake up, and in any other state, or without a state machine, the call
// happens at once, before this method returns.
void ShopItem::HandleSleepingSheep(InputHandler* target, const StateWakeUp::WokeUp& wakeUpCallback)
{
    const auto* machine = target->Get<SheepStateMachine>();
    ISheepState* state = machine ? machine->GetCurrentState() : nullptr;
    if (auto* wakingUp = dynamic_cast<StateWakeUp*>(state))
        wakingUp->OnWokeUp.Add(wakeUpCallback);
    else if (auto* sleeping = dynamic_cast<StateSleeping*>(state))
        sleeping->WakeUpWhenReady(wakeUpCallback);
    else
        wakeUpCallback(target);
}
