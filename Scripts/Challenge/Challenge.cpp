/*
 * Carries a challenge from its start to its reward and through the saved game. StartChallenge
 * fixes the amounts from the player's level, OnProgress moves the count, and Solved reports the
 * end. SaveToString and LoadFromSaveString share one fixed order of pieces, and
 * CreateChallengeFromSaveString picks the class by the first of them. The priority helpers compare
 * a stored resource with its limit, so that a kind of task can tell how welcome it is.
 */
#include "Scripts/Challenge/Challenge.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Numbers.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/StatisticsManager.h"
#include "Scripts/SaveGame/SavedCount.h"
#include "Scripts/Shop/NoItem.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

#include <cmath>

// Saves name challenges; nothing else may come out of such a name.
static const PlainClass<Challenge> registered = PlainClass<Challenge>("Challenge").NamedInSaves();
static const PlainClass<ChallengeAdventure> registeredAdventure = PlainClass<ChallengeAdventure>("ChallengeAdventure").Base<Challenge>().NamedInSaves();

ChallengeController::ChallengeIcon Challenge::GetChallengeIcon() const
{
    const ChallengeController* controller = GlobalGameObjects::ChallengeController();
    return controller ? controller->GetIcon(GetTypeOfChallenge()) : ChallengeController::ChallengeIcon();
}

// ---------------------------------------------------------------- Its life

void Challenge::StartChallenge()
{
    // The difficulty comes first, because reward, target and experience are worked out from it.
    difficulty = ChallengeController::GetDifficulty();
    rewardAmount = GetRewardAmount(difficulty);
    targetAmount = GetAmountOfRepititions(difficulty);
    experience = GetExperienceAmount(difficulty);
    currentAmount = GetInitialAmount();
    activeSince = Date::Now();
    // Max stands until ActivateChallenge puts the real time in; GetSecondsLeft takes it for a
    // clock that hasn't begun.
    timeActivated = Date::Max();
    Initialize();
}

bool Challenge::OnProgress(int fulfilled, bool increment, ItemEnum item)
{
    if (mItem != NO_ITEM && item != mItem)
        return false;
    const int before = currentAmount;
    // With a count of 2, a report of 3 makes 5 as an increment and 3 as a new total. The count may
    // pass the target.
    currentAmount = increment ? currentAmount + fulfilled : fulfilled;
    return currentAmount != before;
}

// Some count their target anew, and it may become 0: when the last sheep of that kind is gone.
float Challenge::GetProgress() const { return targetAmount > 0 ? static_cast<float>(currentAmount) / static_cast<float>(targetAmount) : 0; }

void Challenge::Reset()
{
    _activeSeconds = 0;
    currentAmount = 0;
}

int Challenge::activeSeconds() const
{
    const double seconds = Date::Now().SecondsSince(activeSince);
    // A clock that was set back counts as 0 seconds, and the upper bound keeps the cast within
    // int. With 120 seconds loaded and 30.4 since then, it gives 150.
    return _activeSeconds + static_cast<int>(std::nearbyint(std::clamp(seconds, 0.0, 1e9)));
}

// One that was accepted while the clock was ahead is over: nobody can refuse it, and it would stay until then.
int Challenge::GetSecondsLeft() const
{
    constexpr double kDay = 86400;
    if (timeActivated == Date::Max())
        return GetDuration();
    const double passed = Date::Now().SecondsSince(timeActivated);
    // With a duration of 3600, 600 seconds passed leave 3000. A clock up to a day behind the
    // acceptance is borne: -600 leaves 4200, but -90000 leaves 0.
    return passed < -kDay ? 0 : static_cast<int>(GetDuration() - std::min(passed, 1e9));
}

void Challenge::Solved()
{
    using Token = StatisticsManager::StatisticsTokenIdentifier;
    if (tutorialType)
    {
        GoogleAnalyticsHandler::LogEvent(GoogleAnalyticsHandler::ANALYTICS_EVENT_TUTORIAL_SOLVED, ToString(), activeSeconds());
        TutorialSystem::FinishTutorial(tutorialType);
    }
    else
        GoogleAnalyticsHandler::LogEvent(GoogleAnalyticsHandler::ANALYTICS_EVENT_CHALLENGE_SOLVED, ToString(), activeSeconds());
    if (StatisticsManager* statistics = GlobalGameObjects::StatisticsManager())
        statistics->UpdateStatisticsToken(GetChallengeType() == ChallengeType::GemQuest ? Token::SolvedBonusQuests : Token::SolvedQuests, 1, true);
}

// ---------------------------------------------------------------- Saving

