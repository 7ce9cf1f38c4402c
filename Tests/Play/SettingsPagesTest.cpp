// What opens from the settings: reached, read and left by touches, over the pasture and over the main menu.
#include "Configuration/GeneratedPluginConfigurations.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Files/Preferences.h"
#include "Engine/Platform/ScriptedInput.h"
#include "Engine/Text/TextBox.h"
#include "KZ.CoreFramework/UserManager.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LeaderboardManager.h"
#include "Scripts/General/StatisticsManager.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Menu/MainMenuController.h"
#include "Scripts/Menu/Popups/PopupHelpBoard.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/World/DayController.h"
#include "SocialGamingManager/SocialGamingManager.h"
#include "Tests/Play/Player.h"
#include "Tests/Services/DesktopStandIn.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>

namespace
{
// Counted from the configuration, so the expected texts and page lengths follow when achievements
// are added or removed.
const size_t kAchievements = kzinternal::GeneratedPluginConfigurations::Achievements().size();

// Gives each test a fresh game and the steps they share. The helpers use ASSERT, which leaves only
// the helper: after a failed tap the test itself runs on.
class SettingsPagesTest : public testing::Test
{
protected:
    // Runs after the test's body but before the members are destroyed, so the player can still be
    // asked. Any problem left in the log fails the test, even one that an ASSERT ended early.
    ~SettingsPagesTest() override { EXPECT_EQ(player.TakeProblems(), std::vector<std::string>()); }

    void Play()
    {
        ASSERT_TRUE(player.StartPlaying());
        player.Wait(1);
    }
    // Opens the settings first only if no popup is open. From the settings themselves, whether
    // over the menu or the pasture, it goes straight to the page, so a test can call it again and
    // again without closing them.
    void Open(const char* button)
    {
        if (!PopupQueue::GetCurrentPopup())
            Tap("PauseButton");
        Tap(button);
    }
    // Looks the object up anew each time, because popups come and go between taps. The second
    // afterwards lets the popup finish opening or closing before the next step looks for it.
    void Tap(const char* name)
    {
        const SceneObject* object = Scenes::Named(name);
        ASSERT_TRUE(object) << name;
        player.Tap(object);
        player.Wait(1);
    }
    // The texts of the list, from top to bottom.
    static std::vector<std::string> Texts()
    {
        std::vector<std::string> texts;
        for (const TextBox* text : Scenes::Named("TextCarrier")->AllInChildren<TextBox>())
            texts.push_back(text->text());
        return texts;
    }

    // The page of the help board that is seen.
    static SceneObject& Middle()
    {
        // The board has three topics that change places, and the one shown is the one whose x is
        // within 0.01 of 0. Call this only while the board is open and at rest: in the middle of a
        // slide there may be no topic at 0, and there would be nothing to return.
        SceneObject* seen = nullptr;
        for (const char* name : { "Topic 0", "Topic 1", "Topic 2" })
            if (SceneObject* topic = Scenes::Named(name); topic && std::abs(topic->transform()->localPosition().x) < 0.01f)
                seen = topic;
        return *seen;
    }

    // Declared before the player, so it is ready before the game starts and goes away only after
    // the game has.
    DesktopStandIn desktop;
    Player player;
};
}

// Visits 3 pages by 3 ways out, first over the main menu and then over the pasture, 18 visits in
// all. Each visit must end in the settings, because the next one starts from there.
TEST_F(SettingsPagesTest, EveryWayOutLeadsBackToTheSettings)
{
    const struct
    {
        const char* name;
        std::function<void()> leave;
    } ways[] = {
        { "the cross", [&] { Tap("Back-Button"); } },
        { "the back key", [&] { player.Back(); } },
        { "a press outside", [&] { player.Tap({ 100, 30 }); } },
    };
    const std::pair<const char*, const char*> pages[] = {
        { "button_info", "Popup_Info" }, { "button_stats", "Popup_Statistics" }, { "button_notify", "Popup_Notifications" }
    };
    const auto visitAll = [&] {
        for (const auto& way : ways)
            for (const auto& [button, page] : pages)
            {
                Open(button);
                EXPECT_TRUE(Scenes::Named(page)) << page;
                way.leave();
                player.Wait(1);
                EXPECT_FALSE(Scenes::Named(page)) << page << " by " << way.name;
                EXPECT_TRUE(Scenes::Named("Popup_Settings")) << page << " by " << way.name;
            }
    };
    ASSERT_TRUE(player.WaitForMenu());
    player.Wait(1);
    Tap("SettingsButton");
    visitAll();
    // The settings of the menu have to be closed before play can start. On the pasture the first
    // Open finds no popup and opens them with the pause button.
    Tap("Back-Button");
    Play();
    visitAll();
}

