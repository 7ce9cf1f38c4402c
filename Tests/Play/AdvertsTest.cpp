// Adverts of the older services, each switched on by one setting.
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/InterstitialManagerPM2.h"
#include "Scripts/General/TimeScaleHandler.h"
#include "Scripts/MessageSystem/MessageTypes/VideoInterstitialMessage.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Tests/Play/Player.h"

#include <gtest/gtest.h>

// Starts the game with the older advert settings switched on and videos simulated, then watches
// from outside what appears in the scene and what becomes of the time scale. Each test has a
// player of its own and waits for the banner or the film to show before it checks the counters or
// the pause. At the end the list of problems taken from the player must be empty.
TEST(Adverts, TheBannerTakesItsRoomAtTheTop)
{
    Player player({ .settings = { { "services.banner", "true" }, { "host.videos", "simulate" } } });
    ASSERT_TRUE(player.StartPlaying());
    player.Wait(2);
    EXPECT_TRUE(Config::HasAds());
    const float height = Config::GetAdHeight(true);
    EXPECT_FLOAT_EQ(height, 60);
    const auto isSeen = [] {
        const SceneObject* banner = Scenes::Named("Banner(Clone)");
        return banner && banner->activeInTree();
    };
    // Gives the upper edge of the counters in screen pixels: the gem counter's place, raised by
    // half its height, as the interface camera sees it. The wait lets them settle first, and y
    // grows upwards.
    const auto topOfCounters = [&] {
        ResourceDisplay& counters = *GlobalGameObjects::ResourceDisplay();
        counters.ShowAllResources(true);
        player.Wait(2);
        const Vector3 middle = counters.GetResourceDisplayPosition(Resource::Gem) + Vector3(0, counters.GetResourceDisplayHeight() / 2, 0);
        return GlobalGameObjects::UICamera()->WorldToScreen(middle).y;
    };
    EXPECT_TRUE(isSeen());
    const float below = topOfCounters();
    // On a screen 720 high, a banner of 60 leaves them 660 at most.
    EXPECT_LE(below, static_cast<float>(Screen::Height()) - height);
    Config::ToggleAds();
    player.Wait(2);
    EXPECT_FALSE(isSeen());
    // They must rise by more than half the banner's height, so by more than 30 of the 60.
    EXPECT_GT(topOfCounters(), below + 0.5f * height);
    Config::ToggleAds();
    player.Wait(1);
    EXPECT_TRUE(isSeen());
    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
}

TEST(Adverts, FilmsComeFromTheOlderServiceToo)
{
    Player player({ .settings = { { "services.interstitials", "true" }, { "host.videos", "simulate" } } });
    ASSERT_TRUE(player.StartPlaying());
    player.Wait(1);
    InterstitialManagerPM2& films = *GlobalGameObjects::InterstitialManager();
    const auto runs = [] { return Scenes::Named("Advert(Clone)") != nullptr; };
    films.ShowXpBoostInterstitial();                            // as soon as it has loaded
    ASSERT_TRUE(player.WaitUntil(runs, 5));
    player.Frames(2);
    EXPECT_EQ(Time::Scale(), 0);
    // A failure reported for one advert must not end the pause while the film of another is still
    // running.
    films.OnFailed("Interstitial_Android");                     // another one can't be had
    EXPECT_TRUE(TimeScaleHandler::IsPaused());
    ASSERT_TRUE(player.WaitUntil([&] { return !runs(); }, 5));
    player.Frames(2);
    EXPECT_EQ(Time::Scale(), 1);
    // No film is left that could end a pause begun by this late report, so time has to go on.
    films.OnShowStarted("XP_Boost_Android");                    // said too late
    player.Frames(2);
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
}

// One that nobody asked for: a bar tells of it, and one of several networks has it.
TEST(Adverts, AFilmBeginsByItselfNowAndThen)
{
    Player player({ .settings = { { "services.interstitials", "true" }, { "services.banner", "true" }, { "host.videos", "simulate" } } });
    ASSERT_TRUE(player.StartPlaying());
    // Nothing may come in the first 250 seconds. The next wait allows 400 more, so the first
    // message has to come between 250 and 650.
    EXPECT_FALSE(player.WaitUntil([] { return Scenes::First<VideoInterstitialMessage>(); }, 250));
    ASSERT_TRUE(player.WaitUntil([] { return Scenes::First<VideoInterstitialMessage>(); }, 400));
    ASSERT_TRUE(player.WaitUntil([] { return Scenes::Named("Advert(Clone)"); }, 20));
    ASSERT_TRUE(player.WaitUntil([] { return !Scenes::Named("Advert(Clone)"); }, 5));
    player.Frames(2);
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
}
