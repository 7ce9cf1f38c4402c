/*
 * Decides when a sheep offers a challenge and which one, counts reports for those that run, and
 * saves them. Update runs a countdown that ends with an exclamation mark on a sheep;
 * ActivateChallengeForSheep then chooses, starts and shows a challenge; Count feeds it until it is
 * solved and removed. While mHandlerWithExclamationMark is set the countdown stands still, so it
 * must be cleared when the mark goes. sortedChallenges keeps the classes with the latest first,
 * and the choice favours those further back.
 */
#include "Scripts/Challenge/ChallengeController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Sprite.h"
#include "Scripts/Challenge/Challenge.h"
#include "Scripts/Challenge/CheckmarkController.h"
#include "Scripts/Challenge/SheepChallengeHandler.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Menu/Popups/PopupManager.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/AchievementManager.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/SaveGame/SaveGameValueSerializer.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateChangeEnvironment.h"
#include "Scripts/Sheep/States/StateFalling.h"
#include "Scripts/Sheep/States/StateSleeping.h"
#include "Scripts/Shop/ItemEnum.h"
#include "Scripts/Shop/NoItem.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/Tutorial/TutorialSystem.h"

#include <algorithm>

// Declared only: their ClassInfo is looked up without a definition and may come back empty, which
// is why the code below tests it before use.
class AdventurePiratesParrot;
class ChallengeAdventureFindParrot;
class ChallengeAdventureLevelUp;
class ChallengeDecoCategory;
class TutorialCampfire;

using Type = Challenge::ChallengeType;

// GetIcon compares typeName with the class name of a challenge, so a row must spell it exactly as
// the class is registered.
const RecordClass<ChallengeController::ChallengeIcon> ChallengeController::ChallengeIcon::record =
    RecordClass<ChallengeIcon>("ChallengeController.ChallengeIcon")
        .Field("typeName", &ChallengeIcon::TypeName)
        .Field("icon", &ChallengeIcon::Icon)
        .Field("overlayIcon", &ChallengeIcon::OverlayIcon)
        .Field("overlayColor", &ChallengeIcon::OverlayColor);

// One row for each class name; GetRewardType takes the resource from it.
const RecordClass<ChallengeController::ChallengeRewardType> ChallengeController::ChallengeRewardType::record =
    RecordClass<ChallengeRewardType>("ChallengeController.ChallengeRewardType")
        .Field("typeName", &ChallengeRewardType::typeName)
        .Field("resource", &ChallengeRewardType::resource)
        .Field("itemType", &ChallengeRewardType::itemType)
        .Field("itemCount", &ChallengeRewardType::itemCount);

// "Never" is saved too, as more seconds than other values may have.
static float ReadTime(const std::string& text)
{
    constexpr float kNever = std::numeric_limits<float>::max();
    // Half of the largest float is the border, so a "never" that lost some digits as text is still
    // recognised. Text that isn't a number counts as 0 here and is left to SavedText to judge.
    return Numbers::ReadFloat(text).value_or(0) > kNever / 2 ? kNever : SavedText<float>::Read(text);
}

