// Who comes back the next day gets gems, more for each day in a row.
#include "Engine/Core/Date.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/Preferences.h"
#include "Engine/Platform/ScriptedInput.h"
#include "Host/FrameworkWrapper.h"
#include "Scripts/General/DailyRewardManager.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/Play/LivingPasture.h"

#include <set>

// Days are played through by setting the clock, telling the reward manager that the main menu has
// closed, and comparing the gems before and after. Visit() does this for one day and leaves to its
// callback how the player takes the reward, be it by a button, a film or a pause of the app. The
// manager's memory carries over from one visit to the next within a test, so their order matters.
// The last test does without Visit() and reads the reminders that are scheduled when the app is
// paused.
class PopupDailyReward;

namespace
{
class DailyRewardTest : public LivingPastureTest
{
protected:
    static DailyRewardManager& Rewards() { return *GlobalGameObjects::DailyRewardManager(); }
    static int Gems() { return GlobalGameObjects::ResourceManager()->ResourceAmounts().at(Resource::Gem); }
    // The player comes to the pasture on that day of July; how many gems that brings.
    int Visit(int day, const std::function<void()>& take)
    {
        // Ten minutes before midnight, so two visits in a row are a calendar day apart. Day 1 is
        // the base date itself, and 401 lies 400 days after it.
        Date::SetNow(Date(2026, 7, 1, 23, 50).AddDays(day - 1));
        const int before = Gems();
        Rewards().OnMainMenuStateChanged(false);
        player.Wait(1);
        // When nothing is on offer the callback is skipped, which is how a second visit on the
        // same day comes to 0.
        if (PopupQueue::PopupCurrentlyActive<PopupDailyReward>())
            take();
        // Gems fly to their display after a tap, so the count waits for them.
        player.Wait(2);
        EXPECT_FALSE(PopupQueue::GetCurrentPopup()) << day;
        return Gems() - before;
    }
};
}

TEST_F(DailyRewardTest, GrowsFromDayToDayUntilOneIsMissed)
{
    const auto button = [&] { player.Tap(Scenes::Named("ButtonYes")); };
    const auto gems = [&] { player.Tap(Scenes::Named("GemDisplayCarrier")); };
    const auto back = [&] { player.Back(); };
    // The rows build on each other. Days 1 to 7 bring 1, 1, 2, 2, 3, 3, 5, and day 8 starts over
    // with 1. Day 10 is left out, so day 11 counts as a first day and brings 1. Unbroken it would
    // have been the fourth, with 2. The last row turns the clock back from 13 to 10 and gets
    // nothing, though day 10 was never visited.
    const struct
    {
        int day;
        std::function<void()> take;
        int gems;
    } visits[] = {
        { 1, button, 1 }, { 1, button, 0 }, { 2, gems, 1 }, { 3, back, 2 }, { 4, button, 2 }, { 5, button, 3 }, { 6, button, 3 }, { 7, button, 5 },
        { 8, button, 1 }, { 9, button, 1 }, { 11, button, 1 }, { 12, button, 1 }, { 13, button, 2 }, { 10, button, 0 },
    };
    for (const auto& visit : visits)
        EXPECT_EQ(Visit(visit.day, visit.take), visit.gems) << visit.day;
}

TEST_F(DailyRewardTest, AnEveningWithAWrongClockCostsNone)
{
    const auto take = [&] { player.Tap(Scenes::Named("ButtonYes")); };
    EXPECT_EQ(Visit(1, take), 1);
    // A clock more than a year ahead still pays. How much is left open, as the test is about what
    // comes after.
    for (const int day : { 401, 402 })
        EXPECT_GT(Visit(day, take), 0);
    EXPECT_EQ(Visit(1, take), 0) << "the same day's";
    // Day 2 pays although a much later date has been rewarded already, so the wrong clock doesn't
    // lock the player out until then.
    EXPECT_GT(Visit(2, take), 0);
    EXPECT_EQ(Visit(2, take), 0);
    EXPECT_GT(Visit(3, take), 0);
}

TEST_F(DailyRewardTest, AFilmDoublesWhatIsStillOnOffer)
{
    Settings::Override("host.videos", "simulate");
    EXPECT_EQ(Visit(1, [&] {
        player.Tap(Scenes::Named("ButtonVideo"));
        // A failed ASSERT leaves just this lambda. Visit() carries on and still counts the gems.
        ASSERT_TRUE(player.WaitUntil([] { return !Scenes::Named("ButtonVideo"); }, 15));
        player.Wait(2);
        player.Tap(Scenes::Named("ButtonYes"));
    }), 2);
    const int gems = Gems();
    // The reward has been taken by now, so the late news of a finished film may neither open the
    // popup nor add gems.
    Rewards().OnDoubleDailySucceeded();                         // too late
    player.Wait(1);
    EXPECT_FALSE(PopupQueue::GetCurrentPopup());
    EXPECT_EQ(Gems(), gems);
    EXPECT_EQ(Visit(2, [&] { player.Back(); }), 1);
    // The third day in a row brings 2, as in the table of the first test, and the film makes it 4.
    // No button is tapped after it: pausing the app is enough to hand over the doubled reward.
    EXPECT_EQ(Visit(3, [&] {
        player.Tap(Scenes::Named("ButtonVideo"));
        ASSERT_TRUE(player.WaitUntil([] { return !Scenes::Named("ButtonVideo"); }, 15));
        player.Wait(2);
        AppEvents::Pause(true);                                 // it is his already
        AppEvents::Pause(false);
    }), 4);
}

