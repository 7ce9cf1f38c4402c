// The counter of the flock in the corner of the screen.

#include "Engine/Core/Scenes.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/Sheep/Flock/FlockSizeDisplay.h"
#include "Scripts/World/CustomMeshGeneration/ProgressBar.h"
#include "Tests/Play/LivingPasture.h"

namespace
{
// Checks the flock's counter on the screen: its number and bar against the size and limit of the
// flock, and whether it goes and comes back as callers disable and enable it. Whether it is shown
// is judged by its place, left of the screen's upper right corner, so a test has to let it finish
// its way before it asks.
class FlockCounterTest : public LivingPastureTest
{
protected:
    static SceneObject* Counter() { return Scenes::Named("FlockDisplayRoot"); }
    static bool IsShown() { return Counter()->transform()->position().x < ScreenHelper::GetScreenUpperRightCorner(false, true).x; }
};
}

TEST_F(FlockCounterTest, ShowsHowManySheepThereAreAndHowFullThePastureIs)
{
    const auto text = [] { return Counter()->InChildren<TextBox>()->text(); };
    const auto filled = [] { return Counter()->InChildren<ProgressBar>()->value(); };
    GlobalGameObjects::FlockManager()->setMaxSheep(4);
    NewSheep();
    EXPECT_EQ(text(), "1");
    EXPECT_FLOAT_EQ(filled(), 0.25f);
    GlobalGameObjects::FlockManager()->setMaxSheep(2);
    // The bar follows a new limit at once, without another sheep: 1 of 2.
    EXPECT_FLOAT_EQ(filled(), 0.5f);
    for (int i = 0; i < 2; ++i)
        NewSheep();
    EXPECT_EQ(text(), "3");
    // 3 of 2 would be 1.5, but the bar ends at 1 while the text goes on counting.
    EXPECT_FLOAT_EQ(filled(), 1);
}

TEST_F(FlockCounterTest, ComesBackWhenNobodyWantsItAwayAnyMore)
{
    auto* display = GlobalGameObjects::FlockSizeDisplay();
    player.Wait(1);
    const Vector3 place = Counter()->transform()->position();
    EXPECT_TRUE(IsShown());
    display->EnableFlocksizeDisplay();                          // one too many changes nothing
    display->DisableFlocksizeDisplay();
    // Two disables need two enables. Had the surplus enable above been counted, the first one
    // below would already bring the counter back.
    display->DisableFlocksizeDisplay();
    player.Wait(1);
    EXPECT_FALSE(IsShown());
    display->EnableFlocksizeDisplay();
    player.Wait(1);
    EXPECT_FALSE(IsShown());
    display->EnableFlocksizeDisplay();
    player.Wait(0.1f);
    display->DisableFlocksizeDisplay();                         // while it comes in
    player.Wait(1);
    EXPECT_FALSE(IsShown());
    display->EnableFlocksizeDisplay();
    player.Wait(1);
    EXPECT_EQ(Counter()->transform()->position(), place);
}