// Field covers the settings and tables, Saved and SavedField what belongs to a player's game. The
// count until the next item quest is raised to half of the smallest int at least, because Count
// lowers it without a floor and a loaded smallest int would overflow.
const ComponentClass<ChallengeController> ChallengeController::registered =
    ComponentClass<ChallengeController>("ChallengeController")
        .Field("minTimeBetweenChallenges", &ChallengeController::MIN_TIME_BETWEEN_CHALLENGES)
        .Field("defaultTimeBetweenChallenges", &ChallengeController::DEFAULT_TIME_BETWEEN_CHALLENGES)
        .Field("maxTimeBetweenChallenges", &ChallengeController::MAX_TIME_BETWEEN_CHALLENGES)
        .Field("maxNumberOfChallenges", &ChallengeController::MAX_NUMBER_OF_CHALLENGES)
        .Field("exclamationMark", &ChallengeController::exclamationMark)
        .Field("testChallenge", &ChallengeController::testChallenge)
        .Field("challengeIcons", &ChallengeController::ChallengeIcons)
        .Field("rewards", &ChallengeController::Rewards)
        .Saved("timeToNextChallenge", [](const ChallengeController& c) { return SavedText<float>::Write(c.mTimeToNextChallenge); },
            [](ChallengeController& c, const std::string& text) { c.mTimeToNextChallenge = ReadTime(text); })
        .SavedField("timeSinceLastChallengeStart", &ChallengeController::timeSinceLastChallengeStart)
        .Saved("challengesToSolveUntilNextItemQuest", [](const ChallengeController& c) { return c.challengesToSolveUntilNextItemQuest; },
            [](ChallengeController& c, int count) { c.challengesToSolveUntilNextItemQuest = std::max(count, std::numeric_limits<int>::min() / 2); })
        .Saved("saveSortedChallenges", &ChallengeController::saveSortedChallenges, &ChallengeController::setSaveSortedChallenges)
        .Saved("saveCurrentChallenges", &ChallengeController::saveCurrentChallenges, &ChallengeController::setSaveCurrentChallenges)
        .Saved("gemQuestStartTimes", &ChallengeController::savedGemQuestStartTimes, &ChallengeController::setSavedGemQuestStartTimes)
        .Saved("gemQuestEndTimes", &ChallengeController::savedGemQuestEndTimes, &ChallengeController::setSavedGemQuestEndTimes)
        .Saved("saveCurrentGemQuest", &ChallengeController::saveCurrentGemQuest, &ChallengeController::setSaveCurrentGemQuest)
        .SavedField("allowGemQuests", &ChallengeController::allowGemQuests)
        .Saved("saveCurrentAdventure", &ChallengeController::saveCurrentAdventure, &ChallengeController::setSaveCurrentAdventure)
        .SavedField("currentItemQuestReward", &ChallengeController::currentItemQuestReward)
        .Saved("saveCurrentItemQuest", &ChallengeController::saveCurrentItemQuest, &ChallengeController::setSaveCurrentItemQuest);

// Asks for exactly this class, not for one derived from it. An empty pointer is of no type.
static bool IsOf(const ChallengeController::ChallengePointer& challenge, ClassInfo type) { return challenge && challenge->GetTypeOfChallenge() == type; }

// Sheep are registered before the controller has come to its turn.
void ChallengeController::Created() { Initialize(); }

void ChallengeController::Initialize()
{
    // The flag is set before the work, so whoever calls first fills the lists and a later call
    // can't fill them twice.
    if (std::exchange(mInitialized, true))
        return;
    for (const ClassInfo type : ClassInfo::List<Challenge>())
    {
        // One of each class is kept only to be asked about its family, availability and priority.
        // What the player gets is made anew, so these don't gather any counts.
        const ChallengePointer challenge(type.Make<Challenge>());
        // Adventures land in mAllChallenges too. ChallengeAdventure answers false to IsAvailable,
        // and that keeps its steps out of ChooseNextChallenge as long as they don't override it.
        const Type family = challenge->GetChallengeType();
        (family == Type::Item ? mItemQuests : family == Type::GemQuest ? mGemQuests : mAllChallenges).push_back(challenge);
    }
    ListenToOffers();
    ListenToGemQuestTimes();
}

// ---------------------------------------------------------------- Each frame

void ChallengeController::Update()
{
    // Offers begin with the first campfire. Nobody waits longer than that for one, whatever a damaged save says.
    if (mTimeToNextChallenge > MAX_TIME_BETWEEN_CHALLENGES && TutorialSystem::IsTutorialFinished<TutorialCampfire>())
        ResetTimeToNextChallenge();

    // An open popup stops the countdown, the clock for gifts and the time since the last start.
    // The check for challenges that ran out goes on below.
    const PopupManager* popups = GlobalGameObjects::PopupManager();
    if (!popups || !popups->IsPopupOpen())
    {
        timeSinceLastChallengeStart += Time::DeltaTime();
        GiveWhatTheBookAsks();
        // Only one sheep wears the mark at a time, and a full list holds the countdown where it
        // is.
        if (!mHandlerWithExclamationMark && !IsFull())
        {
            // "Never" survives the subtraction, since a frame's time is far too small to change
            // the largest float. Once the time is used up it isn't set anew here, so the search
            // for a sheep is repeated each frame until one takes the mark.
            if (mTimeToNextChallenge > 0)
                mTimeToNextChallenge -= Time::DeltaTime();
            else
                ActivateSheepChallengeHandler();
        }
    }

    // Goes over a copy, so that mCurrentChallenges may change during the walk. The false tells
    // that the challenge ran out; Count passes true for a solved one.
    const std::vector<ChallengePointer> running = mCurrentChallenges;
    for (const ChallengePointer& challenge : running)
        if (challenge->IsTimedChallenge() && challenge->GetSecondsLeft() <= 0)
            RemoveCurrentChallenge(challenge->GetTypeOfChallenge(), false);
}

