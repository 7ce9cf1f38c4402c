/*
 * Decides whether a daily reward is due, offers it in a dialog and notes when it was taken. The
 * end of the menu's camera shot leads to OnMainMenuStateChanged, which puts day and time into
 * mActiveRewardData and opens the popup. UpdateConsecutiveDays later moves that offer into the
 * saved fields and clears it. As long as an offer is open no second one is made. When nothing is
 * due, the dialog system is told at once, so that it can ask its own question.
 */
#include "Scripts/General/DailyRewardManager.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/DialogSystem.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/InterstitialManagerPM2.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Menu/MainMenuController.h"
#include "Scripts/Menu/Popups/PopupDailyReward.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Player/AchievementManager.h"
#include "Scripts/SaveGame/SaveGameValueSerializer.h"

#include <algorithm>
#include <utility>

// The offer in mActiveRewardData isn't among the saved fields: after a restart it is worked out
// anew from the dates.
const ComponentClass<DailyRewardManager> DailyRewardManager::registered = ComponentClass<DailyRewardManager>("DailyRewardManager")
    .Interface<ISavegameSerializeable>()
    .Field("gemRewards", &DailyRewardManager::gemRewards)
    .SavedField("consecutiveDays", &DailyRewardManager::consecutiveDays)
    .SavedField("dateOfFirstAppStart", &DailyRewardManager::dateOfFirstAppStart)
    .SavedField("timeLastPopupShow", &DailyRewardManager::timeLastPopupShow)
    .SavedField("earlierRewards", &DailyRewardManager::earlierRewards);

void DailyRewardManager::Start()
{
    if (MainMenuController* menu = GlobalGameObjects::MainMenuController())
        menu->onCamerashotEnded.Add(this, &DailyRewardManager::OnMainMenuStateChanged);
}

// ---------------------------------------------------------------- Which day it is

// Those taken while the clock was wrong don't count: they'd hold up all others until their date has come.
Date DailyRewardManager::LastReward() const
{
    const Date latest = Date::Now().AddDays(1);         // the player may have travelled west
    // A date too far ahead is replaced by the earliest possible one, so that the newest believable
    // entry of earlierRewards wins in the loop. Their order doesn't matter.
    Date last = timeLastPopupShow <= latest ? timeLastPopupShow : Date::Min();
    for (const Date& reward : earlierRewards)
        if (reward <= latest)
            last = std::max(last, reward);
    return last;
}

int DailyRewardManager::GetConsecutiveDays(Date now) const
{
    // Without a stored first start, today stands in for it, so asking about today gives -1.
    const Date firstStart = dateOfFirstAppStart == Date::Min() ? Date::Now() : dateOfFirstAppStart;
    if (firstStart.date() == now.date() || gemRewards.empty())
        return -1;
    const Date next = LastReward().AddDays(1);
    // Calendar days count, not hours. After a reward on the 10th at 20:00, the next is due from
    // the start of the 11th. On the 12th the row is broken and day 1 is due; later on the 10th
    // nothing is.
    if (next.date() == now.date())
    {
        // With five rewards, a stored 3 leads to day 4, while a stored 5 starts over at day 1. A
        // stored number outside the list also starts over.
        const bool goesOn = consecutiveDays >= 0 && consecutiveDays < static_cast<int>(gemRewards.size());
        return goesOn ? consecutiveDays + 1 : 1;
    }
    return next < now ? 1 : -1;
}

void DailyRewardManager::OnMainMenuStateChanged(bool nowIsInMainMenu)
{
    if (nowIsInMainMenu || mActiveRewardData.HasValue())
        return;
    // Has to be stored here: otherwise each later day would pass for the day of the first start,
    // and no reward would come due.
    if (dateOfFirstAppStart == Date::Min())
        dateOfFirstAppStart = Date::Now();
    const int day = GetConsecutiveDays();
    if (day <= 0)
    {
        if (DialogSystem* dialogs = GlobalGameObjects::DialogSystem())
            dialogs->onDailyRewardEnded();
        return;
    }
    if (InterstitialManagerPM2* films = GlobalGameObjects::InterstitialManager())
        films->RequestDoubleDailyInterstitial();
    // The time of the offer is what gets saved later, so a dialog opened before midnight and paid
    // after it counts for the day before.
    mActiveRewardData = { day, Date::Now() };
    CreatePopup(day, false);
}

