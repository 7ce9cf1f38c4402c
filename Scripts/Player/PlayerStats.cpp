/*
 * Turns experience into levels and levels into news for the player. SetExperience stores the value
 * and calls CheckLevelUp, which spends the experience a level costs, goes through SetExperience
 * again for the rest and gathers unlocked shop items in mUnlockedItems until TriggerLevelUp can
 * show them. Apart from that, CheckUnlocks runs when a camera shot ends in the pasture; it
 * announces items and then has CheckEnvironmentUnlocks offer an environment, which
 * MoveToUnlockedEnvironment pays for and enters. mDueOffer is saved, so an offer that couldn't be
 * shown yet is tried again later.
 */
#include "Scripts/Player/PlayerStats.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/LeaderboardManager.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/StatisticsManager.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Menu/MainMenuController.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/MessageSystem/MessageTypes/ItemUnlockMessage.h"
#include "Scripts/MessageSystem/MessageTypes/LevelUpMessage.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/Experience/ExperienceDisplay.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

#include <cmath>

// Named only as template arguments here, so a declaration is enough.
class ChallengeAdventureLevelUp;
class PopupUnlockedEnvironment;

// The level has to be restored before the experience: SetExperience compares with the current
// level at once, and a high level's experience would bring level-ups if the level were still 1.
const ComponentClass<PlayerStats> PlayerStats::registered = ComponentClass<PlayerStats>("PlayerStats")
    .Interface<ISavegameSerializeable>()
    .Field("MaxLevel", &PlayerStats::MaxLevel)
    .Saved("Level", &PlayerStats::Level, &PlayerStats::SetLevel)
    .Saved("Experience", &PlayerStats::Experience, &PlayerStats::SetExperience)
    .Saved("TimePlayed", &PlayerStats::TimePlayed, &PlayerStats::SetTimePlayed)
    .Saved("DueOffer", &PlayerStats::DueOffer, &PlayerStats::SetDueOffer);

// Nobody gets there, but a damaged save may say more. The experience of all levels together is still a number.
static constexpr int kHighestLevel = 1500;
// A single step stays small as well: level 1500 asks for 1500 * 1504 + 15 = 2,256,015, far inside
// an int.
static constexpr int kMostExperience = 500'000'000;

void PlayerStats::Start()
{
    if (MainMenuController* menu = GlobalGameObjects::MainMenuController())
        menu->onCamerashotEnded.Add(this, &PlayerStats::CheckUnlocks);
}

void PlayerStats::OnLoad(const AttributeKinds&)
{
    ExperienceDisplay* display = GlobalGameObjects::ExperienceDisplay();
    if (!display)
        return;
    // This may raise the level first, so the text is updated after it.
    display->SetProgressBarValue(GetLevelProgress());
    display->UpdateLevelText();
}

void PlayerStats::Update() { mTimePlayed += static_cast<double>(RealTimesystem::RealDeltaTime()); }

// NaN or infinity from a save becomes 0, since adding frame times would never bring it back to a
// usable number. Negative times become 0, too.
void PlayerStats::SetTimePlayed(float seconds) { mTimePlayed = std::isfinite(seconds) ? std::max(seconds, 0.f) : 0; }

// ---------------------------------------------------------------- Levels

void PlayerStats::SetLevel(int level) { mLevel = Clamp(level, 1, kHighestLevel); }

// CheckLevelUp calls this again with what is left after a level. The display and the statistics
// are therefore told once for each nested call, the innermost first; as the fields are read
// afterwards, each call reports the final level and experience.
void PlayerStats::SetExperience(int experience)
{
    mExperience = Clamp(experience, 0, kMostExperience);
    const bool levelUp = CheckLevelUp();
    if (ExperienceDisplay* display = GlobalGameObjects::ExperienceDisplay())
        display->OnExperienceChanged(levelUp);
    if (StatisticsManager* statistics = GlobalGameObjects::StatisticsManager())
        statistics->UpdateExperience(mLevel, mExperience);
}

// Grows with the square of the level: 1 * 5 + 15 = 20 at level 1, 2 * 6 + 15 = 27 at level 2, 3 *
// 7 + 15 = 36 at level 3.
int PlayerStats::GetExperienceRequiredForLevelUp() const { return mLevel * (mLevel + 4) + 15; }

