// The main menu: the first thing a player sees, and the way to the pasture and back.
#include "AnalyticsManager/AnalyticsManager.h"
#include "Engine/Files/Files.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Menu/MainMenuBackground/MainMenuCloud.h"
#include "Scripts/Menu/MainMenuBackground/MainMenuSheep.h"
#include "Scripts/Menu/MainMenuController.h"
#include "Scripts/Menu/PauseButtonController.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Tests/Play/Player.h"
#include "Tests/Services/TestModule.h"

#include <gtest/gtest.h>

#include <algorithm>

using State = StateHandler::State;

namespace
{
// GoogleTest builds a new fixture for each test, so each starts with a Player of its own. The menu
// is awaited before the body runs. The destructor's check runs while the player member still
// exists, and a problem left untaken there fails the test.
class MainMenuTest : public testing::Test
{
protected:
    // EXPECT, since ASSERT can't return from a constructor. If the menu doesn't come, the failure
    // is noted and the body still runs.
    MainMenuTest() { EXPECT_TRUE(player.WaitForMenu()); }
    ~MainMenuTest() override { EXPECT_EQ(player.TakeProblems(), std::vector<std::string>()); }

    static State Now() { return GlobalGameObjects::StateHandler()->GetState(); }
    static MainMenuController& Menu() { return *GlobalGameObjects::MainMenuController(); }
    static Vector3 View() { return Camera::Game()->transform()->position(); }
    // Judged by the one point that PlaceOf gives, on a picture of 1280 by 720. A thing that is
    // half outside counts as long as this point is inside, and an inactive one doesn't count
    // wherever it is.
    static bool IsOnScreen(const Player& player, const SceneObject* thing)
    {
        const Vector2 place = player.PlaceOf(thing);
        return thing->activeInTree() && place.x > 0 && place.x < 1280 && place.y > 0 && place.y < 720;
    }
    // A name that isn't found counts as not on screen. So an expected false also holds for an
    // object that doesn't exist at all, or whose name is misspelt.
    bool IsOnScreen(const char* name) const
    {
        const SceneObject* thing = Scenes::Named(name);
        return thing && IsOnScreen(player, thing);
    }
    // Copies the positions, so that an earlier result can be compared with a later one. The
    // comparison goes by index and therefore needs the same order from both calls.
    template <class T> static std::vector<Vector3> PlacesOf()
    {
        std::vector<Vector3> places;
        for (const T* thing : Scenes::All<T>())
            places.push_back(thing->transform()->position());
        return places;
    }
    void Tap(const char* name) { player.Tap(Scenes::Named(name)); }
    bool WaitForState(State state) { return player.WaitUntil([=] { return Now() == state; }, 10); }
    // Waits up to 5 for a dialog to be there, or to be gone. What it returns is settled before the
    // last wait, so a change during that wait isn't noticed.
    bool WaitForDialog(bool open)
    {
        const bool isThere = player.WaitUntil([=] { return (PopupQueue::GetCurrentPopup() != nullptr) == open; }, 5);
        player.Wait(1);                                         // until it, or the menu behind it, has settled
        return isThere;
    }

    Player player;
};
}

TEST_F(MainMenuTest, SheepAndCloudsMoveWhileThePastureStandsStill)
{
    for (const char* thing : { "Logo", "PlayButton", "SettingsButton" })
        EXPECT_TRUE(IsOnScreen(thing)) << thing;
    EXPECT_FALSE(Scenes::Named("EnvironmentsButton")) << "there is only one";
    // At scale 0 the pasture's time stands still. The movement checked below has to happen all the
    // same.
    EXPECT_EQ(Time::Scale(), 0);
    for (const MainMenuSheep* sheep : Scenes::All<MainMenuSheep>())
        EXPECT_TRUE(IsOnScreen(player, sheep->object()));

    const auto sheep = PlacesOf<MainMenuSheep>();
    const auto clouds = PlacesOf<MainMenuCloud>();
    // Without these lower bounds the loops below would have nothing to check and pass.
    ASSERT_GE(sheep.size(), 2u);
    ASSERT_GE(clouds.size(), 5u);
    player.Wait(12);
    // The distance is taken without its sign, so a cloud may drift either way. It must be more
    // than 1 from where it was before the wait.
    for (size_t i = 0; i < clouds.size(); ++i)
        EXPECT_GT(std::abs(PlacesOf<MainMenuCloud>()[i].x - clouds[i].x), 1);
    for (size_t i = 0; i < sheep.size(); ++i)                   // ten seconds' rest at most, but a walk may be a step long
        EXPECT_TRUE(player.WaitUntil([&] { return Distance(PlacesOf<MainMenuSheep>()[i], sheep[i]) > 0.3f; }));
}