TEST_F(SettingsPagesTest, StatisticsKnowTheOldestSheep)
{
    Play();
    const float day = GlobalGameObjects::DayController()->dayDuration();
    FlockSheep& sheep = *GlobalGameObjects::FlockManager()->mSheeps[0];
    // One and a half days old, so that rounding shows: the text below must speak of 1 day.
    sheep.statisticsLifeTime = 1.5f * day;
    Open("button_stats");
    const std::vector<std::string> texts = Texts();
    // There are 18 rows of a label and a value. Row n has its label at 2n and its value at 2n + 1,
    // so row 10's value is text 21 and row 11's is text 23.
    ASSERT_EQ(texts.size(), 2 * 18u);
    EXPECT_EQ(texts[0], "Days on the pasture");
    EXPECT_NE(texts[2 * 10 + 1].find("(1 day)"), std::string::npos) << texts[21];
    EXPECT_EQ(texts[2 * 10 + 1], texts[2 * 11 + 1]);

    // Dragged up, the last row comes into sight.
    const SceneObject* list = Scenes::Named("TextCarrier");
    // Upwards is the growing y: the finger goes from 200 to 550, and the list must follow by more
    // than 0.3 in the units of the scene.
    const float before = list->transform()->position().y;
    player.Drag({ 640, 200 }, { 640, 550 });
    player.Wait(1);
    EXPECT_GT(list->transform()->position().y, before + 0.3f);
}

TEST_F(SettingsPagesTest, TheSwitchForMessagesIsKept)
{
    Play();
    Open("button_notify");
    EXPECT_TRUE(Config::AllowNotifications());
    Tap("Toggle");
    EXPECT_FALSE(Config::AllowNotifications());
    // The first tap leaves the page, the second the settings. The restart then shows that the
    // choice was stored and not just remembered by the running game.
    Tap("Back-Button");
    Tap("Back-Button");
    player.Restart();
    ASSERT_TRUE(player.WaitForMenu());
    EXPECT_FALSE(Config::AllowNotifications());
}

// Nobody is asked for what can't work, and who says no hears nothing.
TEST_F(SettingsPagesTest, MessagesComeFromTheDesktopOrNotAtAll)
{
    Play();
    Config::SetAllowNotifications(true);
    // Leaving the game orders the reminders from the desktop, and returning to the pasture calls
    // them off again. The two checks read the commands in that order.
    player.Restart();
    EXPECT_NE(desktop.TakeLines(1).find("notify-send"), std::string::npos);
    Play();
    EXPECT_NE(desktop.TakeLines(1).find("systemctl --user --quiet stop"), std::string::npos);
    Config::SetAllowNotifications(false);
    player.Restart();
    Play();
    EXPECT_EQ(Preferences::GetText("reminders"), "");
    // The user's own systemd is reached through this directory. Without it reminders can't be
    // ordered, so the settings must not offer the page.
    unsetenv("XDG_RUNTIME_DIR");
    Tap("PauseButton");
    // Shows that the settings are really open. Otherwise the missing button in the next check
    // would prove nothing.
    EXPECT_TRUE(Scenes::Named("button_stats"));
    EXPECT_FALSE(Scenes::Named("button_notify"));
    Config::SetAllowNotifications(true);
}