void DailyRewardManager::CreatePopup(int newConsecutiveDays, bool doubleReward)
{
    auto reward = std::make_shared<PopupQueue::PopupDailyRewardParameters>();
    reward->maxDays = static_cast<int>(gemRewards.size());
    reward->consecutiveDay = newConsecutiveDays;
    // Needs at least one entry in gemRewards; GetConsecutiveDays sees to that by giving -1 for an
    // empty list. With rewards of 5, 10 and 15, day 3 pays 15, or 30 when doubled.
    reward->gemAmount = gemRewards[static_cast<size_t>(std::clamp(newConsecutiveDays, 1, reward->maxDays) - 1)] * (doubleReward ? 2 : 1);
    reward->doubledReward = doubleReward;
    PopupQueue::CreatePopup<PopupDailyReward>(reward);
    // The doubled dialog follows a plain one that was logged already, so it isn't logged again.
    if (!doubleReward)
        GoogleAnalyticsHandler::LogEvent(GoogleAnalyticsHandler::ANALYTICS_EVENT_DAILY_REWARD, "day " + std::to_string(consecutiveDays), reward->gemAmount);
}

void DailyRewardManager::UpdateConsecutiveDays()
{
    // A second call finds the offer cleared and changes nothing, so a reward can't count twice.
    if (!mActiveRewardData.HasValue())
        return;
    consecutiveDays = mActiveRewardData.consecutiveDays;
    // The offer's time becomes the last one, and the time it replaces joins the earlier ones, of
    // which the newest seven are kept.
    earlierRewards.push_back(std::exchange(timeLastPopupShow, mActiveRewardData.time));
    while (earlierRewards.size() > 7)
        earlierRewards.pop_front();
    AchievementManager::SetProgress(Achievements::SHEEP_WEEK, consecutiveDays);
    mActiveRewardData = {};
    mDoubleDailyRewardActive = false;
}

// ---------------------------------------------------------------- Twice as much, or later

void DailyRewardManager::OnDoubleDailySucceeded()
{
    mDoubleDailyRewardActive = false;
    if (!mActiveRewardData.HasValue())                  // taken while the film ran
        return;
    // The plain dialog goes away unpaid, or its gems would come on top of the doubled ones. The
    // offer itself stays, and the new dialog takes its day from there.
    if (auto* popup = dynamic_cast<PopupDailyReward*>(PopupQueue::GetCurrentPopup()))
        popup->ClosePopupWithoutReward();
    CreatePopup(mActiveRewardData.consecutiveDays, true);
}

// Who leaves the game with the dialog open finds it again. A film's own pause doesn't count.
void DailyRewardManager::AppPaused(bool paused)
{
    using State = StateHandler::State;
    if (mDoubleDailyRewardActive)
        return;
    if (auto* popup = dynamic_cast<PopupDailyReward*>(PopupQueue::GetCurrentPopup()); paused && popup && popup->CanProcessInputs())
    {
        const auto* reward = dynamic_cast<const PopupQueue::PopupDailyRewardParameters*>(PopupQueue::currentlyOpenPopupParameters().get());
        if (reward && reward->doubledReward)            // he has seen the film for it
            return popup->ClosePopup();
        popup->ClosePopupWithoutReward();
        // Without this the open offer would make OnMainMenuStateChanged return early, and the
        // dialog wouldn't come back.
        mActiveRewardData = {};
    }
    const StateHandler* states = GlobalGameObjects::StateHandler();
    // Coming back to the pasture, or to a pause entered from it, is treated as if the menu had
    // just been left.
    if (!paused && states && (states->GetState() == State::Game || (states->GetState() == State::Pause && states->GetLastState() == State::Game)))
        OnMainMenuStateChanged(false);
}
