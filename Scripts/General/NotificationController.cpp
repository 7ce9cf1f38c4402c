/*
 * Learns at what time of day the game is usually started and plans notifications from it. Each
 * start adds one to a ten-minute slot, two seconds after Start, and the slots are kept in the
 * savegame as text. When the game is paused or quits, AppPaused collects the notifications of the
 * registered providers, this controller among them, and schedules them sorted by time. Coming back
 * removes them again.
 */
#include "Scripts/General/NotificationController.h"

#include "CoreFramework/Framework.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Routine.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/DailyRewardManager.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/SaveGame/SaveGameValueSerializer.h"
#include "Scripts/SaveGame/SavedCount.h"
#include "Scripts/World/Environments/Environments.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

#include <algorithm>

static constexpr int kMinute = 60;
static constexpr int kDay = 86400;
// A slot has 600 seconds, so a day has 144 of them, and the search for the best time begins 43200
// / 600 = 72 slots from now.
static constexpr int kBin = NotificationController::PRECISION_IN_MINUTES * kMinute;
static constexpr int kBins = kDay / kBin;
static constexpr int kFirstBin = NotificationController::MINIMUM_TIME_BETWEEN_NOTIFICATIONS / kBin;    // from now
static constexpr int kEarlier = NotificationController::MINUTES_EARLIER * kMinute;

// Saving writes the current time and not the field, so _lastGameEnd keeps the time that was
// loaded, even after this run has saved.
const ComponentClass<NotificationController> NotificationController::registered = ComponentClass<NotificationController>("NotificationController")
    .Interface<ISavegameSerializeable>()
    .Saved("SAVEGAME_ONLY_lastGameEnd", [](const NotificationController&) { return Date::Now(); },
        [](NotificationController& self, Date date) { self._lastGameEnd = date; })
    .Saved("numberOfGameStarts", &NotificationController::numberOfGameStarts, &NotificationController::setNumberOfGameStarts);

// Rounds down to the slot: 18:47 is minute 1127 and gives slot 112.
static int BinOf(Date date) { return (date.hour() * 60 + date.minute()) / NotificationController::PRECISION_IN_MINUTES; }

std::string NotificationController::numberOfGameStarts() const
{
    return SavedText<CountedNumbers>::Write(CountedNumbers(mNumberOfGameStarts.begin(), mNumberOfGameStarts.end()));
}

// Older games left out how many there are.
void NotificationController::setNumberOfGameStarts(const std::string& text)
{
    // Exactly 144 values are taken as the older form; with another number of values the text is
    // read again as CountedNumbers.
    std::vector<int> starts = SavedText<std::vector<int>>::Read(text);
    if (starts.size() != kBins)
        starts = SavedText<CountedNumbers>::Read(text);
    // Cuts the list or fills it with zeros to 144 values, because the transform below writes one
    // array element for each.
    starts.resize(kBins);
    std::ranges::transform(starts, mNumberOfGameStarts.begin(), SavedCount<int>);
}

void NotificationController::RegisterNotificationProvider(INotificationProvider* provider)
{
    // The list holds plain pointers that AppPaused calls later, so a provider must outlive this
    // controller. A provider entered twice would have its notifications scheduled twice.
    if (provider && std::ranges::find(mNotificationProviders, provider) == mNotificationProviders.end())
        mNotificationProviders.push_back(provider);
}

void NotificationController::Start()
{
    kzutil::Framework::RequestNotificationPermission();
    kzutil::Framework::RemoveAllNotifications();
    StartRoutine(LogStartingTime());
    RegisterNotificationProvider(this);
}

Routine NotificationController::LogStartingTime()
{
    co_await Seconds(2);
    mNumberOfGameStarts[static_cast<size_t>(BinOf(Date::Now()))]++;
}

// Between half a day and a whole day ahead, where most starts lie close together.
int NotificationController::CalculateBestTimeForNotification() const
{
    const Date now = Date::Now();
    int best = -1;
    int64_t bestScore = 0;
    for (int i = kFirstBin; i < kBins; i++)
    {
        const int bin = (BinOf(now) + i) % kBins;
        int64_t sum = 0;
        // Adds up five slots, so that a cluster of starts beats a single busy slot. The window
        // wraps at midnight: for slot 0, neighbour -2 is slot 142.
        for (int neighbour = -2; neighbour <= 2; neighbour++)
            sum += mNumberOfGameStarts[static_cast<size_t>((bin + neighbour + kBins) % kBins)];
        // With equal sums the slot that comes first from now wins. Without any starts in reach
        // best stays -1, and the result is 86400 - 1800 = 84600 seconds, half an hour less than a
        // day.
        if (sum > bestScore)
        {
            bestScore = sum;
            best = bin;
        }
    }
    if (best < 0)
        return kDay - kEarlier;

    // At 08:00 with slot 126, which begins at 21:00, this is 75600 - 28800 = 46800; the half hour
    // taken off at the end makes it 45000, or 20:30. A negative value means that the slot's time
    // has passed today, so it moves to tomorrow.
    int seconds = best * kBin - (now.hour() * 3600 + now.minute() * kMinute);
    if (seconds < 0)
        seconds += kDay;
    return seconds < MINIMUM_TIME_BETWEEN_NOTIFICATIONS + kEarlier ? seconds + MINIMUM_TIME_BETWEEN_NOTIFICATIONS - kEarlier : seconds - kEarlier;
}

std::vector<Notification> NotificationController::CreateNotifications()
{
    const bool isWinter = EnvironmentsManager::GetHighlightedEnvironment() == Environments::kWinter;
    const std::string key = isWinter ? "T_NOTIFICATION_DAILY_REWARD_WINTER_0" : "T_NOTIFICATION_DAILY_REWARD_0";
    const int time = CalculateBestTimeForNotification();
    // Who has had that day's reward already gets the text that promises none.
    const DailyRewardManager* rewards = GlobalGameObjects::DailyRewardManager();
    // Asks about the moment when the notification will appear, not about now. Without a
    // DailyRewardManager the reward counts as still open.
    const bool isTaken = rewards && rewards->GetConsecutiveDays(Date::Now().AddSeconds(time)) <= 0;
    const int text = !isTaken ? Helper::Choose(1, 2, 3) : isWinter ? 2 : 3;
    return { { "T_DAILY_REWARD", key + std::to_string(text), time } };
}

void NotificationController::AppPaused(bool paused)
{
    kzutil::Framework::RemoveAllNotifications();            // also when a hidden game is closed: it has left some already
    if (!paused || !Config::AllowNotifications())
        return;
    std::vector<Notification> all;
    // Each notification goes in at its sorted place, so the list needs no sort afterwards. Of two
    // with the same time, the one inserted later comes first.
    for (INotificationProvider* provider : mNotificationProviders)
        for (const Notification& notification : provider->CreateNotifications())
            all.insert(std::ranges::lower_bound(all, notification.time, {}, &Notification::time), notification);
    for (const Notification& notification : all)
        kzutil::Framework::ScheduleNotification(kzutil::Language::Get(notification.title), kzutil::Language::Get(notification.message),
            "notification", "notification_icon", true, notification.time);
}