TEST_F(SettingsPagesTest, TheGameCountsOnlyAfterAYes)
{
    const struct
    {
        const char* name;
        std::function<void()> answer;
        bool allowed;
    } answers[] = {
        { "yes", [&] { Tap("ButtonYes"); }, true },
        { "no", [&] { Tap("ButtonNo"); }, false },
        { "the back key", [&] { player.Back(); }, false },
        { "a press outside", [&] { player.Tap({ 100, 30 }); }, false },
    };
    ASSERT_TRUE(player.WaitForMenu());

    // Reading the privacy policy is no answer. No browser is found here.
    const std::string path = std::getenv("PATH");
    setenv("PATH", "/nowhere", 1);
    Settings::Override("page.privacy", "https://privacy.example");
    GlobalGameObjects::MainMenuController()->ShowAnalyticsPopup();
    player.Wait(1);
    Tap("Button");
    setenv("PATH", path.c_str(), 1);
    // The failed attempt to start xdg-open is in the log, which shows that the tap did reach the
    // link. The question must still be open after it.
    EXPECT_TRUE(std::ranges::any_of(player.log(), [](const LogLine& line) { return line.text.find("xdg-open") != std::string::npos; }));
    EXPECT_TRUE(PopupQueue::GetCurrentPopup());
    player.Back();
    player.Wait(1);

    for (const auto& answer : answers)
    {
        // Starts from the opposite of what is expected, so an answer that stores nothing fails.
        // Before "no" or the back key, for example, counting is allowed, and they have to take
        // that back.
        Config::SetAllowGoogleAnalytics(!answer.allowed);
        GlobalGameObjects::MainMenuController()->ShowAnalyticsPopup();
        player.Wait(1);
        answer.answer();
        player.Wait(1);
        EXPECT_EQ(Config::AllowGoogleAnalytics(), answer.allowed) << answer.name;
        EXPECT_FALSE(PopupQueue::GetCurrentPopup()) << answer.name;
    }
}

TEST_F(SettingsPagesTest, TheHelpBoardTurnsItsPages)
{
    const auto page = [] { return Middle().FindNamed("PageNumbers")->InChildren<TextBox>()->text(); };
    Play();
    Open("button_help");
    EXPECT_EQ(page(), "1/25");
    // Left from the first page leads round to the last.
    Tap("ButtonLeftArrow");
    EXPECT_EQ(page(), "25/25");
    // Only the first tap counts: it turns page 25 to page 1. If the second weren't ignored during
    // the slide, the board would show 2/25.
    for (int i = 0; i < 2; ++i)                 // the second one comes while the pages slide
        player.Tap(Scenes::Named("ButtonRightArrow"));
    player.Wait(1);
    EXPECT_EQ(page(), "1/25");

    const struct
    {
        float way;
        float seconds;
        // The page after this swipe, counted on from the one before: 1 to 2, twice no change, then
        // back to 1. The swipe of 60 moves at 300 a second, those of 40 and 200 both at 200, so a
        // long way alone doesn't turn the page.
        const char* page;
    } swipes[] = { { -60, 0.2f, "2/25" }, { -40, 0.2f, "2/25" }, { -200, 1, "2/25" }, { 60, 0.2f, "1/25" } };
    for (const auto& swipe : swipes)
    {
        player.Drag({ 640, 360 }, { 640 + swipe.way, 360 }, swipe.seconds);
        player.Wait(1);
        EXPECT_EQ(page(), swipe.page) << swipe.way;
    }
    Tap("ButtonConfirm");
    EXPECT_TRUE(Scenes::Named("Popup_Settings"));
}

TEST_F(SettingsPagesTest, WithAPadTheHelpBoardShowsItsButtons)
{
    Play();
    // The pad is attached before the board is made, with two frames for the game to notice it, so
    // the board is built with its pages for a pad.
    ScriptedInput::AttachPad("Pad");
    player.Frames(2);
    PopupQueue::CreatePopup<PopupHelpBoard>(std::make_shared<PopupQueue::PopupHelpBoardParameters>());
    player.Wait(1);
    // The cast to a reference throws if another popup is in front, so the test can't go on with
    // the wrong one.
    auto& board = dynamic_cast<PopupHelpBoard&>(*PopupQueue::GetCurrentPopup());
    for (const char* animation : { "tut_gamepad", "tut_emoticon_overview", "tut_feed_sheep_gamepad", "tut_turn_sheep" })
    {
        EXPECT_EQ(Middle().InChildren<Animator>()->Current().name, animation);
        EXPECT_EQ(Middle().Find("PadButtons") != nullptr, std::string(animation) == "tut_gamepad");
        if (const SceneObject* rows = Middle().Find("PadButtons"))
        {
            // Collects the outermost edges of all parts, measured from the middle of the page.
            // Both start at 0 and grow outwards. Rows from -3 to 3 would pass, while rows from -3
            // to 2.9 would not.
            float left = 0;
            float right = 0;
            for (const Renderer* part : rows->AllInChildren<Renderer>())
            {
                left = std::min(left, Middle().transform()->InversePoint(part->bounds().center - part->bounds().extents).x);
                right = std::max(right, Middle().transform()->InversePoint(part->bounds().center + part->bounds().extents).x);
            }
            EXPECT_NEAR(left, -right, 0.01f) << "in the middle of the board";
        }
        const SceneObject* button = Middle().FindNamed("pad_button");
        // The button is part of each of these pages and is hidden either by being inactive or by a
        // scale of 0, so both are checked. Only the page about turning a sheep may show it.
        EXPECT_EQ(button->activeInTree() && button->transform()->localScale().x > 0, std::string(animation) == "tut_turn_sheep") << "beside a hand";
        board.OnRightTriggerPressed();
        player.Wait(1);
    }
}

