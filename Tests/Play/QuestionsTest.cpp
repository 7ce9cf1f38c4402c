// What the game asks of a player now and then: to rate it, to like a page. Both are switched on by "services.dialogs".
#include "Engine/Core/Date.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Files/Files.h"
#include "Engine/Platform/ScriptedInput.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/DialogSystem.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/Play/Player.h"

#include <gtest/gtest.h>

#include <algorithm>

// Checks when the game puts a question, what each answer leads to and that a reward comes only
// once. Long waits are made by moving the date with Later, without playing frames. Player replaces
// the web addresses by plain words, so a page that was opened is found as a line in the log. Where
// a like is paid, the tests take the focus away and give it back, and only then expect the gems.
class PopupResourceShop;
class TutorialFeedSheep;
class TutorialRateMe;

static int Gems() { return GlobalGameObjects::ResourceManager()->ResourceAmounts().at(Resource::Gem); }

// A popup on the screen isn't enough: it must also take input already, or the tap of Answer could
// come too early. With 0 seconds it looks once and plays no frame.
static bool WaitForQuestion(Player& player, float seconds)
{
    return player.WaitUntil([] {
        const Popup* popup = PopupQueue::GetCurrentPopup();
        return PopupQueue::IsOpenWith<PopupQueue::PopupYesNoTextParameters>() && popup && popup->CanProcessInputs();
    }, seconds);
}

static void Answer(Player& player, const char* button)
{
    player.Tap(Scenes::Named(button));
    player.Wait(2);
}

// Compares whole lines of the entire log, which is never emptied, so it tells that the page was
// opened at some time, not when.
static bool HasOpened(const Player& player, const std::string& page)
{
    return std::ranges::any_of(player.log(), [&](const LogLine& line) { return line.text == "Not a web address: '" + page + "'"; });
}

// The hour passes without the game.
static void Later(double seconds) { Date::SetNow(Date::Now().AddSeconds(seconds)); }

TEST(Questions, ASheepAsksForARating)
{
    // Each round has a player of its own with a new folder, so nothing carries over from the one
    // without dialogs.
    for (const char* isOn : { "false", "true" })
    {
        Player player({ .lessons = true, .settings = { { "services.dialogs", isOn } } });
        ASSERT_TRUE(player.WaitForMenu());
        TutorialSystem::LockTutorial<TutorialFeedSheep>();
        ASSERT_TRUE(player.StartPlaying());
        TutorialSystem::EnqueueTutorial<TutorialRateMe>();
        // Taps whatever points at the sheep or says something, until there's a question.
        const auto askedWithin = [&](float seconds) {
            // The limit counts only the frames of this WaitUntil, but a round without a question
            // plays at least half a second more. So askedWithin(15) makes about 900 rounds, which
            // is at least 465 seconds of game time.
            return player.WaitUntil([&] {
                if (WaitForQuestion(player, 0))
                    return true;
                const SceneObject* bubble = Scenes::Named("Popup_Speechbubble");
                const SceneObject* arrow = Scenes::Named("TutorialHighlight");
                if (bubble && bubble->activeInTree())
                    player.Tap(bubble->FindNamed("StretchBox"));
                else if (arrow && arrow->activeInTree())
                    player.Tap(Scenes::Named("Arrow"));
                player.Wait(0.5f);
                return false;
            }, seconds);
        };
        // Made a std::string because two char pointers would compare addresses, not text.
        if (isOn == std::string("false"))
        {
            EXPECT_FALSE(askedWithin(15));
            continue;
        }
        ASSERT_TRUE(askedWithin(60));
        Answer(player, "ButtonNo");
        // These 30 seconds come to at least 930 of game time, still short of the half hour added
        // next.
        EXPECT_FALSE(askedWithin(30)) << "again at once";
        Later(1800);
        ASSERT_TRUE(askedWithin(60));
        // Taken while the question is still open; the answer finishes the lesson, and the sheep's
        // mood is looked at after that.
        const SceneObject* sheep = TutorialSystem::GetTutorial<TutorialRateMe>()->GetTarget();
        ASSERT_TRUE(sheep && sheep->Get<FlockSheep>());
        Answer(player, "ButtonYes");
        EXPECT_TRUE(HasOpened(player, "rate"));
        EXPECT_GT(sheep->Get<FlockSheep>()->mood, 90);
        EXPECT_TRUE(TutorialSystem::IsTutorialFinished<TutorialRateMe>());
        EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
    }
}