TEST_F(DailyRewardTest, WhoLeavesTheGameFindsItAgain)
{
    EXPECT_EQ(Visit(1, [&] {
        // Leaving before anything is taken closes the popup without paying. It is back after the
        // return, and the day still brings its single gem.
        AppEvents::Pause(true);
        player.Wait(1);
        EXPECT_FALSE(PopupQueue::GetCurrentPopup());
        AppEvents::Pause(false);
        player.Wait(1);
        player.Tap(Scenes::Named("ButtonYes"));
    }), 1);
}

TEST_F(DailyRewardTest, GemsOnTheirWayAreKeptWhenTheGameEnds)
{
    int before = 0;
    Visit(1, [&] {
        // Noted inside the callback, because the game is restarted before Visit() gets to its own
        // count, whose result isn't used here.
        before = Gems();
        player.Tap(Scenes::Named("ButtonYes"));
        // Short enough to catch the gem in the air, which the next check confirms. The restart
        // then comes before it can land.
        player.Wait(0.2f);
        EXPECT_TRUE(Scenes::Named("flying gem"));
        player.Restart();
        WaitForPasture();
    });
    EXPECT_EQ(Gems(), before + 1);
}

// Whoever taps, types, or leaves the window meanwhile finds everything below as it was.
TEST_F(DailyRewardTest, NothingGoesThroughARunningFilm)
{
    Settings::Override("host.videos", "simulate");
    const auto runs = [] { return Scenes::Named("Advert(Clone)") != nullptr; };
    EXPECT_EQ(Visit(1, [&] {
        // The place is remembered while the popup is in front, so that the tap during the film
        // hits the spot where the button lies underneath.
        const Vector2 tick = player.PlaceOf(Scenes::Named("ButtonYes"));
        player.Tap(Scenes::Named("ButtonVideo"));
        ASSERT_TRUE(player.WaitUntil(runs, 15));
        player.Tap(tick);
        player.Type(KeyCode::kF1);
        ScriptedInput::SetShown(false);
        ScriptedInput::SetShown(true);
        player.Wait(0.5f);
        EXPECT_TRUE(runs());
        // The game stands still while the film runs. The check at the end makes sure that time
        // goes on afterwards.
        EXPECT_EQ(Time::Scale(), 0);
        EXPECT_TRUE(PopupQueue::PopupCurrentlyActive<PopupDailyReward>());
        ASSERT_TRUE(player.WaitUntil([&] { return !runs(); }, 5));
        player.Wait(2);
        player.Tap(Scenes::Named("ButtonYes"));
    }), 2);
    EXPECT_EQ(Time::Scale(), 1);
}

TEST_F(DailyRewardTest, WhoLeavesAFilmMayTakeThePlainRewardOrWatchAgain)
{
    Settings::Override("host.videos", "simulate");
    // Far longer than the waits below, so a film that is gone has been left and hasn't simply
    // ended.
    Settings::Override("host.videos.length", "100");
    const auto runs = [] { return Scenes::Named("Advert(Clone)") != nullptr; };
    const std::function<void()> leave[] = {
        [&] { player.Back(); },
        [&] { player.Tap(Vector2(1280 - 65, 720 - 65)); },
        [&] {
            const int pad = ScriptedInput::AttachPad("Xbox");
            ScriptedInput::SetPad(pad, PadControl::kAction2, 1);
            player.Frames(2);
            // Let go again, so that the button doesn't count as held in what follows.
            ScriptedInput::SetPad(pad, PadControl::kAction2, 0);
        },
    };
    EXPECT_EQ(Visit(1, [&] {
        // All three ways out are tried on the same offer. The popup must survive each of them with
        // its film button, and three broken-off films must add nothing to the plain 1.
        for (const auto& out : leave)
        {
            player.Tap(Scenes::Named("ButtonVideo"));
            ASSERT_TRUE(player.WaitUntil(runs, 15));
            player.Wait(1);
            out();
            player.Wait(1);
            EXPECT_FALSE(runs());
            EXPECT_TRUE(PopupQueue::PopupCurrentlyActive<PopupDailyReward>());
        }
        player.Tap(Scenes::Named("ButtonYes"));
    }), 1);
    EXPECT_EQ(Time::Scale(), 1);
}

TEST(DailyReward, IsNotPromisedAgainOnTheSameDay)
{
    Player player;
    ASSERT_TRUE(player.StartPlaying());
    player.Wait(3);
    for (const double hours : { 9, 11 })                        // in the evening, and next morning
    {
        player.ReturnAfter(hours);
        ASSERT_TRUE(player.StartPlaying());
        player.Wait(3);
    }
    const auto messages = [] {
        std::set<std::string> all;
        // Each pause schedules a reminder anew. Forty of them give every wording a chance to turn
        // up, and the set keeps each one once.
        for (int i = 0; i < 40; ++i)
        {
            AppEvents::Pause(true);
            const FrameworkWrapper::Notification& reminder = FrameworkWrapper::notifications().at(0);
            EXPECT_EQ(reminder.due.date(), Date::Now().date());
            // Copied before the app resumes, since the reference points into the wrapper's own
            // list.
            all.insert(reminder.message);
            AppEvents::Pause(false);
        }
        return all;
    };
    // With the reward still waiting there are three wordings. Once it is taken, the same forty
    // pauses may yield just the one below.
    EXPECT_EQ(messages().size(), 3u);
    player.Wait(1);
    player.Tap(Scenes::Named("ButtonYes"));
    player.Wait(1);
    EXPECT_EQ(messages(), std::set<std::string>{ "The flock is lined up at the fence, asking for you." });
}