float PlayerStats::GetLevelProgress()
{
    CheckLevelUp();
    // At MaxLevel, or while bubbles hold a level back, the experience can exceed what is required;
    // the clamp keeps the bar full then.
    return Clamp01(static_cast<float>(mExperience) / static_cast<float>(GetExperienceRequiredForLevelUp()));
}

static std::vector<IIconSupplier*> UnlockItems()
{
    ShopItemHolder* shop = GlobalGameObjects::ShopItemHolder();
    return shop ? shop->CheckUnlocks() : std::vector<IIconSupplier*>();
}

// With 50 experience at level 1, the first step takes 20 and leaves 30 at level 2; the nested
// SetExperience takes 27 more and leaves 3 at level 3. When it returns, isDue is false and the
// outer loop ends.
bool PlayerStats::CheckLevelUp()
{
    // At MaxLevel nothing is due any more, and experience just piles up to its limit.
    const auto isDue = [this] { return mExperience >= GetExperienceRequiredForLevelUp() && mLevel < MaxLevel; };
    // While experience is still flying, the last bubble brings the level.
    if (!isDue() || ObjectPool::GetInstance().GetObjectCount(ObjectPool::ObjectType::kDefaultExpBubble) > 0)
        return false;

    while (isDue())
    {
        // Must be read before SetLevel, because the requirement depends on the level.
        const int required = GetExperienceRequiredForLevelUp();
        SetLevel(mLevel + 1);
        SetExperience(mExperience - required);                  // brings the levels after this one, too
        // Runs after the nested levels, so the shop is already asked at the final level. The items
        // are appended because nested calls have put theirs into the same list.
        const std::vector<IIconSupplier*> items = UnlockItems();
        mUnlockedItems.insert(mUnlockedItems.end(), items.begin(), items.end());
    }
    // One waiting routine serves all levels. A nested call may have started it already, and it
    // reads the list only after the end of a frame, so items added by the outer calls are still
    // included.
    if (!mLevelUpAction)
        mLevelUpAction = StartRoutine(TriggerLevelUp());
    if (LeaderboardManager* leaderboard = GlobalGameObjects::LeaderboardManager())
        leaderboard->UpdateLeaderboard();
    ChallengeController::OnChallengeProgress<ChallengeAdventureLevelUp>(mLevel, false);
    return true;
}

// The message waits until the player touches nothing, and has put down or used what came from the shop.
Routine PlayerStats::TriggerLevelUp()
{
    // Without an InputMaster the loop waits for just one end of frame.
    const InputMaster* input = GlobalGameObjects::InputMaster();
    do
        co_await EndOfFrame();
    while (input && (input->HasActiveInputs() || input->HasExclusiveHandler()));
    // The exchange empties the list, so the next message doesn't repeat these items. Without a
    // MessageSystem it isn't reached, and the items stay for a later level-up.
    if (MessageSystem* messages = GlobalGameObjects::MessageSystem())
        messages->ShowMessage<LevelUpMessage>(ItemMessage::IconsOf(std::exchange(mUnlockedItems, {})));
}

// ---------------------------------------------------------------- What they unlock

void PlayerStats::CheckUnlocks(bool intoMainmenu)
{
    if (intoMainmenu)
        return;
    MessageSystem* messages = GlobalGameObjects::MessageSystem();
    const std::vector<IIconSupplier*> items = UnlockItems();
    if (messages && !items.empty())
        messages->ShowMessage<ItemUnlockMessage>(ItemMessage::IconsOf(items));
    // Also done when no item was unlocked. Nobody waits for the answer here, so both callbacks are
    // empty.
    CheckEnvironmentUnlocks({}, {});
}

// Calling an empty std::function throws, and callers may pass one.
static void Call(const PlayerStats::Action& action)
{
    if (action)
        action();
}

