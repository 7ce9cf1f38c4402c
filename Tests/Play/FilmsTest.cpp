// Films: what the player gets for one, and how he is spared one.
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/Preferences.h"
#include "Scripts/Interact/InputHandlers/InputModules/Balloons/RewardedVideoBalloon.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/MessageSystem/MessageTypes/VideoInterstitialMessage.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/Play/CalmSky.h"

namespace
{
// The steps of a film as the player takes them: AskForFilm leads from the balloon to the open
// dialog, WatchFilm from there back to the running game. They have to be called in this order.
class FilmsTest : public CalmSkyTest
{
protected:
    // Set before the test begins, so that films are played by the simulation from the start.
    FilmsTest() { Settings::Override("host.videos", "simulate"); }

    static int Gems() { return GlobalGameObjects::ResourceManager()->ResourceAmounts().at(Resource::Gem); }
    static RewardedVideoBalloon* Balloon() { return Scenes::First<RewardedVideoBalloon>(); }
    template <class Parameters> bool WaitForDialog()
    {
        // An open dialog isn't enough: until it accepts inputs, a tap on its buttons would be
        // lost.
        return player.WaitUntil([] {
            const Popup* popup = PopupQueue::GetCurrentPopup();
            return PopupQueue::IsOpenWith<Parameters>() && popup && popup->CanProcessInputs();
        }, 5);
    }
    void AskForFilm()
    {
        ASSERT_TRUE(player.WaitUntil([] { return Balloon(); }, 150));
        player.Wait(10);                                        // it floats in
        player.Tap(Balloon()->object());
        ASSERT_TRUE(WaitForDialog<PopupQueue::PopupVideoBalloonParameters>());
    }
    // Serves for a film that succeeds and for one that fails. Either way the balloon and the
    // dialog must go and time must run at its normal speed again; the gem is left to the caller.
    void WatchFilm()
    {
        player.Tap(Scenes::Named("ButtonYes"));
        ASSERT_TRUE(player.WaitUntil([] { return !Balloon(); }, 15));
        EXPECT_TRUE(player.WaitUntil([] { return !PopupQueue::GetCurrentPopup(); }, 5));
        EXPECT_EQ(Time::Scale(), 1);
    }
};
}

TEST_F(FilmsTest, ABalloonPaysAGemForAFilm)
{
    const int before = Gems();
    AskForFilm();
    const SceneObject* body = Balloon()->object()->FindNamed("BalloonSprite");
    const SceneObject* string = Balloon()->object()->FindNamed("String");
    EXPECT_NEAR(body->transform()->position().y, string->transform()->position().y, 0.1f);     // the tap didn't tear it off
    WatchFilm();
    EXPECT_TRUE(player.WaitUntil([&] { return Gems() == before + 1; }, 20));

    AskForFilm();                                               // there is another one
    // Changed only when the dialog is already open, so it's the film that fails and not the offer.
    // The wait in the end gives a gem that shouldn't come the time to show up.
    Settings::Override("host.videos", "fail");
    WatchFilm();
    player.Wait(10);
    EXPECT_EQ(Gems(), before + 1);
}

TEST_F(FilmsTest, AGemSparesThePlayerAFilm)
{
    const int before = Gems();
    int skipped = 0;
    auto* message = GlobalGameObjects::MessageSystem()->ShowMessage<VideoInterstitialMessage>();
    message->OnMessageSkipped.Add([&] { ++skipped; });
    player.Wait(4);
    // timeActive is what remains and not what has passed. It has to stand still while the dialog
    // asks, or the film would begin before the player has answered.
    const float left = message->timeActive;
    EXPECT_NEAR(left, 6.3f, 0.1f);
    player.Tap(Scenes::Named("SkipButton"));
    ASSERT_TRUE(WaitForDialog<PopupQueue::PopupYesNoPriceParameters>());
    player.Wait(5);
    EXPECT_NEAR(message->timeActive, left, 0.1f);               // it waits for the answer
    player.Tap(Scenes::Named("ButtonYes"));
    EXPECT_TRUE(player.WaitUntil([&] { return skipped == 1; }, 5));
    EXPECT_EQ(Gems(), before - 1);
}
