// Several fingers, the mouse and a pad at once, cut short at any moment, most of all around the shop: nothing stays
// open, held or in the air. Other hands come with another SEED in the environment, more of them with GESTURES.

#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Platform/ScriptedInput.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/General/TimeScaleHandler.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ItemSelectionInputHandler.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Tests/Play/ShopInHand.h"

#include <algorithm>
#include <deque>
#include <random>

namespace
{
// Plays random gestures with fingers, mouse, back key and pad into a running game, then lets go
// and checks that it returns to a calm pasture. Play drives a round: DoSomething makes one gesture
// at a time, SomewhereGood picks its place, and FindsThePasture has to succeed before the checks
// that read the loaded game. The choices come from one seeded generator, so adding or reordering
// draws changes what a SEED plays. The game is carried on from round to round, while mLast holds
// the gestures for the failure messages.
class RestlessHands
{
public:
    // Members are built in the order of their declaration, so the player is there before the pad
    // is attached.
    RestlessHands() : mChoice(static_cast<unsigned>(TestSeed())), mPad(ScriptedInput::AttachPad("Pad"))
    {
        EXPECT_TRUE(mPlayer.StartPlaying());
        for (int i = 0; i < 4; ++i)
            GlobalGameObjects::SheepSpawner()->SpawnSheep({ static_cast<float>(i) * 2 - 4, 0, 3 }, true);
    }

    // Then everything is let go, and what was left open is closed as a player would.
    void Play(int gestures)
    {
        ShopInHand::FillPurse();
        mLast.clear();
        for (int i = 0; i < gestures; ++i)
        {
            DoSomething();
            // Between 0 and 5 frames pass, so two gestures may also follow each other with no
            // frame between them.
            mPlayer.Frames(UpTo(6));
        }
        for (int finger = 0; finger < kFingers; ++finger)
            ScriptedInput::LiftFinger(finger);
        ScriptedInput::ReleaseMouse();
        // A coin decides whether the pad is pulled out while its controls may still be held, or
        // stays and has them set to 0. After the exchange mPad is -1, and the loop over the sticks
        // does nothing.
        if (UpTo(2))
            ScriptedInput::DetachPad(std::exchange(mPad, -1));
        else
            for (int i = 0; mPad >= 0 && i < static_cast<int>(PadControl::kCount); ++i)
                ScriptedInput::SetPad(mPad, static_cast<PadControl>(i), 0);
        for (int i = 0; mPad >= 0 && i < static_cast<int>(PadStick::kCount); ++i)
            ScriptedInput::SetPad(mPad, static_cast<PadStick>(i), {});
        mPlayer.Wait(1);

        // This comes first because it waits for a load to end and closes dialogs and the shop; the
        // checks below read the managers of a loaded game.
        ASSERT_TRUE(FindsThePasture()) << Where() << Last();
        ASSERT_FALSE(GlobalGameObjects::InputMaster()->HasActiveInputs()) << Where() << Last();
        ASSERT_FALSE(Scenes::Named("_ItemDrag")) << Where() << Last();
        ASSERT_TRUE(mPlayer.WaitUntil([] { return std::ranges::all_of(GlobalGameObjects::FlockManager()->mSheeps, IsOnGround); }, 30)) << Last();
        ASSERT_TRUE(FindsThePasture()) << Where() << Last();            // a level may have come meanwhile
        mPlayer.Wait(1);
        // Something may have opened during the wait, and then the shop isn't tried in this round.
        if (IsCalm())
            TryTheShop();
        ASSERT_EQ(mPlayer.TakeProblems(), std::vector<std::string>()) << Last();
    }

private:
    using State = StateHandler::State;
    static constexpr int kFingers = 3;

    // Gives 0 to end - 1, so end must be at least 1; UpTo(2) is the toss of a coin.
    int UpTo(int end) { return std::uniform_int_distribution(0, end - 1)(mChoice); }
    static bool IsPlaying()
    {
        const SaveGameManager* game = GlobalGameObjects::SaveGameManager();
        return game && game->FinishedLoading();
    }
    // IsPlaying has to stay the first condition, because the others go through managers. An open
    // shop still counts as calm; who needs it closed must ask for shopVisible too.
    static bool IsCalm()
    {
        return IsPlaying() && GlobalGameObjects::StateHandler()->GetState() == State::Game && !PopupQueue::GetCurrentPopup()
            && !GlobalGameObjects::InputMaster()->IsTouchInputBlocked() && !GlobalGameObjects::InputMaster()->HasExclusiveHandler()     // nothing to place
            && !GlobalGameObjects::ShopHud()->IsShopMovedOutOfScreen();
    }
    // A missing or inactive sheep counts as landed, so it can't hold up the wait. Height is taken
    // from the ground below the sheep: 2.9 above it passes, 3 doesn't.
    static bool IsOnGround(const FlockSheep* sheep)
    {
        return !sheep || !sheep->object()->activeInTree() || sheep->transform()->position().y - sheep->Get<SheepMover>()->groundHeight() < 3;
    }