// Of several, the others wait in the choice of environments.
bool PlayerStats::CheckEnvironmentUnlocks(const Action& callbackSuccess, const Action& callbackFailure)
{
    EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
    const std::vector<IIconSupplier*> unlocked = environments ? environments->CheckUnlocks() : std::vector<IIconSupplier*>();
    // A newly unlocked environment replaces an older due offer. When nothing is new, the one kept
    // from before, perhaps from the save, stands.
    if (!unlocked.empty())
        mDueOffer = static_cast<EnvironmentData*>(unlocked.front())->environmentType;
    // No offer for players who have seen the new environment where they choose one.
    if (!environments || mDueOffer == Environments::kUndefined || !environments->GetEnvironmentData(mDueOffer).HasUnseenUnlock())
        return false;
    auto offer = std::make_shared<PopupQueue::PopupUnlockedEnvironmentParameters>();
    // mDueOffer is left as it is, so the next check can make the offer.
    if (!PopupQueue::CanBeShown<PopupUnlockedEnvironment>() || PopupQueue::PopupAlreadyInQueue(*offer))
        return false;

    // A copy, because OnTurn resets mDueOffer before the handlers need the type.
    const Environments type = mDueOffer;
    const EnvironmentData& environment = environments->GetEnvironmentData(type);
    const int fullPrice = environment.priceToBuy;
    // The popup may outlive this component, hence the Ref that is tested first. From here on the
    // offer is no longer due.
    offer->OnTurn = [self = Ref<PlayerStats>(this)] { self ? self->SetDueOffer(Environments::kUndefined) : void(); };
    offer->environmentIcon = environment.icon;
    offer->environmentName = environment.GetName();
    offer->ShopVisibility = offer->ResourceDisplayVisibility = offer->XpBarVisibility = offer->FlockSizeVisibility = PopupQueue::Visibility::kHide;
    offer->newPrice = { Resource::HappyStars, environment.GetFinalPrice() };
    // Negative for a discount: 150 instead of 200 gives -50 * 100 / 200 = -25. A full price of 0
    // would divide by zero. Differences below one percent are cut to 0, and then no old price is
    // set.
    if (fullPrice != 0)
        offer->percentage = (offer->newPrice.amount - fullPrice) * 100 / fullPrice;
    if (offer->percentage != 0)
        offer->oldPrice = { Resource::HappyStars, fullPrice };
    // Everything is captured by value, since the answer comes long after this method has returned.
    // The player pays the price that was offered, and the environment is looked up anew by its
    // type.
    offer->successHandler = [callbackSuccess, type, price = offer->newPrice] {
        Call(callbackSuccess);
        if (EnvironmentsManager* manager = GlobalGameObjects::EnvironmentsManager())
            MoveToUnlockedEnvironment(manager->GetEnvironmentData(type), price);
    };
    offer->failureHandler = [callbackFailure] { Call(callbackFailure); };
    PopupQueue::CreatePopup<PopupUnlockedEnvironment>(offer);
    return true;
}

void PlayerStats::MoveToUnlockedEnvironment(EnvironmentData& environment, CurrencyPrices price, const Action& onCancel)
{
    // Holds the type and not the reference, because it may run only after the gem popup has been
    // answered.
    const auto move = [type = environment.environmentType] {
        EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
        environments->GetEnvironmentData(type).Buy();
        environments->SetEnvironment(type);
    };
    // When the resource suffices, the move happens at once and no popup appears.
    if (GlobalGameObjects::ResourceManager()->UseResource(price.resource, price.amount, true))
        return move();

    // Gems pay for what is missing.
    const auto owned = [resource = price.resource] { return GlobalGameObjects::ResourceManager()->ResourceAmounts().at(resource); };
    // What the player owns is read when the popup is answered, not when it opens. With 30 owned of
    // a price of 50, the 30 are taken here and gems stand for the other 20.
    const auto payRest = [=] {
        using Analytics = GoogleAnalyticsHandler;
        GlobalGameObjects::ResourceManager()->UseResource(price.resource, std::min(owned(), price.amount), true);
        // Logs the whole price, including the part covered by gems.
        Analytics::LogEvent(Analytics::ANALYTICS_EVENT_SPENT_RESOURCE + ("_" + Text::Upper(NameOf(price.resource))), "change environment", price.amount);
        move();
    };
    ResourceManager::CreatePayWithGemsPopup(payRest, onCancel, { price }, true);
}
