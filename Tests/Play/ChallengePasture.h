// ChallengePasture.h
// A calm pasture on which the player is set tasks.
#pragma once

#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Screen.h"
#include "Scripts/Challenge/Challenge.h"
#include "Scripts/General/ScreenshotDisplay.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupManager.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Tests/Play/CalmSky.h"

class ChallengePastureTest : public CalmSkyTest
{
protected:
    static ChallengeController& Controller() { return *GlobalGameObjects::ChallengeController(); }
    static bool IsDialogOpen() { return GlobalGameObjects::PopupManager()->IsPopupOpen(); }

    // One that the player has accepted. The button is that of an offer, or of the book of adventures.
    std::shared_ptr<Challenge> Accept(const std::string& challenge)
    {
        const std::shared_ptr<Challenge> result = Controller().StartChallenge(ClassInfo::Find<Challenge>(challenge), nullptr, {});
        if (player.WaitUntil([] { return Scenes::Named("ButtonConfirm") && PopupQueue::GetCurrentPopup()->CanProcessInputs(); }, 3))
            player.Tap(Scenes::Named("ButtonConfirm"));
        EXPECT_TRUE(player.WaitUntil([] { return !IsDialogOpen(); }, 3)) << challenge;
        return result;
    }
    void TakePhoto()
    {
        const SceneObject* button = GlobalGameObjects::ScreenshotDisplay()->GetButton();
        ASSERT_TRUE(player.WaitUntil([&] { return player.PlaceOf(button).x < static_cast<float>(Screen::Width()); }, 3)) << "a dialog hid it";
        player.Tap(button);
        ASSERT_TRUE(player.WaitUntil([] { return IsDialogOpen() && PopupQueue::GetCurrentPopup()->CanProcessInputs(); }, 3));
    }
    void CloseDialog()
    {
        player.Back();
        ASSERT_TRUE(player.WaitUntil([] { return !IsDialogOpen(); }, 3));
        player.Wait(1);                                         // what it hid comes back
    }
};
