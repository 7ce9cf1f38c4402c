// Gem quests can be solved for some hours only, every other day. Item quests aren't offered any more; those of old
// saves run to their end.

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Routine.h"
#include "Scripts/Challenge/Challenge.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/NotificationController.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/MainMenuController.h"
#include "Scripts/Tutorial/TutorialSystem.h"

#include <cmath>
#include <utility>

class TutorialMushroom;

static constexpr auto kMissed = GoogleAnalyticsHandler::ANALYTICS_EVENT_SPECIAL_CHALLENGE_MISSED;

// A time further ahead than any is planned comes from a wrong clock: it counts as long ago.
static bool IsOver(Date end)
{
    // A margin beyond the planned slots: two slots that lie two days apart give 2 * 2 + 1 = 5
    // days.
    constexpr int kMostDays = ChallengeController::GEM_QUESTS_IN_ADVANCE * ChallengeController::DAYS_BETWEEN_GEM_CHALLENGES + 1;
    // Date::Min() lies in the past, so an empty slot counts as over as well.
    return end < Date::Now() || end > Date::Now().AddDays(kMostDays);
}
// The start belongs to the slot, the end doesn't.
static bool IsOpen(Date start, Date end) { return start <= Date::Now() && Date::Now() < end; }

// ---------------------------------------------------------------- When they can be solved

void ChallengeController::AllowGemQuests()
{
    allowGemQuests = true;
    // Starting a minute ago makes slot 0 open right away, whatever it held before. Slot 1 is kept
    // unless it is over.
    gemQuestStartTimes[0] = Date::Now().AddMinutes(-1);
    gemQuestEndTimes[0] = Date::Now().AddHours(HOURS_FOR_GEM_QUEST);
    HandleGemQuestTimings();
}

// Clears slots that are over, moves the later one up and plans new ones, so that once gem quests
// are allowed both slots are filled and slot 0 is the one a new quest runs in. It changes the
// times although it is const, which lets savedGemQuestStartTimes() call it before saving.
void ChallengeController::HandleGemQuestTimings() const
{
    if (!allowGemQuests)
        return;
    int missed = 0;
    for (size_t i = 0; i < gemQuestEndTimes.size(); ++i)
        if (IsOver(gemQuestEndTimes[i]))
        {
            // Slots that were emptied earlier hold Date::Min() and aren't counted again.
            missed += gemQuestEndTimes[i] == Date::Min() ? 0 : 1;
            gemQuestStartTimes[i] = gemQuestEndTimes[i] = Date::Min();
        }
    if (missed > 0)
        GoogleAnalyticsHandler::LogEvent(kMissed, "ignored challenges", missed);

    // Slot 1 moves up with its own times, even if they are still ahead, and gets the empty ones in
    // exchange. If both are empty the swap changes nothing.
    if (gemQuestEndTimes[0] == Date::Min())
    {
        std::swap(gemQuestStartTimes[0], gemQuestStartTimes[1]);
        std::swap(gemQuestEndTimes[0], gemQuestEndTimes[1]);
    }
    if (gemQuestEndTimes[0] == Date::Min())
    {
        gemQuestStartTimes[0] = Date::Now();
        gemQuestEndTimes[0] = Date::Now().AddHours(HOURS_FOR_GEM_QUEST);
    }
    // Planned from the day of slot 0, not from its hour, so a late start doesn't shift the next
    // one. If slot 0 starts on the 10th at 15:20 and two days lie between, slot 1 starts on the
    // 12th at HOUR_OF_DAY_FOR_GEM_QUESTS.
    if (gemQuestEndTimes[1] == Date::Min())
    {
        gemQuestStartTimes[1] = gemQuestStartTimes[0].date().AddHours(HOUR_OF_DAY_FOR_GEM_QUESTS).AddDays(DAYS_BETWEEN_GEM_CHALLENGES);
        gemQuestEndTimes[1] = gemQuestStartTimes[1].AddHours(HOURS_FOR_GEM_QUEST);
    }
}

bool ChallengeController::IsGemQuestCurrentlyActive() const
{
    // Slots move up only in HandleGemQuestTimings(), so slot 1 may already be open while slot 0
    // still holds a time that is over.
    return IsOpen(gemQuestStartTimes[0], gemQuestEndTimes[0]) || IsOpen(gemQuestStartTimes[1], gemQuestEndTimes[1]);
}

int ChallengeController::GetRemainingDurationGemChallenge() const
{
    return currentGemQuest ? static_cast<int>(gemQuestEndTimes[0].SecondsSince(Date::Now())) : 0;
}

// ---------------------------------------------------------------- Offering and ending

void ChallengeController::StartGemQuest()
{
    AllowGemQuests();
    HandleNewGemQuest();
}

void ChallengeController::HandleNewGemQuest()
{
    if (currentGemQuest || !allowGemQuests)
        return;
    // Must run before the choice, so that a slot that has come due stands in slot 0, whose end
    // limits the quest.
    HandleGemQuestTimings();
    if (const ChallengePointer quest = ChooseNextGemQuest())
    {
        quest->StartChallenge();
        ShowChallengePopup(quest, nullptr, true);
    }
}