// The book asks only for what the player can have: who can't buy it for some levels yet gets it as a present. It comes
// again when it was used for something else, but not as often as they like.
void ChallengeController::GiveWhatTheBookAsks()
{
    constexpr float kPatience = 30;                     // seconds; it may still be on its way
    constexpr float kBetweenGifts = 600;
    const ItemEnum asked = currentAdventure ? currentAdventure->mItem : NO_ITEM;
    const ShopItemHolder* shop = GlobalGameObjects::ShopItemHolder();
    ShopItem* gift = shop && asked != NO_ITEM ? shop->GetItem(asked) : nullptr;
    // An item that is unlocked can be bought, and one with charges can be used, so neither needs a
    // present.
    const bool isMissing = gift && gift->IsLocked() && !gift->HasCharges();
    // Counts up while the item is missing and falls back to 0 when it isn't. Below 0 it is the
    // wait after a gift, which runs on in either case; otherwise using the gift quickly would
    // bring the next one sooner.
    mTimeWithoutGift = isMissing || mTimeWithoutGift < 0 ? mTimeWithoutGift + Time::DeltaTime() : 0;
    if (!isMissing || mTimeWithoutGift < kPatience)
        return;
    gift->AddCharges(1, true);
    // 30 - 600 = -570, and the next gift needs 30 again. So at least 600 seconds lie between two
    // gifts.
    mTimeWithoutGift = kPatience - kBetweenGifts;
}

// Looks only at mCurrentChallenges. What currentGemQuest, currentAdventure and currentItemQuest
// hold takes no place here.
bool ChallengeController::IsFull() const { return static_cast<int>(mCurrentChallenges.size()) >= MAX_NUMBER_OF_CHALLENGES; }

void ChallengeController::ResetTimeToNextChallenge()
{
    // The more run, the longer the wait. With a default of 60, a maximum of 180, room for 3 and a
    // random value of 0.5, one running gives 60 + 120 * 0.5 / 2 = 90 seconds and two give 150.
    // With none running, the time since the last start is taken off: 45 seconds leave 15, but
    // never less than the minimum. Room for only one takes that last way too, as the division
    // would be by 0.
    const auto running = static_cast<float>(mCurrentChallenges.size());
    if (!TutorialSystem::IsTutorialFinished<TutorialCampfire>())
        mTimeToNextChallenge = std::numeric_limits<float>::max();
    else if (running > 0 && MAX_NUMBER_OF_CHALLENGES > 1)
        mTimeToNextChallenge = DEFAULT_TIME_BETWEEN_CHALLENGES +
            (MAX_TIME_BETWEEN_CHALLENGES - DEFAULT_TIME_BETWEEN_CHALLENGES) * (Random::Value() + running - 1) / static_cast<float>(MAX_NUMBER_OF_CHALLENGES - 1);
    else
        mTimeToNextChallenge = std::max(MIN_TIME_BETWEEN_CHALLENGES, DEFAULT_TIME_BETWEEN_CHALLENGES - std::max(timeSinceLastChallengeStart, 0.f));
}

// ---------------------------------------------------------------- The mark on a sheep

void ChallengeController::AddSheepChallengeHandler(SheepChallengeHandler& handler)
{
    Initialize();
    // A sheep that stood in the list twice would be picked twice as often.
    if (std::find(mSheepChallengeHandlers.begin(), mSheepChallengeHandlers.end(), &handler) == mSheepChallengeHandlers.end())
        mSheepChallengeHandlers.emplace_back(&handler);
}

