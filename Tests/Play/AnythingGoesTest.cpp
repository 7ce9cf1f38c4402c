// Somebody who touches everything at random: nothing may break, and nothing may be logged as a problem. Another
// player comes with another SEED in the environment.

#include "Engine/Core/Scenes.h"
#include "Engine/Platform/ScriptedInput.h"
#include "Host/LocalFriends.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Tests/Play/Player.h"
#include "Tests/TestSeed.h"

#include <gtest/gtest.h>

#include <random>

namespace
{
// Draws one action after another from a seeded generator and carries it out through a Player, by
// finger, key, pad, or a call to the game's own managers. Problems are taken after each action, so
// a failure tells after which step it came. Afterwards the tests for players and for all services
// let it find its way back to the pasture, which shows that the game can still be played. Actions
// that need a loaded game do nothing until there is one.
class Child
{
public:
    explicit Child(const Player::Start& start) : mChoice(static_cast<unsigned>(TestSeed())), mPlayer(start), mPad(ScriptedInput::AttachPad("Pad")) {}

    void DoManyThings()
    {
        for (int i = 0; i < 200; ++i)
        {
            DoSomething();
            // ASSERT leaves only this method, so a test that looks for the pasture afterwards
            // still does so.
            ASSERT_EQ(mPlayer.TakeProblems(), std::vector<std::string>()) << "after " << i;
        }
    }
    // Whatever it left open or half done.
    bool FindsThePasture()
    {
        using State = StateHandler::State;
        // At most 20 rounds of five seconds, with one step in each. The popup is asked about
        // before the state, as a pasture with a popup in front of it doesn't count as found. While
        // the game loads or blocks touches, a round only waits.
        for (int i = 0; i < 20; ++i)
        {
            mPlayer.Wait(5);
            const bool isReady = IsPlaying() && !GlobalGameObjects::InputMaster()->IsTouchInputBlocked();
            const SceneObject* play = Scenes::Named("PlayButton");
            if (isReady && PopupQueue::GetCurrentPopup())
                mPlayer.Back();
            else if (isReady && GlobalGameObjects::StateHandler()->GetState() == State::Game)
                return true;
            else if (isReady && play)
                mPlayer.Tap(play);
        }
        return false;
    }

private:
    void DoSomething()
    {
        // The number is how often an action is liked in 83 draws: a touch 20 times, a restart
        // once.
        static constexpr std::pair<int, void (Child::*)()> kLikings[] = {
            { 20, &Child::TouchTheScreen }, { 20, &Child::TakeASheep }, { 10, &Child::PressAKey }, { 20, &Child::UseThePad }, { 10, &Child::Watch },
            { 1, &Child::Move },            { 1, &Child::Reload },      { 1, &Child::Restart },
        };
        // Has to be the sum of all likings. With less, the last actions would come too seldom or
        // not at all; with more, some draws would do nothing. A draw of 45 goes to 25, to 5, to -5
        // and so presses a key.
        int choice = UpTo(83);
        for (const auto& [liking, action] : kLikings)
            if ((choice -= liking) < 0)
                return (this->*action)();
    }
    // The end itself is never drawn: UpTo(4) gives 0 to 3. It has to be 1 or more, or the
    // distribution has no valid range.
    int UpTo(int end) { return std::uniform_int_distribution(0, end - 1)(mChoice); }
    Vector2 Somewhere() { return Vector2(static_cast<float>(UpTo(1280)), static_cast<float>(UpTo(720))); }
    static bool IsPlaying()
    {
        const SaveGameManager* game = GlobalGameObjects::SaveGameManager();
        return game && game->FinishedLoading();
    }