std::string Challenge::SaveToString(Vector3 position) const
{
    // Piece 0 is the class name, and LoadFromSaveString reads the others by their position. A new
    // value belongs at the end, or the pieces of existing saves would be taken for something else.
    return Text::Join({ ToString(), std::to_string(currentAmount), Numbers::General(difficulty), std::to_string(targetAmount), std::to_string(rewardAmount),
                          std::to_string(experience), tutorialType ? tutorialType.name() : "null", SavedText<Vector3>::Write(position),
                          SavedText<ItemEnum>::Write(mItem), std::to_string(activeSeconds()), SavedText<Date>::Write(timeActivated) },
        VALUE_SEPERATING_SEQUENCE);
}

void Challenge::LoadFromSaveString(const std::string& text)
{
    // These hold when the text ends before their pieces. activeSince isn't saved: it begins anew
    // here, and the seconds before it come from piece 9.
    balloonPosition = { 0, 3, 0 };
    activeSince = timeActivated = Date::Now();
    const std::vector<std::string> pieces = Text::Split(text, VALUE_SEPERATING_SEQUENCE);
    // A missing piece leaves the value as it was.
    const auto read = [&]<class T>(size_t index, T& value) {
        if (index < pieces.size())
            value = SavedText<T>::Read(pieces[index]);
    };
    const auto readCount = [&](size_t index, int& count) {
        read(index, count);
        count = SavedCount(count);
    };
    readCount(1, currentAmount);
    read(2, difficulty);
    readCount(3, targetAmount);
    readCount(4, rewardAmount);
    readCount(5, experience);
    read(6, tutorialType);
    read(7, balloonPosition);
    read(8, mItem);
    readCount(9, _activeSeconds);
    read(10, timeActivated);
}

std::shared_ptr<Challenge> Challenge::CreateChallengeFromSaveString(const std::string& text)
{
    const std::vector<std::string> pieces = Text::Split(text, VALUE_SEPERATING_SEQUENCE);
    // A known name isn't enough: the class must also be one that can be made.
    const ClassInfo type = pieces.empty() ? ClassInfo() : ClassInfo::Find<Challenge>(pieces[0]);
    std::shared_ptr<Challenge> challenge(type && type.canBeMade() ? type.Make<Challenge>() : nullptr);
    if (!challenge)
        throw SavedTextError("no such challenge: '" + (pieces.empty() ? std::string() : pieces[0]) + "'");
    challenge->LoadFromSaveString(text);
    return challenge;
}

// ---------------------------------------------------------------- Priorities

static std::pair<int, int> AmountAndLimit(Resource resource)
{
    const ResourceManager* resources = GlobalGameObjects::ResourceManager();
    const auto in = [&](const ResourceManager::Amounts& amounts) {
        const auto found = amounts.find(resource);
        return found == amounts.end() ? 0 : found->second;
    };
    // Without a manager both are 0, which counts as nearly nothing for any tolerance from 0 up.
    return resources ? std::pair(in(resources->ResourceAmounts()), in(resources->ResourceMax())) : std::pair(0, 0);
}

int Challenge::GetPriorityToCreateResource(Resource resource, int tolerance)
{
    const auto [amount, limit] = AmountAndLimit(resource);
    // Nearly nothing is asked first, so it wins in a storage too small for both. With a limit of
    // 50 and a tolerance of 5, an amount of 5 gives 1, 44 gives 0 and 45 gives -1.
    if (amount <= tolerance)
        return PRIORITY_RESOURCE_LOW;
    return amount < limit - tolerance ? PRIORITY_DEFAULT : PRIORITY_LOW;
}

int Challenge::GetPriorityToSpendResource(Resource resource, int tolerance)
{
    const auto [amount, limit] = AmountAndLimit(resource);
    // The same borders with other answers: 5, 44 and 45 of 50 give -1, 0 and 2.
    if (amount <= tolerance)
        return PRIORITY_LOW;
    return amount < limit - tolerance ? PRIORITY_DEFAULT : PRIORITY_RESOURCE_HIGH;
}

int Challenge::GetPriorityToSpendResourceForItem(ItemEnum itemType)
{
    const ShopItemHolder* shop = GlobalGameObjects::ShopItemHolder();
    const ShopItem* item = shop ? shop->GetItem(itemType) : nullptr;
    if (!item)
        return PRIORITY_DEFAULT;
    float weighted = 0;
    int total = 0;
    for (const CurrencyPrices& price : item->itemPrice)
    {
        // A mean weighted by price: 30 of a nearly full resource and 10 of a nearly empty one give
        // (30 * 2 - 10) / 40 = 1.25, rounded to 1.
        weighted += static_cast<float>(GetPriorityToSpendResource(price.resource, 3) * price.amount);
        total += price.amount;
    }
    return static_cast<int>(std::nearbyint(total > 0 ? weighted / static_cast<float>(total) : weighted));
}