void ChallengeController::RemoveSheepChallengeHandler(SheepChallengeHandler& handler)
{
    Initialize();
    // A sheep that leaves while it wears the mark must give it up, or Update would wait for it and
    // nobody else would get one.
    if (std::erase(mSheepChallengeHandlers, &handler))
        RemoveExclamationMarkFromSheep(handler);
}

void ChallengeController::RemoveExclamationMarkFromSheep(SheepChallengeHandler& handler)
{
    // Only the sheep that wears the mark may start the countdown anew; any other that leaves
    // doesn't touch it.
    if (mHandlerWithExclamationMark != &handler)
        return;
    mHandlerWithExclamationMark = nullptr;
    ResetTimeToNextChallenge();
}

// The countdown keeps its loaded value; with the mark taken, it just doesn't run.
void ChallengeController::OnSheepLoadedWithExclamationMark(SheepChallengeHandler& handler) { mHandlerWithExclamationMark = &handler; }

static bool IsInView(const SheepChallengeHandler& handler)
{
    // Without a game camera nobody is in view, and sheep that are awake go to the second group.
    const Camera* camera = Camera::Game();
    return camera && Helper::IsPointOnScreen(camera->WorldToScreen(handler.transform()->position()));
}

// Rather one that is awake than one that sleeps, and rather that than a lamb. Best is one where the player sees the mark at once:
// nobody else gets one until it's tapped. So it waits while the player is in the menu, and after a journey until the flock is down.
void ChallengeController::ActivateSheepChallengeHandler()
{
    if (const StateHandler* game = GlobalGameObjects::StateHandler(); game && game->GetState() != StateHandler::State::Game)
        return;
    std::vector<SheepChallengeHandler*> seen;
    std::vector<SheepChallengeHandler*> awake;
    std::vector<SheepChallengeHandler*> sleepers;
    std::vector<SheepChallengeHandler*> lambs;
    for (SheepChallengeHandler* handler : mSheepChallengeHandlers)
    {
        // Passes over entries that have become empty, and sheep that already have a tutorial or a
        // challenge to show.
        if (!handler || handler->hasTutorial() || handler->hasChallenge())
            continue;
        const auto* sheep = handler->Get<FlockSheep>();
        const auto* states = handler->Get<SheepStateMachine>();
        // Leaves the method instead of skipping the sheep: while one is still travelling or
        // falling nobody gets the mark, and Update asks again in the next frame.
        if (states && (states->Is<StateChangeEnvironment>() || states->Is<StateFalling>()))
            return;
        // Being a lamb is asked first, then sleep, then the view. So a sleeping lamb counts as a
        // lamb, and a sleeping sheep on the screen as a sleeper.
        const bool isAsleep = states && states->Is<StateSleeping>();
        (sheep && sheep->IsBaby() ? lambs : isAsleep ? sleepers : IsInView(*handler) ? seen : awake).push_back(handler);
    }
    // Only the first group that has somebody is used. If the chosen sheep refuses the mark, no
    // other is tried in this frame.
    for (const auto* group : { &seen, &awake, &sleepers, &lambs })
    {
        if (group->empty())
            continue;
        if (SheepChallengeHandler* chosen = Random::Pick(*group); chosen->AddExclamationMark())
            mHandlerWithExclamationMark = chosen;
        return;
    }
}

// ---------------------------------------------------------------- Choosing

void ChallengeController::ActivateChallengeForSheep(SceneObject* sheep)
{
    // The mark has done its work, whether a challenge is found or not; left in place, it would
    // hold the countdown for good.
    mHandlerWithExclamationMark = nullptr;
    ChallengePointer challenge = ChooseAdventureChallenge();
    if (!challenge)
        challenge = ChooseNextGemQuest();
    if (!challenge)
        challenge = ChooseNextChallenge();
    // The countdown isn't set anew here, so one that has run out lets Update look for a sheep
    // again in the next frame.
    if (!challenge)
        return;
    // Comes after the choice, because Run has by then put the challenge into mCurrentChallenges
    // and the wait depends on how many are there.
    ResetTimeToNextChallenge();
    // Sets the amounts, so it has to come before the popup that shows the challenge.
    challenge->StartChallenge();
    ShowChallengePopup(challenge, sheep, true);
    // A gem quest doesn't count as a start, so it doesn't lengthen the wait for the next ordinary
    // challenge.
    if (challenge->GetChallengeType() != Type::GemQuest)
        timeSinceLastChallengeStart = 0;
    // As long as an item quest is there, each challenge started here sets the distance to the next
    // one back to its full length.
    if (currentItemQuest)
        challengesToSolveUntilNextItemQuest = QUESTS_BETWEEN_ITEM_QUESTS;
}

