// When the game reminds a player who doesn't play, and of what.
#include "Engine/Core/Date.h"
#include "Engine/Core/Random.h"
#include "Host/FrameworkWrapper.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/NotificationController.h"
#include "Scripts/Localization/Language.h"
#include "Tests/Engine/Core/TestScene.h"

class NotificationsTest : public EngineTest, public INotificationProvider
{
protected:
    NotificationsTest() : controller(*SceneObject::Create("Notifications")->Add<NotificationController>()) { Config::SetAllowNotifications(true); }
    ~NotificationsTest() override { Date::SetNow(Date::Min()); }

    int TimeUntilReminder(int hour, int minute, const std::map<int, int>& startsByBin)
    {
        Date::SetNow(Date(2026, 6, 15, hour, minute));
        std::vector<int> starts(144);
        for (const auto& [bin, count] : startsByBin)
            starts[static_cast<size_t>(bin)] = count;
        controller.setNumberOfGameStarts(starts);
        return controller.CalculateBestTimeForNotification();
    }
    void Pause(bool paused) { controller.AppPaused(paused); }
    std::vector<Notification> CreateNotifications() override { return { { "late", "", 9000 }, { "first", "", 60 }, { "second", "", 60 } }; }
    static std::vector<std::string> Scheduled()
    {
        std::vector<std::string> titles;
        for (const FrameworkWrapper::Notification& notification : FrameworkWrapper::notifications())
            titles.push_back(notification.title);
        return titles;
    }

    NotificationController& controller;
};

TEST_F(NotificationsTest, ComeBeforeThePlayerUsuallyPlays)
{
    constexpr int kNobodyKnows = 84600;
    const struct
    {
        int hour, minute;
        std::map<int, int> starts;                              // for each ten minutes of the day
        int expected;
    } cases[] = {
        { 9, 0, {}, kNobodyKnows },
        { 10, 0, { { 120, 5 } }, kNobodyKnows },                // 20:00 is less than half a day ahead
        { 1, 0, { { 120, 5 } }, 18 * 3600 + 600 },
        { 1, 0, { { 120, 5 }, { 90, 6 } }, 13 * 3600 + 600 },
        { 0, 5, { { 75, 1 }, { 140, 1 } }, 84900 },                 // half a day later: it would come too soon
        { 23, 59, { { 0, 100 } }, 83460 },                      // midnight is near to the evening
    };
    for (const auto& c : cases)
        EXPECT_EQ(TimeUntilReminder(c.hour, c.minute, c.starts), c.expected) << c.hour << ":" << c.minute;
}

TEST_F(NotificationsTest, WaitOnlyWhileThePlayerIsAway)
{
    TimeUntilReminder(12, 0, {});
    Steps(1);
    controller.RegisterNotificationProvider(this);
    controller.RegisterNotificationProvider(this);
    for (const char* leave : { "hidden", "closed while hidden" })
    {
        Pause(true);
        EXPECT_EQ(Scheduled(), (std::vector<std::string>{ "second", "first", "late", kzutil::Language::Get("T_DAILY_REWARD") })) << leave;
    }
    Pause(false);
    EXPECT_TRUE(Scheduled().empty());
    Config::SetAllowNotifications(false);
    Pause(true);
    EXPECT_TRUE(Scheduled().empty());
    Config::SetAllowNotifications(true);
}
