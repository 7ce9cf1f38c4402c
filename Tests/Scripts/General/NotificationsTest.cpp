// When the game reminds a player who doesn't play, and of what.
#include "Engine/Core/Date.h"
#include "Engine/Core/Random.h"
#include "Host/FrameworkWrapper.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/NotificationController.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/SaveGame/SaveGameValueSerializer.h"
#include "Tests/Engine/Core/TestScene.h"

class NotificationsTest : public EngineTest, public INotificationProvider
{
protected:
    NotificationsTest() : controller(*SceneObject::Create("Notifications")->Add<NotificationController>()) { Config::SetAllowNotifications(true); }
    // The date set by a test is static and would otherwise carry over into the next one.
    ~NotificationsTest() override { Date::SetNow(Date::Min()); }

    int TimeUntilReminder(int hour, int minute, const std::map<int, int>& startsByBin)
    {
        Date::SetNow(Date(2026, 6, 15, hour, minute));
        // One bin for each ten minutes of the day, 6 * 24 = 144, so bin 120 is 20:00.
        std::vector<int> starts(144);
        for (const auto& [bin, count] : startsByBin)
            starts[static_cast<size_t>(bin)] = count;
        Load("144," + SaveGameValueSerializer::ToSaveGameValue(starts));
        return controller.CalculateBestTimeForNotification();
    }
    void Load(const std::string& starts) { controller.setNumberOfGameStarts(starts); }
    std::string Saved() const { return controller.numberOfGameStarts(); }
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
    // 23.5 hours, the answer when there is no usable habit.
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
    // The reminder comes 50 minutes before the fullest bin: from 1:00 to 20:00 are 19 hours, and
    // less 50 minutes that is 18 h 10 min. From 0:05 the one for 12:30 would be 11 h 35 min away,
    // less than half a day, so twelve hours are added: 41700 + 43200 = 84900.
    for (const auto& c : cases)
        EXPECT_EQ(TimeUntilReminder(c.hour, c.minute, c.starts), c.expected) << c.hour << ":" << c.minute;
}

TEST_F(NotificationsTest, RememberWhenThePlayerBeganAlsoInOlderSaves)
{
    std::string others;
    for (int i = 0; i < 142; ++i)
        others += "0,";
    // The length, then 144 counts. A text without the length and one with a surplus value load to
    // the same counts, and loading other numbers before each shows that the text really replaced
    // something.
    const std::string saved = "144,5," + others + "7,";
    for (const std::string& text : { saved, "5," + others + "7,", saved + "9," })
    {
        Load("144,1," + others + "1,");
        Load(text);
        EXPECT_EQ(Saved(), saved) << text;
    }
    for (const char* damaged : { "", "144,1,2,", "-1,1,2,", "2000000000,1,2,", "99999999999,1,2," })
        EXPECT_THROW(Load(damaged), SavedTextError) << damaged;
    // A refused text leaves the counts as they were.
    EXPECT_EQ(Saved(), saved);

    // One who always plays at midnight.
    Load("144," + others + "7,");
    // The loaded text had 144 values in all, so its leading 144 was the count for midnight and not
    // the length.
    EXPECT_EQ(Saved(), "144,144," + others + "7,");

    // Damaged numbers go on counting.
    Load("144,2147483647,2147483647,2147483647," + others.substr(4) + "-7,");
    Date::SetNow(Date(2026, 6, 15, 0, 1));
    Steps(30);
    // Counts at the limit come out halved, 2147483647 / 2 = 1073741823, the negative one becomes
    // 0, and the start at 00:01 adds 1 to the first bin.
    EXPECT_EQ(Saved(), "144,1073741824,1073741823,1073741823," + others.substr(4) + "0,");
    Date::SetNow(Date(2026, 6, 15, 10, 0));
    EXPECT_EQ(controller.CalculateBestTimeForNotification(), 13 * 3600 + 1800);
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
        // Neither registering twice nor a second pause without a return doubles anything. Shorter
        // delays come first, and of the two with 60 the one created later is in front.
        EXPECT_EQ(Scheduled(), (std::vector<std::string>{ "second", "first", "late", kzutil::Language::Get("T_DAILY_REWARD") })) << leave;
    }
    Pause(false);
    EXPECT_TRUE(Scheduled().empty());
    Config::SetAllowNotifications(false);
    Pause(true);
    EXPECT_TRUE(Scheduled().empty());
    Config::SetAllowNotifications(true);
}