ChallengeController::ChallengePointer ChallengeController::Run(const ChallengePointer& challenge)
{
    // Only enters the challenge into the lists. Its amounts are still unset, and the caller has to
    // call StartChallenge.
    mCurrentChallenges.push_back(challenge);
    // Erased before it is inserted, so that a class stands in the list once and moves to the
    // front.
    std::erase(sortedChallenges, challenge->GetTypeOfChallenge());
    sortedChallenges.insert(sortedChallenges.begin(), challenge->GetTypeOfChallenge());
    return challenge;
}

// While the player looks for a parrot, one for the pasture brings it nearer.
ChallengeController::ChallengePointer ChallengeController::ChooseAdventureChallenge()
{
    const ClassInfo findParrot = ClassInfo::OfDeclared<ChallengeAdventureFindParrot>();
    const ClassInfo decoration = ClassInfo::OfDeclared<ChallengeDecoCategory>();
    const ShopItemHolder* shop = GlobalGameObjects::ShopItemHolder();
    // All of this must hold: the book asks for the parrot, the shop offers it, the pirates'
    // adventure hasn't begun, no parrot stands on the pasture, and no decoration challenge runs
    // that would be doubled.
    if (!currentAdventure || !findParrot || !decoration || !currentAdventure->GetTypeOfChallenge().Is(findParrot) || !shop ||
        shop->IsItemLocked(ItemEnum::ItemParrot) || TutorialSystem::GetTutorialProgress<AdventurePiratesParrot>() > 0 ||
        ObjectPool::GetInstance().GetObjectCount(ObjectPool::ObjectType::kPropParrot) > 0 || GetChallenge(decoration))
        return nullptr;
    const ChallengePointer challenge(decoration.Make<Challenge>());
    // Challenge::OnProgress then turns away reports about other items. It is set before
    // StartChallenge, so that the start can already see it.
    challenge->SetItem(ItemEnum::ItemParrot);
    return Run(challenge);
}

// The latest ones count as unimportant. Chances grow with the importance and with the time since the last turn.
ChallengeController::ChallengePointer ChallengeController::ChooseNextChallenge()
{
    // Classes that haven't had a turn yet join at the end, where those stand that have waited
    // longest.
    for (const ChallengePointer& one : mAllChallenges)
        if (std::ranges::find(sortedChallenges, one->GetTypeOfChallenge()) == sortedChallenges.end())
            sortedChallenges.push_back(one->GetTypeOfChallenge());

    std::vector<std::pair<ClassInfo, int>> candidates;
    for (size_t position = 0; position < sortedChallenges.size(); ++position)
    {
        const ClassInfo type = sortedChallenges[position];
        const auto prototype = std::ranges::find_if(mAllChallenges, [&](const ChallengePointer& one) { return IsOf(one, type); });
        const auto runs = [&](const ChallengePointer& one) { return IsOf(one, type); };
        // The list may also name classes outside mAllChallenges, such as a gem quest from a save;
        // those are passed over, like any that isn't available or already runs.
        if (prototype == mAllChallenges.end() || !(*prototype)->IsAvailable() || std::ranges::any_of(mCurrentChallenges, runs))
            continue;
        // With room for 3, the classes at positions 0 to 2 are recent and get -1, whatever they
        // would answer themselves.
        const bool isRecent = position < static_cast<size_t>(MAX_NUMBER_OF_CHALLENGES);
        const int priority = isRecent ? Challenge::PRIORITY_LOW : (*prototype)->GetPriority();
        // Inserting before the first higher priority keeps the candidates in rising order. Equal
        // ones stay in the order of the list, so among them the longest unused stands last and
        // weighs most.
        const auto next = std::ranges::find_if(candidates, [&](const auto& other) { return other.second > priority; });
        candidates.insert(next, { type, priority });
    }

    // For priorities -1, 0 and 5 the weights are 0 * 1, 1 * 1 and 4 * 5, together 21. The lower
    // bound of 1 keeps low priorities from making a weight negative.
    const auto weight = [&](size_t index) { return static_cast<int>(index * index) * std::max(candidates[index].second, 1); };
    int total = 0;
    for (size_t i = 0; i < candidates.size(); ++i)
        total += weight(i);
    // Starts at 1, so that a weight of 0 can't use it up. In the example above, 1 falls to the
    // second candidate and 2 to 21 to the third.
    int left = Random::Int(0, total) + 1;
    ClassInfo chosen;
    for (size_t i = 0; i < candidates.size() && !chosen; ++i)
        if ((left -= weight(i)) <= 0)
            chosen = candidates[i].first;
    if (!chosen)
    {
        LogWarning("Couldn't find challenge!");
        return nullptr;
    }
    // A name in testChallenge replaces the drawn class, even if that one isn't available now. A
    // name that isn't known changes nothing.
    if (const ClassInfo test = testChallenge.empty() ? ClassInfo() : ClassInfo::Find<Challenge>(testChallenge))
        chosen = test;
    return Run(ChallengePointer(chosen.Make<Challenge>()));
}