TEST_F(MainMenuTest, PlayLeadsToTheFlockAndTheHouseBack)
{
    // Exact here, where the camera hasn't moved yet. After the flights only a distance below 0.01
    // is asked for.
    EXPECT_EQ(View(), Vector3(-41, 13, -31));
    std::vector<bool> arrivals;
    // Notes one flag for each flight that ends: false on the way to the pasture, true on the way
    // into the menu. There and back gives { false, true }. The second start further down comes
    // after that comparison and so doesn't disturb it.
    Menu().onCamerashotEnded.Add([&](bool intoMenu) { arrivals.push_back(intoMenu); });
    Tap("PlayButton");
    // No waiting in between: the state has to have changed by the time the tap returns.
    EXPECT_EQ(Now(), State::Transition);
    player.Back();                                              // too late: nobody asks whether to leave
    ASSERT_TRUE(WaitForState(State::Game));
    player.Wait(1);
    EXPECT_LT(Distance(View(), { 0, 5.25f, -12.5f }), 0.01f);
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_FALSE(PopupQueue::GetCurrentPopup());
    // ASSERT, because the next check reads mSheeps[0] and there has to be one.
    ASSERT_EQ(GlobalGameObjects::FlockManager()->GetSheepCount(), 1);
    EXPECT_TRUE(player.WaitUntil([&] { return IsOnScreen(player, GlobalGameObjects::FlockManager()->mSheeps[0]->object()); })) << "it walks about";
    EXPECT_FALSE(IsOnScreen("Logo"));

    // Prepares what is checked back in the menu: with a second environment unlocked the button for
    // them appears, and its badge shows the one that is new.
    GlobalGameObjects::PlayerStats()->SetLevel(4);
    GlobalGameObjects::EnvironmentsManager()->CheckUnlocks();   // one is news
    Tap("PauseButton");
    ASSERT_TRUE(WaitForDialog(true));
    EXPECT_EQ(Time::Scale(), 0);
    Tap("button_home");
    // Presses Back 25 times with 0.05 between, so for at least 1.25 of the way home. One press
    // that counted would leave a dialog, and the check after the arrival would find it.
    for (int i = 0; i < 25; ++i)
    {
        player.Back();                                          // on the way it means nothing
        player.Wait(0.05f);
    }
    ASSERT_TRUE(WaitForState(State::Menu));
    player.Wait(1);
    EXPECT_FALSE(PopupQueue::GetCurrentPopup());
    EXPECT_LT(Distance(View(), { -41, 13, -31 }), 0.01f);
    EXPECT_TRUE(IsOnScreen("Logo"));
    EXPECT_TRUE(IsOnScreen("EnvironmentsButton")) << "there is a choice now";
    EXPECT_EQ(Scenes::Named("BadgeText")->Get<TextBox>()->text(), "1");
    EXPECT_EQ(arrivals, (std::vector<bool>{ false, true }));

    // The second start shows that the way back has left the menu usable and that time runs again
    // afterwards.
    Tap("PlayButton");                    // and once more
    EXPECT_TRUE(WaitForState(State::Game));
    EXPECT_EQ(Time::Scale(), 1);
}

TEST_F(MainMenuTest, SettingsAndTheQuestionWhetherToLeaveOpenOverTheMenu)
{
    Tap("SettingsButton");
    ASSERT_TRUE(WaitForDialog(true));
    EXPECT_FALSE(IsOnScreen("PlayButton"));
    // Asks for the settings a second time while they are open. Nothing may be queued behind them,
    // or closing them once would bring up the next.
    Menu().OpenSettingsMenu(true, false);                       // there is only one
    EXPECT_FALSE(PopupQueue::GetNextPopupParameters());
    player.Back();
    ASSERT_TRUE(WaitForDialog(false));
    EXPECT_TRUE(IsOnScreen("PlayButton"));

    // Back has two meanings here: in the bare menu it opens the question, and with the question
    // open it answers no.
    player.Back();
    ASSERT_TRUE(WaitForDialog(true));
    player.Back();                                              // no
    ASSERT_TRUE(WaitForDialog(false));
    EXPECT_FALSE(Engine::HasAskedToQuit());
    // After two dialogs have come and gone, the play button must still work.
    Tap("PlayButton");
    EXPECT_TRUE(WaitForState(State::Game));
}