TEST(Questions, ALikePaysGemsOnce)
{
    Player player({ .settings = { { "services.dialogs", "true" }, { "host.vendor", "" } } });
    ASSERT_TRUE(player.StartPlaying());
    player.Wait(1);
    const int before = Gems();
    // Raises the event that follows the daily reward, so the test needn't go through the reward
    // itself.
    const auto comeToThePasture = [&] {
        GlobalGameObjects::DialogSystem()->onDailyRewardEnded();
        return WaitForQuestion(player, 2);
    };
    EXPECT_FALSE(comeToThePasture()) << "at the first start";
    // One second more than half an hour.
    Later(1801);
    ASSERT_TRUE(comeToThePasture());
    Answer(player, "ButtonNo");
    Later(3600);
    EXPECT_FALSE(comeToThePasture()) << "sooner than after a day";
    // Together with the hour before, that's 90000 seconds since the refusal, more than the 86400
    // of a day.
    Later(86400);
    ASSERT_TRUE(comeToThePasture());
    Answer(player, "ButtonYes");
    EXPECT_TRUE(HasOpened(player, "facebook"));
    // Saying yes alone pays nothing yet. The 5 gems are due once the player is back from the page.
    EXPECT_EQ(Gems(), before);
    ScriptedInput::SetFocus(false);                             // the page lies in front of the game
    player.Wait(1);
    ScriptedInput::SetFocus(true);
    player.Wait(1);
    EXPECT_EQ(Gems(), before + 5);
    // After a refusal a day was enough for the next question; after a like even thirty don't bring
    // one.
    Later(30 * 86400.0);
    EXPECT_FALSE(comeToThePasture());
    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
}

TEST(Questions, TheShopForGemsPaysForALikeOnceToo)
{
    Player player({ .settings = { { "services.dialogs", "true" }, { "host.vendor", "" } } });
    ASSERT_TRUE(player.StartPlaying());
    const int before = Gems();
    // The shop is opened twice: the first time it offers the like, the second time the module must
    // be missing.
    for (const bool isOffered : { true, false })
    {
        PopupQueue::CreatePopup<PopupResourceShop>(std::make_shared<PopupQueue::PopupResourceShopParameters>());
        player.Wait(1);
        const SceneObject* module = Scenes::Named("GemsFacebookModule");
        ASSERT_EQ(module != nullptr, isOffered);
        // Taps twice to show that the second tap changes nothing. When the module is missing
        // there's nothing to tap, and the loop is skipped.
        for (int time = 0; time < 2 && module; ++time)
        {
            player.Tap(module->Find("Root"));
            player.Wait(0.5f);
            EXPECT_TRUE(module->Find("Root/Clicked"));
            EXPECT_FALSE(module->Find("Root/Gem")->active());
        }
        player.Back();
        player.Wait(1);
    }
    EXPECT_TRUE(HasOpened(player, "facebook"));
    ScriptedInput::SetFocus(false);
    player.Wait(1);
    ScriptedInput::SetFocus(true);
    player.Wait(1);
    // Two taps, one return to the game, and still only 5 gems.
    EXPECT_EQ(Gems(), before + 5);
    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
}

TEST(Questions, OnePhoneBringsAPresent)
{
    Player player({ .settings = { { "host.vendor", "SONY Mobile" } } });
    // The first start brings 10 gems. The second, with the same folders, brings none.
    for (const int gems : { 10, 0 })
    {
        ASSERT_TRUE(player.StartPlaying());
        player.Wait(1);
        const int before = Gems();
        GlobalGameObjects::DialogSystem()->OnFindNextPopup();
        player.Wait(2);
        // No button isn't a failure here, for the second round may have nothing to offer. The gems
        // decide.
        if (const SceneObject* button = Scenes::Named("ButtonYes"))
            player.Tap(button);
        player.Wait(2);
        EXPECT_EQ(Gems(), before + gems);
        // Only the stop within Restart still sees these 901 seconds; the new start sets the date
        // back to the first hour.
        Later(901);
        player.Restart();                                       // the state is saved
    }
    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
}

TEST(Questions, ReportsAreWrittenOnlyForWhoAgrees)
{
    for (const char* button : { "ButtonNo", "ButtonYes" })
    {
        Player player({ .settings = { { "services.analytics", "true" } } });
        player.WaitForMenu();
        // The question already has to be there in the menu, before any playing.
        ASSERT_TRUE(Scenes::Named(button));
        Answer(player, button);
        const auto reports = [&] {
            std::string text;
            Files::ReadText(player.dataFolder() + "/analytics.log", text);
            return text;
        };
        // Read after the answer, so that whatever was written up to then doesn't count.
        const std::string before = reports();
        ASSERT_TRUE(player.StartPlaying());
        player.Wait(1);
        player.Tap(Scenes::Named("PauseButton"));
        player.Wait(1);
        // Works both ways: after no the file must be as it was, after yes playing and pausing must
        // have changed it.
        EXPECT_EQ(reports() != before, button == std::string("ButtonYes")) << reports();
    }
}