// ---------------------------------------------------------------- Counting

void ChallengeController::OnChallengeProgress(ClassInfo type, int numberOfSolves, bool increment, ItemEnum item, std::optional<Vector3> position)
{
    // Reports may come at any time: without a controller, or with an empty type, they are dropped.
    if (ChallengeController* controller = type ? GlobalGameObjects::ChallengeController() : nullptr)
        controller->Count(type, numberOfSolves, increment, item, position);
}

void ChallengeController::Count(ClassInfo type, int numberOfSolves, bool increment, ItemEnum item, std::optional<Vector3> position)
{
    // While an offer is open, reports for all challenges are dropped, not kept for later.
    if (!mOffers.empty())
        return;
    const auto running = std::ranges::find_if(mCurrentChallenges, [&](const ChallengePointer& one) { return IsOf(one, type); });
    // A report reaches one challenge at most; the order here decides which one if two places hold
    // the same class.
    const ChallengePointer challenge = running != mCurrentChallenges.end() ? *running
        : IsOf(currentGemQuest, type)                                      ? currentGemQuest
        : IsOf(currentAdventure, type)                                     ? currentAdventure
        : IsOf(currentItemQuest, type)                                     ? currentItemQuest
                                                                           : nullptr;
    if (!challenge)
        return;
    // Remembered because a report can also lower the count, for example when it sets a new total.
    // Only a rise earns a checkmark.
    const float before = challenge->GetProgress();
    if (!challenge->OnProgress(numberOfSolves, increment, item))
        return;
    const std::optional<Vector3> balloon = ShowProgress(*challenge);
    // The checkmark appears where the report came from, or else 0.45 beside the balloon. With
    // neither place known there is none.
    if (challenge->GetProgress() > before && (position || balloon))
        if (CheckmarkController* checkmarks = GlobalGameObjects::CheckmarkController())
            checkmarks->ShowCheckmark(position ? *position : *balloon + Vector3(0.45f, 0, 0));
    if (!challenge->IsSolved())
        return;

    if (challenge->GetChallengeType() == Type::GemQuest)
    {
        GoogleAnalyticsHandler::LogEvent(GoogleAnalyticsHandler::ANALYTICS_EVENT_SPECIAL_CHALLENGE_SOLVED, challenge->ToString(), challenge->rewardAmount);
        // Later than an hour before the end: for a quest that ends at 18:00, solving it at 17:20
        // earns this and at 16:50 doesn't.
        if (Date::Now() > gemQuestEndTimes[0].AddHours(-1))
            AchievementManager::AddProgress(Achievements::NOT_A_MOMENT_TOO_SOON, 1);
    }
    else
        AchievementManager::AddProgress(Achievements::THE_GOOD_SHEPHERD, 1);
    // Every solved challenge counts here, gem quests and adventures too, so the number can fall
    // below 0.
    --challengesToSolveUntilNextItemQuest;
    // The local pointer above still holds the challenge, whatever list lets go of it.
    RemoveCurrentChallenge(type, true);
}