TEST_F(MainMenuTest, TheOtherButtonsOpenTheirPages)
{
    // Looks at the last log entry, so it has to be asked right after the tap. The quotes are part
    // of what is searched, so a longer name that merely contains the page's doesn't match.
    const auto opens = [&](const std::string& page) {
        return player.log().back().text.find("'" + page + "'") != std::string::npos;        // no web address in tests
    };
    struct { const char* button; const char* page; } cases[] = {
        { "FacebookButton", "facebook" }, { "YoutubeButton", "youtube" }, { "TwitterButton", "twitter" }, { "InstagramButton", "instagram" },
    };
    for (const auto& c : cases)
    {
        Tap(c.button);
        EXPECT_TRUE(opens(c.page)) << c.button;
    }
    // Hiding and showing at once sets the buttons moving again. The loop ended with 'instagram' as
    // the last page, so a tap on the other button that is ignored can't be mistaken for a page
    // opened earlier.
    Menu().HideButtons(true);
    Menu().HideButtons(false);
    Tap("FacebookButton");                                      // it is still sliding in
    EXPECT_FALSE(opens("facebook"));
}

TEST_F(MainMenuTest, YesLeavesTheGame)
{
    player.Back();
    ASSERT_TRUE(WaitForDialog(true));
    Tap("ButtonYes");
    EXPECT_TRUE(player.WaitUntil(Engine::HasAskedToQuit, 3));
}

// Hiding is expected to be counted. Two calls hide, the first call to show leaves one, and the
// second leaves none. The pair after that goes up to one and back to none, so the buttons must
// return.
TEST_F(MainMenuTest, ButtonsComeBackWithTheLastOfThoseWhoHidThem)
{
    MainMenuController& menu = Menu();
    menu.HideButtons(true);
    menu.HideButtons(true);
    player.Wait(1);
    EXPECT_FALSE(IsOnScreen("PlayButton"));
    menu.HideButtons(false);
    player.Wait(1);
    EXPECT_FALSE(IsOnScreen("PlayButton"));
    menu.HideButtons(false);
    menu.HideButtons(true);                                     // somebody else, at once
    menu.HideButtons(false);
    player.Frames(4);
    // Taps a fixed place in the middle of the picture's width, four frames after the buttons were
    // called back. The game must not start from it; a second later the same button does start it.
    player.Tap(Vector2(640, 285));                              // it is still growing
    EXPECT_EQ(Now(), State::Menu);
    player.Wait(1);
    Tap("PlayButton");
    EXPECT_EQ(Now(), State::Transition);
}

TEST_F(MainMenuTest, ThePauseButtonHidesAsLongAsAnybodyNeedsTheScreen)
{
    PauseButtonController& button = *GlobalGameObjects::PauseButtonController();
    // Waits before it looks, so that a change of size has time to finish. Each call therefore
    // takes half a second of play.
    const auto isShown = [&] {
        player.Wait(0.5f);
        return button.transform()->localScale().x > 0.1f;
    };
    EXPECT_FALSE(isShown()) << "the menu does";
    // A pair from somebody else must not undo the menu's own hold on the button, which was there
    // before.
    button.DisablePauseButton();
    button.EnablePauseButton();
    EXPECT_FALSE(isShown());
    Tap("PlayButton");
    ASSERT_TRUE(WaitForState(State::Game));
    EXPECT_TRUE(isShown());
    // The surplus call must not be saved up. If the count went to -1, the next call to disable
    // would only bring it to 0 and the button would stay visible.
    button.EnablePauseButton();                                 // one too many
    button.DisablePauseButton();
    EXPECT_FALSE(isShown());
}

TEST_F(MainMenuTest, TheFlockStandsWhereItStoodAfterTheNextStart)
{
    Tap("PlayButton");
    ASSERT_TRUE(WaitForState(State::Game));
    player.Wait(20);
    // Plain copies of name, place and hunger, so that the values from before can still be read
    // after the restart, whatever becomes of the sheep.
    struct Known
    {
        std::string name;
        Vector3 place;
        float hunger;
    };
    const auto flock = [] {
        std::vector<Known> known;
        for (const FlockSheep* sheep : GlobalGameObjects::FlockManager()->mSheeps)
            known.push_back({ sheep->Name(), sheep->transform()->position(), sheep->food.value() });
        return known;
    };
    const std::vector<Known> before = flock();
    player.Restart();
    ASSERT_TRUE(player.WaitForMenu());
    const std::vector<Known> after = flock();
    // ASSERT, because the loop reads the new list with indices of the old one. The sheep are
    // compared in order, so that has to be kept as well.
    ASSERT_EQ(after.size(), before.size());
    for (size_t i = 0; i < before.size(); ++i)
    {
        EXPECT_EQ(after[i].name, before[i].name);
        EXPECT_LT(Distance(after[i].place, before[i].place), 0.1f);
        EXPECT_NEAR(after[i].hunger, before[i].hunger, 0.1f);
    }
}