ChallengeController::ChallengePointer ChallengeController::ChooseNextGemQuest()
{
    if (currentGemQuest || !IsGemQuestCurrentlyActive())
        return nullptr;
    // The quests in mGemQuests are only asked whether they fit. The one to play is made anew from
    // its class, so it doesn't start with their progress.
    std::vector<ClassInfo> available;
    for (const ChallengePointer& quest : mGemQuests)
        if (quest->IsAvailable())
            available.push_back(quest->GetTypeOfChallenge());
    if (available.empty())
        return nullptr;
    currentGemQuest.reset(Random::Pick(available).Make<Challenge>());
    // Started after the quest is set, because the routine ends as soon as it finds none.
    StartRoutine(CheckTimedQuest());
    return currentGemQuest;
}

Routine ChallengeController::CheckTimedQuest()
{
    while (currentGemQuest)
    {
        if (!IsGemQuestCurrentlyActive())
            EndMissedGemQuest();
        co_await Seconds(1);
    }
}

// The next time for one may have come meanwhile; it doesn't help the old quest.
void ChallengeController::EndGemQuestWhenOver()
{
    // Slot 0 alone is asked, since IsGemQuestCurrentlyActive() would accept an open slot 1 too.
    if (IsOver(gemQuestEndTimes[0]))
        EndMissedGemQuest();
}

void ChallengeController::EndMissedGemQuest()
{
    if (!currentGemQuest)
        return;
    GoogleAnalyticsHandler::LogEvent(kMissed, "special " + currentGemQuest->ToString(), 1);
    RemoveCurrentChallenge(currentGemQuest->GetTypeOfChallenge(), false);
}

// ---------------------------------------------------------------- The player comes and goes

void ChallengeController::ListenToGemQuestTimes()
{
    Helper::RunAfterLoading(*this, [this] {
        if (MainMenuController* menu = GlobalGameObjects::MainMenuController())
            menu->onCamerashotEnded.Add(this, &ChallengeController::OnCameraShotEnded);
        if (StateHandler* states = GlobalGameObjects::StateHandler())
            states->OnStateChanged.Add(this, [this](StateHandler::State, StateHandler::State current) {
                // Reading the flag clears it, so one return to the app leads to one try. A change
                // to another state leaves it set, as the exchange isn't reached.
                if (current == StateHandler::State::Game && std::exchange(mHasReturned, false))
                    HandleNewGemQuest();
            });
        if (NotificationController* notifications = GlobalGameObjects::NotificationController())
            notifications->RegisterNotificationProvider(this);
    });
}

void ChallengeController::OnCameraShotEnded(bool intoMenu)
{
    if (!intoMenu)
        HandleNewGemQuest();
}

void ChallengeController::AppPaused(bool paused)
{
    if (paused || !allowGemQuests)
        return;
    // An outdated quest has to go first, or HandleNewGemQuest() would find it running and offer
    // nothing.
    EndGemQuestWhenOver();
    // Outside the game the offer waits: the listener in ListenToGemQuestTimes() picks up
    // mHasReturned at the next change to State::Game.
    if (const StateHandler* states = GlobalGameObjects::StateHandler(); states && states->GetState() == StateHandler::State::Game)
        HandleNewGemQuest();
    else
        mHasReturned = true;
}

std::vector<Notification> ChallengeController::CreateNotifications()
{
    std::vector<Notification> notifications;
    // time is when the reminder appears, told is the time of day that its text names. Times that
    // have passed give no reminder.
    const auto remind = [&](Date time, Date told, const char* key) {
        if (time <= Date::Now())
            return;
        const std::string clock = std::to_string(told.hour()) + (told.minute() < 10 ? ":0" : ":") + std::to_string(told.minute());
        notifications.push_back({ kzutil::Language::Get(std::string(key) + "_TITLE"), kzutil::Language::GetStringWithParams({ std::string(key) + "_DESC", "time", clock }),
            static_cast<int>(std::lround(time.SecondsSince(Date::Now()))) });
    };
    for (size_t i = 0; i < gemQuestEndTimes.size(); ++i)
    {
        remind(gemQuestStartTimes[i], gemQuestStartTimes[i], "T_NOTIFICATION_BONUS_QUEST_START");
        // A slot that ends at 20:00 is announced at 19:00, with 20:00 in the text.
        remind(gemQuestEndTimes[i].AddHours(-1), gemQuestEndTimes[i], "T_NOTIFICATION_BONUS_QUEST_END");
    }
    return notifications;
}

// ---------------------------------------------------------------- Saving

// Always two, whatever a damaged file says.
static std::vector<Date> List(const std::array<Date, ChallengeController::GEM_QUESTS_IN_ADVANCE>& times) { return { times.begin(), times.end() }; }
// Missing entries become Date::Min() and surplus ones are dropped. A single saved time fills slot
// 0 and leaves slot 1 for HandleGemQuestTimings() to plan.
static void Take(std::array<Date, ChallengeController::GEM_QUESTS_IN_ADVANCE>& times, const std::vector<Date>& saved)
{
    for (size_t i = 0; i < times.size(); ++i)
        times[i] = i < saved.size() ? saved[i] : Date::Min();
}
std::vector<Date> ChallengeController::savedGemQuestStartTimes() const
{
    HandleGemQuestTimings();
    return List(gemQuestStartTimes);
}
// Doesn't tidy up itself, so it matches the start times if savedGemQuestStartTimes() was called
// before it.
std::vector<Date> ChallengeController::savedGemQuestEndTimes() const { return List(gemQuestEndTimes); }
void ChallengeController::setSavedGemQuestStartTimes(const std::vector<Date>& times) { Take(gemQuestStartTimes, times); }
void ChallengeController::setSavedGemQuestEndTimes(const std::vector<Date>& times) { Take(gemQuestEndTimes, times); }