ChallengeController::ChallengePointer ChallengeController::GetChallenge(ClassInfo type)
{
    // Static, so that others can ask without having the controller; when there is none, nothing
    // runs.
    const ChallengeController* controller = type ? GlobalGameObjects::ChallengeController() : nullptr;
    if (!controller)
        return nullptr;
    if (IsOf(controller->currentGemQuest, type))
        return controller->currentGemQuest;
    if (IsOf(controller->currentAdventure, type))
        return controller->currentAdventure;
    for (const ChallengePointer& challenge : controller->mCurrentChallenges)
        if (IsOf(challenge, type))
            return challenge;
    return nullptr;
}

float ChallengeController::GetDifficulty()
{
    const PlayerStats* player = GlobalGameObjects::PlayerStats();
    // A player at level 14 is treated like one at level 10. Without player data it is 1.
    return static_cast<float>(player ? std::min(player->Level(), 10) : 1);
}

void ChallengeController::OnFlockSizeChange()
{
    // Sheep come one by one while the game loads.
    if (ChallengeController* controller = GlobalGameObjects::ChallengeController(); controller && !std::exchange(controller->mFlockSizeChanged, true))
        Helper::RunAfterLoading(*controller, [controller] {
            // Cleared before the round, so that a change during it brings another one. Until then,
            // further calls find the flag set and add nothing.
            controller->mFlockSizeChanged = false;
            const std::vector<ChallengePointer> running = controller->mCurrentChallenges;
            for (const ChallengePointer& challenge : running)
                challenge->OnFlockSizeChange();
        });
}

// ---------------------------------------------------------------- For tutorials and adventures

ChallengeController::ChallengePointer ChallengeController::StartChallenge(ClassInfo type, SceneObject* target, Action accepted)
{
    // An empty type is tested first. A class that can't be made would leave nothing to start.
    if (!type || !type.Is<Challenge>() || !type.canBeMade())
    {
        LogError("Tried to start a challenge, that is not a Subclass of the \"Challenge\" class.");
        return nullptr;
    }
    if (std::ranges::any_of(mCurrentChallenges, [&](const ChallengePointer& one) { return IsOf(one, type); }))
    {
        LogWarning("Tried to start a challenge, that is already started.");
        return nullptr;
    }
    const ChallengePointer challenge(type.Make<Challenge>());
    // The object made above only tells the family here. StartGemQuest sets the quest up itself, so
    // neither the target nor the action is used.
    if (challenge->GetChallengeType() == Type::GemQuest)
    {
        StartGemQuest();
        return currentGemQuest;
    }
    // Calling an empty std::function throws; one that does nothing can be called like any other.
    challenge->tutorialElement = accepted ? std::move(accepted) : [] {};
    challenge->StartChallenge();
    // A new step of the book takes the place of the one before. Unlike Run, this leaves
    // sortedChallenges alone, so a challenge from a tutorial doesn't count as recent.
    if (challenge->GetChallengeType() == Type::Adventure)
        currentAdventure = challenge;
    else
        mCurrentChallenges.push_back(challenge);
    ShowChallengePopup(challenge, target, true);
    return challenge;
}

void ChallengeController::StartLevelUpAdventure()
{
    const ClassInfo levelUp = ClassInfo::OfDeclared<ChallengeAdventureLevelUp>();
    // Silent when the level adventure itself is already there: asking for it again is harmless.
    // Only another adventure in its place is worth a warning.
    if (currentAdventure && !IsOf(currentAdventure, levelUp))
        LogWarning("Failed to start LevelUpAdventure. There is already a current adventure challenge!");
    if (currentAdventure || !levelUp)
        return;
    currentAdventure.reset(levelUp.Make<Challenge>());
    currentAdventure->StartChallenge();
    // No popup is shown that the player could accept, so it is accepted at once.
    currentAdventure->ActivateChallenge();
}

// ---------------------------------------------------------------- Tables

ChallengeController::ChallengeIcon ChallengeController::GetIcon(ClassInfo type) const
{
    const auto row = std::ranges::find(ChallengeIcons, type.name(), &ChallengeIcon::TypeName);
    return row == ChallengeIcons.end() ? ChallengeIcon() : *row;
}