    void TouchTheScreen()
    {
        switch (UpTo(4))
        {
        case 0: return mPlayer.Tap(Somewhere());
        case 1: return mPlayer.Drag(Somewhere(), Somewhere(), 0.2f);
        case 2: return mPlayer.Throw(Somewhere(), Somewhere());
        default: return mPlayer.Press(Somewhere(), 0.7f);
        }
    }
    // From the menu it first goes to them.
    void TakeASheep()
    {
        if (IsPlaying() && GlobalGameObjects::StateHandler()->GetState() == StateHandler::State::Menu)
        {
            if (const SceneObject* play = Scenes::Named("PlayButton"))
                mPlayer.Tap(play);
            return mPlayer.Wait(3);
        }
        const FlockManager* flock = IsPlaying() ? GlobalGameObjects::FlockManager() : nullptr;
        // An empty flock has to stop here, as UpTo(0) below would have nothing to draw from.
        if (!flock || flock->mSheeps.empty())
            return;
        const Vector2 place = mPlayer.PlaceOf(flock->mSheeps[static_cast<size_t>(UpTo(static_cast<int>(flock->mSheeps.size())))]->object());
        // One throw for each drag, on average.
        UpTo(2) ? mPlayer.Throw(place, Somewhere()) : mPlayer.Drag(place, Somewhere());
    }
    // Gives codes from 1 to KEY_COUNT - 1, so code 0 is never typed.
    void PressAKey() { mPlayer.Type(static_cast<KeyCode>(1 + UpTo(KEY_COUNT - 1))); }
    void UseThePad()
    {
        const auto button = static_cast<PadControl>(UpTo(static_cast<int>(PadControl::kCount)));
        const auto stick = static_cast<PadStick>(UpTo(static_cast<int>(PadStick::kCount)));
        ScriptedInput::SetPad(mPad, button, 1);
        // Each axis gets -1, 0 or 1, so in one case of nine the stick stays at rest.
        ScriptedInput::SetPad(mPad, stick, { static_cast<float>(UpTo(3) - 1), static_cast<float>(UpTo(3) - 1) });
        mPlayer.Frames(10);
        // Button and stick are let go before the next action, and the two frames let the game
        // notice it.
        ScriptedInput::SetPad(mPad, button, 0);
        ScriptedInput::SetPad(mPad, stick, {});
        mPlayer.Frames(2);
    }
    void Watch() { mPlayer.Wait(static_cast<float>(UpTo(4))); }
    void Move()
    {
        if (IsPlaying())
            GlobalGameObjects::EnvironmentsManager()->SetEnvironment(static_cast<Environments>(UpTo(4)));
    }
    void Reload()
    {
        if (IsPlaying())
            GlobalGameObjects::SaveGameManager()->ReloadGame();
    }
    void Restart()
    {
        mPlayer.Restart();
        // The pad is attached again after the restart, and later calls of SetPad use the number
        // that this gives.
        mPad = ScriptedInput::AttachPad("Pad");
    }

    // Members are built in the order they stand here, so the pad is attached when the player
    // already exists.
    std::mt19937 mChoice;
    Player mPlayer;
    int mPad;
};
}

TEST(AnythingGoes, ForPlayers)
{
    Child child({});
    child.DoManyThings();
    EXPECT_TRUE(child.FindsThePasture());
}

TEST(AnythingGoes, WithTheToolsOfDevelopers) { Child({ .development = true }).DoManyThings(); }

TEST(AnythingGoes, WithAllServices)
{
    Player::Start start = { .settings = { { "host.signIn", "auto" }, { "host.videos", "simulate" }, { "host.dialog", "1" } } };
    for (const char* service : { "dialogs", "gifts", "quests", "offers", "analytics", "moregames", "banner", "interstitials", "runtime" })
        start.settings[std::string("services.") + service] = "true";
    // Replaces the "true" that the loop has just set, so it must come after it. A seed of 4 leaves
    // 1 and takes "panels".
    start.settings["services.gifts"] = std::array{ "true", "panels", "dialogs" }[TestSeed() % 3];
    Child child(start);
    for (const char* friendName : { "Ann", "Ben", "Cy" })
        LocalFriends::Enter(friendName);
    LocalFriends::Enter("local-player");
    // The second argument is true for the odd amounts 1 and 9, and false for 4 and 200.
    for (const uint8_t amount : { 1, 4, 9, 200 })
        LocalFriends::Send("Ann", amount % 2, { 0, 1, 2, amount, 4, amount });
    child.DoManyThings();
    EXPECT_TRUE(child.FindsThePasture());
}
