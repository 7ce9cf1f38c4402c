// The way through all levels, opened by a tap on the bar of experience.
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/Preferences.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Player/Experience/ExperienceDisplay.h"
#include "Scripts/Player/Experience/XpBoostManager.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Tests/Play/LivingPasture.h"

// Opens the popup of all levels by a tap on the experience display and checks what it shows for
// levels reached and not reached, where its items lead, and how a video brings a boost. Each test
// sets the player's level first, since the hubs are looked up by level once Open() has brought up
// the popup. What was shown or gained at the first opening has to change what the second one
// shows.
class PopupExperience;

namespace
{
class LevelOverviewTest : public LivingPastureTest
{
protected:
    // The ASSERT leaves only this helper, so a test goes on even if the popup didn't open.
    void Open()
    {
        player.Tap(GlobalGameObjects::ExperienceDisplay()->object());
        player.Wait(1);
        ASSERT_TRUE(PopupQueue::PopupCurrentlyActive<PopupExperience>());
    }
    static SceneObject* Hub(int level) { return Scenes::Named("Level_" + std::to_string(level) + "_Root"); }
    // A missing object gives -1, which fails both a check for 0 and one for more than 0. So a size
    // of 0 proves that the object is there, but shrunk to nothing.
    static float SizeOf(SceneObject* object) { return object ? object->transform()->localScale().x : -1; }
    bool IsOnScreen(const SceneObject* thing) const
    {
        const float x = player.PlaceOf(thing).x;
        return x > 0 && x < 1280;
    }
};
}

TEST_F(LevelOverviewTest, WhatIsNewPopsUpOnceAndLeadsIntoTheShop)
{
    GlobalGameObjects::ShopHud()->EnableShop();
    GlobalGameObjects::PlayerStats()->SetLevel(9);
    player.Wait(1);
    Open();
    EXPECT_TRUE(IsOnScreen(Hub(9)));
    EXPECT_FALSE(IsOnScreen(Hub(30)));
    // Time for the news to play: level 9's locked bubble shrinks to 0 while its other bubble has
    // grown.
    player.Wait(4);
    EXPECT_EQ(SizeOf(Hub(9)->FindNamed("LockedLevelBubble")), 0);
    EXPECT_GT(SizeOf(Hub(9)->FindNamed("LevelBubble")), 0);
    EXPECT_GT(SizeOf(Hub(10)->FindNamed("LockedLevelBubble")), 0);
    EXPECT_FALSE(Hub(10)->FindNamed("LevelBubble"));
    int pictures = 0;
    // Hubs without a picture are passed over. The count goes up inside the condition and is never
    // 0 there, so it doesn't change which pictures are checked, and the check after the loop shows
    // that there were some.
    for (int level = 1; level <= 9; ++level)
        if (SceneObject* picture = Hub(level)->FindNamed("ButtonBackground"); picture && ++pictures)
            EXPECT_GT(SizeOf(picture), 0.2f) << "it popped, too, and is still there";
    EXPECT_GT(pictures, 0);
    player.Back();
    player.Wait(1);
    EXPECT_FALSE(PopupQueue::GetCurrentPopup());

    Open();
    EXPECT_FALSE(Hub(9)->FindNamed("LockedLevelBubble")) << "it is no news any more";
    SceneObject* item = nullptr;
    // Without a break the last matching child wins.
    for (int i = 0; i < Hub(9)->childCount(); ++i)
        if (Hub(9)->Child(i)->name().starts_with("Item Button"))
            item = Hub(9)->Child(i);
    ASSERT_TRUE(item);
    player.Tap(item);
    EXPECT_TRUE(player.WaitUntil([] { return !PopupQueue::GetCurrentPopup() && GlobalGameObjects::ShopHud()->IsShopOnScreen(); }, 5));
}

TEST_F(LevelOverviewTest, AFilmBringsMoreExperience)
{
    player.Wait(1);
    GlobalGameObjects::PlayerStats()->SetLevel(4);
    const XpBoostManager& boost = *GlobalGameObjects::XpBoostManager();
    Open();
    player.Wait(1);
    // The check at the top of the second round is the one that shows that a failed film brings
    // nothing. What the simulated film brings is checked after the loop.
    for (const char* film : { "fail", "simulate" })
    {
        EXPECT_FALSE(boost.IsBoostActive());
        Settings::Override("host.videos", film);
        player.Tap(Scenes::Named("ButtonVideo"));
        player.Wait(8);
    }
    EXPECT_TRUE(boost.IsBoostActive());
    player.Back();
    player.Wait(1);
    // The game has to run at its normal speed again once the popup is closed.
    EXPECT_EQ(Time::Scale(), 1);
    Open();
    EXPECT_FALSE(Scenes::Named("ButtonVideo")) << "one at a time";
}