const ChallengeController::ChallengeRewardType* ChallengeController::GetChallengeRewardType(const Challenge& challenge) const
{
    const auto row = std::ranges::find(Rewards, challenge.ToString(), &ChallengeRewardType::typeName);
    // Points into the Rewards table, so it holds only as long as that table isn't changed.
    return row == Rewards.end() ? nullptr : &*row;
}

Resource ChallengeController::GetRewardType(const Challenge& challenge) const
{
    if (challenge.GetChallengeType() == Type::GemQuest)
        return Resource::Gem;
    const ChallengeRewardType* row = GetChallengeRewardType(challenge);
    // A class without a row pays HappyStars.
    return row ? row->resource : Resource::HappyStars;
}

// ---------------------------------------------------------------- Saving

static constexpr const char* kAfterChallenge = "||";

std::string ChallengeController::saveSortedChallenges() const
{
    std::vector<std::string> names;
    // The order is saved along with the names, since it tells ChooseNextChallenge who had a turn
    // last.
    for (const ClassInfo type : sortedChallenges)
        names.push_back(type.name());
    return Text::Join(names, Challenge::VALUE_SEPERATING_SEQUENCE);
}

void ChallengeController::setSaveSortedChallenges(const std::string& text)
{
    sortedChallenges.clear();
    for (const std::string& name : Text::Split(text, Challenge::VALUE_SEPERATING_SEQUENCE))
    {
        // A class that no longer exists costs only its own entry. A name that comes twice is taken
        // once, or it would get two chances in the draw.
        const ClassInfo type = ClassInfo::Find<Challenge>(name);
        if (!type)
            LogWarning("Challenge with name " + name + " does not exist!");
        else if (std::ranges::find(sortedChallenges, type) == sortedChallenges.end())
            sortedChallenges.push_back(type);
    }
}

// What is owed is saved beside what runs: it is solved, and so it is paid after loading. An offer that the player
// hasn't answered isn't kept.
std::string ChallengeController::saveCurrentChallenges() const
{
    // The separator follows each challenge, the last one too. Load answers an empty piece with
    // nothing, so it does no harm when reading.
    std::string text;
    for (const ChallengePointer& challenge : mCurrentChallenges)
        if (!IsOffered(*challenge))
            text += SaveOne(challenge) + kAfterChallenge;
    for (const ChallengePointer& challenge : mOwed)
        text += SaveOne(challenge) + kAfterChallenge;
    return text;
}

static ChallengeController::ChallengePointer Load(const std::string& text)
{
    try
    {
        // Empty text means that there was no challenge, and needs no warning. Text that can't be
        // read costs this one challenge, not the whole save.
        return text.empty() ? nullptr : Challenge::CreateChallengeFromSaveString(text);
    }
    catch (const SavedTextError& error)
    {
        LogWarning("A challenge of the saved game was left out: " + std::string(error.what()));
        return nullptr;
    }
}

void ChallengeController::setSaveCurrentChallenges(const std::string& text)
{
    mCurrentChallenges.clear();
    mOwed.clear();
    for (const std::string& piece : Text::Split(text, kAfterChallenge))
        if (const ChallengePointer challenge = Load(piece))
            (challenge->IsSolved() ? mOwed : mCurrentChallenges).push_back(challenge);
}

void ChallengeController::setSaveCurrentGemQuest(const std::string& text)
{
    currentGemQuest = Load(text);
    // The time check in Update covers only mCurrentChallenges, so a loaded gem quest gets a
    // routine of its own.
    if (currentGemQuest)
        StartRoutine(CheckTimedQuest());
}
void ChallengeController::setSaveCurrentAdventure(const std::string& text) { currentAdventure = Load(text); }
void ChallengeController::setSaveCurrentItemQuest(const std::string& text) { currentItemQuest = Load(text); }

std::string ChallengeController::SaveOne(const ChallengePointer& challenge) const
{
    // Empty text for an empty place, which Load turns back into an empty pointer.
    if (!challenge)
        return {};
    // Balloons are kept under the class name. A challenge without one is saved with a position of
    // zero.
    const auto balloon = mBalloons.find(challenge->ToString());
    return challenge->SaveToString(balloon != mBalloons.end() && balloon->second ? balloon->second->transform()->position() : Vector3());
}