    // The chest opens the shop, and the back key closes it.
    void TryTheShop()
    {
        const ShopHud* shop = GlobalGameObjects::ShopHud();
        const SceneObject* strip = shop->GetCurrentItemSelectionInputHandler() ? shop->GetCurrentItemSelectionInputHandler()->object() : nullptr;
        if (strip)
            ASSERT_LT(mPlayer.PlaceOf(strip).x, 0) << "the panel of a closed shop is seen" << Last();
        mPlayer.Tap(shop->GetChest()->FindNamed("front"));
        mPlayer.Wait(1);
        if (PopupQueue::GetCurrentPopup())
            return;                                                     // it came in that moment
        ASSERT_TRUE(shop->shopVisible) << Last();
        for (int i = 0; i < 3 && shop->shopVisible; ++i)                // from the hats it first leads back to the sheep's things
        {
            mPlayer.Back();
            mPlayer.Wait(1);
            ASSERT_FALSE(PopupQueue::GetCurrentPopup()) << Where() << Last();
        }
        ASSERT_FALSE(shop->shopVisible) << Where() << Last();
    }

    // Failure messages may be written during a load, so this returns before it touches the other
    // managers.
    std::string Where() const
    {
        if (!IsPlaying())
            return "loading";
        std::string where = "state " + std::to_string(static_cast<int>(GlobalGameObjects::StateHandler()->GetState()));
        if (PopupQueue::GetCurrentPopup())
            where += PopupQueue::currentlyOpenPopupParameters() ? ", " + PopupQueue::currentlyOpenPopupParameters()->PopupType->Name() : ", a dialog that closes";
        for (const Ref<InputHandler>& handler : GlobalGameObjects::InputMaster()->CurrentlyActiveInputHandlers())
            where += handler && handler->HasUserInput() ? ", held: " + handler->object()->name() : "";
        where += GlobalGameObjects::InputMaster()->IsTouchInputBlocked() ? ", no touches" : "";
        where += GlobalGameObjects::ShopHud()->shopVisible ? ", shop open" : "";
        where += GlobalGameObjects::ShopHud()->IsShopMovedOutOfScreen() ? ", shop away" : "";
        return where + (TimeScaleHandler::IsPaused() ? ", paused" : "");
    }
    std::string Last() const
    {
        std::string text = "\nafter:";
        for (const std::string& one : mLast)
            text += "\n  " + one;
        return text;
    }
    // Tries up to 40 times with a wait of 2 after each failed try, 80 in all. In the menu it taps
    // the play button, elsewhere it goes back, and during a load it just waits.
    bool FindsThePasture()
    {
        for (int i = 0; i < 40; ++i)
        {
            if (IsCalm() && !GlobalGameObjects::ShopHud()->shopVisible)
                return true;
            const SceneObject* play = Scenes::Named("PlayButton");
            if (IsPlaying() && !PopupQueue::GetCurrentPopup() && GlobalGameObjects::StateHandler()->GetState() == State::Menu && play)
                mPlayer.Tap(play);
            else if (IsPlaying())
                mPlayer.Back();
            mPlayer.Wait(2);
        }
        return false;
    }

    // Half of the time something that can be touched, and often the shop.
    Vector2 SomewhereGood()
    {
        const Vector2 anywhere(static_cast<float>(UpTo(Screen::Width())), static_cast<float>(UpTo(Screen::Height())));
        // 0 to 2 mean anywhere, 3 and 4 the chest, 5 and 6 the left quarter of an open shop, 7 to
        // 9 an active handler. A choice that doesn't fit falls through: without a visible chest 3
        // becomes the shop, and with the shop closed a handler.
        const int choice = UpTo(10);
        if (!IsPlaying() || choice < 3)
            return anywhere;
        const SceneObject* chest = GlobalGameObjects::ShopHud()->GetChest();
        if (choice < 5 && chest && chest->activeInTree())
            return Note("chest", mPlayer.PlaceOf(chest->FindNamed("front")));
        if (choice < 7 && GlobalGameObjects::ShopHud()->shopVisible)
            return { static_cast<float>(UpTo(Screen::Width() / 4)), anywhere.y };
        const auto& handlers = GlobalGameObjects::InputMaster()->CurrentlyActiveInputHandlers();
        const InputHandler* handler = handlers.empty() ? nullptr : handlers[static_cast<size_t>(UpTo(static_cast<int>(handlers.size())))].get();
        return handler && handler->object()->activeInTree() ? Note(handler->object()->name(), mPlayer.PlaceOf(handler->object())) : anywhere;
    }
    // Keeps the name for the log line and passes the place through. DoSomething clears the name
    // first, so a gesture without a target doesn't inherit the last one.
    Vector2 Note(const std::string& name, Vector2 place)
    {
        mTarget = " " + name;
        return place;
    }