TEST_F(SettingsPagesTest, OnlyWhoHasSignedInSeesWhatOthersReached)
{
    // Counts over the log as it stands, so an expected 1 also means that the page didn't appear a
    // second time.
    const auto lines = [&](const char* start) {
        return std::ranges::count_if(player.log(), [&](const LogLine& line) { return line.text.starts_with(start); });
    };
    const auto service = [] { return kzutil::SocialGamingManager::Instance(); };
    Play();
    Tap("PauseButton");
    // A refusal comes first: the tap asks for the sign-in, but no player results. The same tap
    // then succeeds with "manual", and the page that appears is about the sign-in, not yet the
    // leaderboard.
    Settings::Override("host.signIn", "refuse");
    Tap("button_leaderboard");
    EXPECT_FALSE(service()->GetActivePlayer());
    Settings::Override("host.signIn", "manual");
    Tap("button_leaderboard");
    EXPECT_TRUE(service()->GetActivePlayer());
    EXPECT_EQ(lines("Page of"), 1);                             // that he's signed in

    GlobalGameObjects::PlayerStats()->SetLevel(7);
    // The new level has to be reported before the leaderboard is opened, or the page could not
    // show level 7.
    GlobalGameObjects::LeaderboardManager()->UpdateLeaderboard();
    Tap("button_leaderboard");
    EXPECT_EQ(lines("Page of the phone: Your highest level: Level 7"), 1);
    Tap("button_achievements");
    EXPECT_EQ(lines(Format("Page of the phone: Achievements: 0 of {0}", kAchievements).c_str()), 1);
    // The pages take over the input while they are open. Afterwards a pad must work again in the
    // settings below.
    EXPECT_FALSE(GlobalGameObjects::InputMaster()->IsGamePadInputBlocked());
    EXPECT_TRUE(Scenes::Named("Popup_Settings"));

    player.Restart();
    ASSERT_TRUE(player.WaitForMenu());
    EXPECT_TRUE(service()->GetActivePlayer());
}

// They cover the game and say what to do. The first tap on one signs the player in.
TEST(ServicePages, AreReadAndClosed)
{
    // Has a Player of its own, because these pages are shown as objects in the scene only with a
    // window. The tests above find them as lines in the log.
    Player player({ .window = true });
    ASSERT_TRUE(player.WaitForMenu());
    player.Wait(1);
    const auto page = [] { return Scenes::Named("PhonePage(Clone)"); };
    const auto tap = [&](const char* name) {
        player.Tap(Scenes::Named(name));
        player.Wait(1);
    };
    tap("SettingsButton");
    // The same button is tapped twice. The first page has one text, about the sign-in, and the
    // second has one for each achievement, which it can only show once the player is signed in.
    for (const size_t lines : { size_t(1), kAchievements })
    {
        tap("button_achievements");
        ASSERT_TRUE(page());
        std::vector<std::string> texts;
        // Only boxes named "Text" are counted, so other writing on the page doesn't disturb the
        // number.
        for (const TextBox* text : page()->AllInChildren<TextBox>())
            if (text->name() == "Text")
                texts.push_back(text->text());
        EXPECT_EQ(texts.size(), lines);
        for (const std::string& text : texts)
            EXPECT_FALSE(text.starts_with("T_")) << text;
        // The button belongs to the settings under the page. The page must catch the tap: if it
        // got through, the settings would close and the last check of this round would fail.
        tap("Back-Button");                                     // below the page
        EXPECT_TRUE(page());
        player.Back();
        player.Wait(1);
        EXPECT_FALSE(page());
        EXPECT_TRUE(PopupQueue::IsOpenWith<PopupQueue::PopupSettingsParameters>());
    }
    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
}