TEST_F(MainMenuTest, StandsAloneAlsoWhenThereIsAGame)
{
    // Starts a game first, so that the restart below finds one to go on with. The menu must
    // nevertheless come up without the game's counters.
    Tap("PlayButton");
    ASSERT_TRUE(WaitForState(State::Game));
    player.Wait(5);
    player.Restart();
    // Missing counters count as not shown, which allows asking while the scene is still loading.
    const auto isCounted = [&] {
        const ResourceDisplay* counters = GlobalGameObjects::ResourceDisplay();
        return counters && std::ranges::any_of(counters->GetResourceDisplays(), [&](const SceneObject* counter) { return IsOnScreen(player, counter); });
    };
    // Passes only if the whole 20 go by without a counter being seen. One glimpse would end the
    // wait with true and fail.
    EXPECT_FALSE(player.WaitUntil([&] { return isCounted(); }, 20));
    EXPECT_EQ(Now(), State::Menu);
    Tap("PlayButton");
    EXPECT_TRUE(player.WaitUntil(isCounted, 5));
}

// A module that counts how the game is played makes the first start ask for leave.
namespace
{
class Counter : public kzinternal::BackendDummy<kzinternal::AnalyticsConnector>
{
public:
    Counter(const std::string& name, const std::string&, const std::string&) : BackendDummy(name) {}
};
}

// Uses no fixture, since that would wait for the menu before the module could be configured. For
// the same reason it has to take the problems itself at the end.
TEST(MainMenu, WaitsForTheAnswerOfTheFirstStart)
{
    Player player;
    ConfigureModule<Counter, kzutil::AnalyticsManager>("GoogleAnalytics");
    // The dialog must already accept input when the tap comes. Otherwise the tap would be lost in
    // any case and prove nothing about the loading screen.
    ASSERT_TRUE(player.WaitUntil([] { return PopupQueue::GetCurrentPopup() && PopupQueue::GetCurrentPopup()->CanProcessInputs(); }));
    player.Tap({ 100, 30 });                                    // on the loading screen, which still hides the question
    ASSERT_TRUE(player.WaitForMenu());
    // The play button may not exist until the question is answered.
    EXPECT_FALSE(Scenes::Named("PlayButton"));
    ASSERT_TRUE(PopupQueue::GetCurrentPopup());
    player.Tap(Scenes::Named("ButtonYes"));
    player.Wait(2);
    EXPECT_TRUE(Config::IsAnalyticsAnswered());
    player.Tap(Scenes::Named("PlayButton"));
    EXPECT_TRUE(player.WaitUntil([] { return GlobalGameObjects::StateHandler()->GetState() == State::Game; }, 10));
    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
}

// Who closes the game without an answer is asked again, and nothing is written down meanwhile.
TEST(MainMenu, ReportsWaitForAYes)
{
    Player player;
    ASSERT_TRUE(player.StartPlaying());                         // the service came later
    player.Wait(1);
    const auto isWritten = [&] { return Files::Exists(player.dataFolder() + "/analytics.log"); };
    // Written while the game runs, and meant for the restarts below: from then on the question is
    // expected.
    Files::WriteText(player.dataFolder() + "/settings.json", "{ \"services.analytics\": true }");
    // Checks that the button exists, not that it can be seen, and fails by itself if the menu
    // doesn't come.
    const auto isAsked = [&] {
        EXPECT_TRUE(player.WaitForMenu());
        player.Wait(1);
        return Scenes::Named("ButtonYes") != nullptr;
    };
    // Three starts without an answer: each has to ask again, and none may leave a log.
    for (int start = 0; start < 3; ++start)
    {
        player.Restart();
        EXPECT_TRUE(isAsked()) << start;
        EXPECT_FALSE(isWritten()) << start;
    }
    player.Tap(Scenes::Named("ButtonYes"));
    player.Wait(1);
    player.Tap(Scenes::Named("PlayButton"));
    player.Wait(5);
    EXPECT_TRUE(isWritten());

    // What is seen before the answer is loaded, is held back no longer than that.
    const auto loadings = [&] {
        std::string text;
        Files::ReadText(player.dataFolder() + "/analytics.log", text);
        // Counts how often the word occurs: a text with two of them falls into three pieces, and
        // one less gives 2.
        return Text::Split(text, "LOADING_SCENE").size() - 1;
    };
    EXPECT_EQ(loadings(), 1u);
    // Neither answer may be asked for again. After yes the restart adds a loading, from 1 to 2;
    // after no the next restart adds none, so the count is 2 both times.
    for (const bool answer : { true, false })
    {
        Config::SetAllowGoogleAnalytics(answer);
        player.Restart();
        EXPECT_FALSE(isAsked());
        EXPECT_EQ(loadings(), 2u) << answer;
    }
}