    void DoSomething()
    {
        mTarget.clear();
        const int finger = UpTo(kFingers);
        const std::string number = " " + std::to_string(finger);
        // The bounds below are weights out of 42: 10 for a press, 8 for a move, 5 for a lift and
        // so on. From 33 on it's the pad's turn, and while there is none, these 9 numbers attach
        // one.
        const int gesture = UpTo(42);
        std::string done;
        // This condition has to match the branches that use a place: up to 17 for fingers, 25 to
        // 28 for the mouse. The other gestures are logged with 0,0.
        Vector2 place = gesture < 18 || (gesture > 24 && gesture < 29) ? SomewhereGood() : Vector2();
        if (gesture < 10)
            ScriptedInput::PressFinger(finger, place), done = "press" + number;
        else if (gesture < 18)
            ScriptedInput::MoveFinger(finger, place), done = "move" + number;
        else if (gesture < 23)
            ScriptedInput::LiftFinger(finger), done = "lift" + number;
        else if (gesture < 24)
            ScriptedInput::LoseFinger(finger), done = "lose" + number;
        else if (gesture < 25)
            ScriptedInput::CancelFinger(finger), done = "cancel" + number;
        else if (gesture < 28)
            ScriptedInput::MoveMouse(place), done = "mouse";
        else if (gesture < 29)
            ScriptedInput::MoveMouse(place), ScriptedInput::PressMouse(), done = "click";
        else if (gesture < 31)
            ScriptedInput::ReleaseMouse(), done = "release";
        else if (gesture < 32)
            ScriptedInput::TurnWheel(static_cast<float>(UpTo(3) - 1)), done = "wheel";
        else if (gesture < 33)
            mPlayer.Back(), done = "back";
        else if (mPad < 0)
            mPad = ScriptedInput::AttachPad("Pad"), done = "pad comes";
        else if (gesture < 38)
        {
            // Control 0 gets half of the draws for itself and its share of the other half.
            const int control = UpTo(2) ? 0 : UpTo(static_cast<int>(PadControl::kCount));
            const int value = UpTo(2);
            ScriptedInput::SetPad(mPad, static_cast<PadControl>(control), static_cast<float>(value));
            done = "pad " + std::to_string(control) + (value ? " down" : " up");
        }
        else if (gesture < 41)
        {
            const int stick = UpTo(static_cast<int>(PadStick::kCount));
            ScriptedInput::SetPad(mPad, static_cast<PadStick>(stick), { static_cast<float>(UpTo(3) - 1), static_cast<float>(UpTo(3) - 1) });
            done = "stick " + std::to_string(stick);
        }
        else
            ScriptedInput::DetachPad(std::exchange(mPad, -1)), done = "pad goes";
        mLast.push_back(done + mTarget + " " + std::to_string(static_cast<int>(place.x)) + "," + std::to_string(static_cast<int>(place.y)));
        // A round of 50 gestures fits in whole; of a longer one the oldest lines are dropped.
        if (mLast.size() > 60)
            mLast.pop_front();
    }

    std::mt19937 mChoice;
    Player mPlayer;
    // This is -1 while no pad is attached.
    int mPad;
    std::string mTarget;
    std::deque<std::string> mLast;
};
}

TEST(RestlessHands, LeaveNothingOpen)
{
    const char* wanted = std::getenv("GESTURES");
    RestlessHands hands;
    // Gestures are counted in rounds of 50, so 120 wanted means three rounds and 150 gestures. A
    // text that doesn't begin with a number reads as 0 and plays none.
    for (int done = 0, all = wanted ? std::atoi(wanted) : 1000; done < all && !testing::Test::HasFatalFailure(); done += 50)
        hands.Play(50);
}
