// The counters of the resources lead to where more of them is sold, and room for it.
#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Renderer.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupGems.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Shop/ResourceShop/FlexGridLayout.h"
#include "Scripts/Shop/ResourceShop/FlexGridModule.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/Engine/Core/TestScene.h"
#include "Tests/Play/LivingPasture.h"

namespace
{
// Runs on the living pasture with the game in its normal state. The helpers set and read the purse
// directly, while purchases go through taps, so that the amounts show what the dialogs did.
class ResourceShopTest : public LivingPastureTest
{
protected:
    ResourceShopTest() { GlobalGameObjects::StateHandler()->SetState(StateHandler::State::Game); }

    static ResourceManager& Purse() { return *GlobalGameObjects::ResourceManager(); }
    static int Held(Resource resource) { return Purse().ResourceAmounts().at(resource); }
    static int Room(Resource resource) { return Purse().ResourceMax().at(resource); }
    static void Set(Resource resource, int amount)
    {
        // Uses up what is held first, so the result doesn't depend on it: with 7 held and 15
        // wanted, 7 go and 15 come.
        Purse().UseResource(resource, Held(resource), false);
        Purse().AddResource(resource, amount, false);
    }
    template <class Parameters> bool WaitForDialog()
    {
        // Being open isn't enough, as a dialog that doesn't process inputs yet would miss the next
        // tap.
        return player.WaitUntil([] {
            const Popup* popup = PopupQueue::GetCurrentPopup();
            return PopupQueue::IsOpenWith<Parameters>() && popup && popup->CanProcessInputs();
        }, 5);
    }
    void OpenShop(Resource resource)
    {
        // Brings the counter onto the screen, where it can be tapped.
        GlobalGameObjects::ResourceDisplay()->ShowResource(resource, true);
        player.Wait(1);
        player.Tap(GlobalGameObjects::ResourceDisplay()->GetResourceDisplay(resource));
        // A failed ASSERT leaves only this helper; the test that called it goes on.
        ASSERT_TRUE(WaitForDialog<PopupQueue::PopupResourceShopParameters>());
    }
    void TapModule(int x, int y)
    {
        // x is the column and y the row, both from 0. It takes the first layout in the scene, so
        // the wanted dialog has to be open already.
        const FlexGridModule* module = Scenes::First<FlexGridLayout>()->GetModuleAtPosition(x, y);
        player.Tap(module->object()->Find("Root"));
        player.Wait(1);
    }
};
}

// Switched on by "services.offers".
TEST(Offers, TheGemShopWaitsForTheirWall)
{
    for (const char* isOn : { "false", "true" })
    {
        // A new player for each value, since the setting is handed over at the start.
        Player player({ .width = 960, .window = getenv("PICTURES") != nullptr, .settings = { { "services.offers", isOn } } });
        ASSERT_TRUE(player.StartPlaying());
        GlobalGameObjects::ShopHud()->EnableShop();
        player.Wait(1);
        for (int time = 0; time < 2; ++time)                        // opens the chest and closes it again
        {
            player.Tap(GlobalGameObjects::ShopHud()->GetChest()->FindNamed("front"));
            player.Wait(1);
        }
        PopupGems::Offer({}, {}, PopupQueue::Visibility::kHide);
        player.Wait(1);
        // With 960 the window is narrow, and no box of the dialog may begin left of the screen's
        // edge.
        for (const StretchBox* box : Scenes::First<FlexGridLayout>()->object()->AllInChildren<StretchBox>())
            EXPECT_GT(box->Get<Renderer>()->bounds().min().x, ScreenHelper::GetScreenLowerLeftCorner(true).x) << "beyond the edge of a narrow screen";
        const SceneObject* module = Scenes::Named("GemsFreeModule");
        // The module exists exactly when the setting is "true". Without it the loop below is
        // skipped.
        ASSERT_EQ(module != nullptr, isOn == std::string("true"));
        // Twice, to show that the module can be tapped again after it has waited.
        for (int time = 0; time < 2 && module; ++time)
        {
            const SceneObject* spinner = module->Find("Root/Spinner");
            // Saves pictures only if PICTURES names a folder; the expectations don't depend on it.
            const auto picture = [&](const char* name) {
                if (const char* pictures = getenv("PICTURES"))
                    player.SavePicture(std::string(pictures) + "/" + name + ".png");
            };
            EXPECT_FALSE(spinner->active());
            picture("offers");
            player.Tap(module->Find("Root"));
            player.Wait(1);
            // The spinner shows 1 after the tap and is gone 2 later, so both waits are bound to
            // how long the offer takes.
            EXPECT_TRUE(spinner->active());
            picture("waits");
            player.Wait(2);
            EXPECT_FALSE(spinner->active());
        }
        EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
    }
}

TEST_F(ResourceShopTest, WhoeverHasNoRoomForWoolBuysSomeAndKeepsIt)
{
    using enum Resource;
    // 15 is all the storage holds at first, so the tap on wool has to leave the gems alone.
    Set(Wool, 15);
    Set(Gem, 50);
    OpenShop(Wool);
    TapModule(0, 0);                                            // nothing more fits in
    EXPECT_EQ(Held(Gem), 50);
    TapModule(0, 1);
    EXPECT_EQ(Room(Wool), 20);
    // The larger storage costs 12: 50 - 12 = 38.
    EXPECT_EQ(Held(Gem), 38);
    // Leaves room for 10 of 20. Filling it costs 8 gems, 38 - 8 = 30.
    Set(Wool, 10);
    TapModule(0, 0);
    EXPECT_EQ(Held(Wool), 20);
    EXPECT_EQ(Held(Gem), 30);
    player.Back();
    player.Wait(1);

    // Room, wool and gems must all come back from what was saved.
    player.Restart();
    WaitForPasture();
    EXPECT_EQ(Room(Wool), 20);
    EXPECT_EQ(Held(Wool), 20);
    EXPECT_EQ(Held(Gem), 30);
}

TEST_F(ResourceShopTest, WhoeverIsShortOfGemsCanGetSomeAndComesBack)
{
    using enum Resource;
    // 7 gems are 5 short of the 12 for the storage, so the tap leads to the gem shop instead of
    // enlarging it.
    Set(Gem, 7);
    Set(HappyStars, 15);
    OpenShop(Wool);
    TapModule(0, 1);                                            // a larger storage costs 12
    ASSERT_TRUE(WaitForDialog<PopupQueue::PopupGemsParameters>());
    EXPECT_EQ(Room(Wool), 15);
    // Sells the 15 stars for 5 gems, 7 + 5 = 12, which is just enough for the storage.
    TapModule(0, 0);
    EXPECT_EQ(Held(Gem), 12);
    EXPECT_EQ(Held(HappyStars), 0);
    TapModule(0, 0);                                            // no stars are left
    EXPECT_EQ(Held(Gem), 12);
    player.Back();
    // Closing the gem shop brings back the dialog it was opened from, with the selection still
    // within the storage module.
    ASSERT_TRUE(WaitForDialog<PopupQueue::PopupResourceShopParameters>());
    const SceneObject* storage = Scenes::First<FlexGridLayout>()->GetModuleAtPosition(0, 1)->object();
    EXPECT_TRUE(PopupQueue::GetCurrentPopup()->GetDefaultInputHandler()->object()->IsBelow(storage)) << "a pad goes on where it was";
    TapModule(0, 1);
    EXPECT_EQ(Room(Wool), 20);
    player.Back();
    EXPECT_TRUE(player.WaitUntil([] { return !PopupQueue::GetCurrentPopup(); }, 5));
}

TEST_F(ResourceShopTest, WhoSellsWhatHeNeedsPaysForThatToo)
{
    using enum Resource;
    Set(Gem, 0);
    Set(HappyStars, 15);
    bool isPaid = false;
    // 15 of the 16 stars are there, so at first only one is missing.
    ResourceManager::CreatePayWithGemsPopup([&] { isPaid = true; }, {}, { { HappyStars, 16 } }, true);
    ASSERT_TRUE(WaitForDialog<PopupQueue::PopupMissingResourcesParameters>());
    player.Tap(Scenes::Named("ButtonYes"));                     // for one gem
    ASSERT_TRUE(WaitForDialog<PopupQueue::PopupGemsParameters>());
    // Selling the 15 stars brings 5 gems but raises what is missing from 1 to 16, so the price in
    // gems must be worked out anew.
    TapModule(0, 0);
    EXPECT_EQ(Held(Gem), 5);
    EXPECT_EQ(Held(HappyStars), 0);
    player.Back();
    ASSERT_TRUE(WaitForDialog<PopupQueue::PopupMissingResourcesParameters>());
    player.Tap(Scenes::Named("ButtonYes"));                     // for sixteen
    ASSERT_TRUE(WaitForDialog<PopupQueue::PopupGemsParameters>());
    EXPECT_FALSE(isPaid);
    // Given while the gem shop is open, so the dialog that returns has to notice them. 16 gems pay
    // for 16 stars and none is left.
    Set(Gem, 16);
    player.Back();
    ASSERT_TRUE(WaitForDialog<PopupQueue::PopupMissingResourcesParameters>());
    player.Tap(Scenes::Named("ButtonYes"));
    player.Wait(1);
    EXPECT_TRUE(isPaid);
    EXPECT_EQ(Held(Gem), 0);
}

TEST_F(ResourceShopTest, WhatFindsNoRoomOffersALargerStorageBesideIt)
{
    using enum Resource;
    // Fills the storage to its 15, so the log can't be picked up.
    Set(Wood, 15);
    SceneObject* log = ResourceManager::SpawnResources(Wood, 1, { -1.5f, 0, 0 }, 100).at(0);
    player.Wait(2);
    player.Tap(log);
    ASSERT_TRUE(WaitForDialog<PopupQueue::PopupStorageIncreaseParameters>());
    // Comes right after the dialog opens and mustn't buy anything; the same tap a little later
    // does.
    TapModule(0, 0);                                            // who goes on tapping hasn't seen it yet
    EXPECT_EQ(Room(Wood), 15);
    TapModule(0, 0);
    EXPECT_EQ(Room(Wood), 20);
    player.Tap(Vector2{ 640, 700 });                            // beside it
    EXPECT_TRUE(player.WaitUntil([] { return !PopupQueue::GetCurrentPopup(); }, 5));
    // The log is still lying there, and now fits: 15 + 1 = 16.
    player.Tap(log);
    EXPECT_TRUE(player.WaitUntil([] { return Held(Wood) == 16; }, 5));
}

TEST_F(ResourceShopTest, WhatHasNoRoomBesideTheOthersIsScrolledTo)
{
    using enum Resource;
    // The fields are set on the asset itself, so this must happen before OpenShop brings up the
    // dialog.
    auto* shop = AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("prefabs", "ResourceShopGem_Amazon")->Get<FlexGridLayout>();
    SetField(shop, "Scrollable", true);
    SetField(shop, "MaxWidthPercentage", 0.4f);                 // two of four columns, and a bit
    Set(Gem, 0);
    Set(HappyStars, 10);
    Set(Petal, 10);
    OpenShop(Gem);
    // Works the place out at each call, since scrolling moves the modules.
    const auto placeOf = [&](int column) { return player.PlaceOf(Scenes::First<FlexGridLayout>()->GetModuleAtPosition(column, 0)->object()->Find("Root")); };
    TapModule(3, 0);                                            // nobody sees it there
    EXPECT_EQ(Held(Petal), 10);
    const float before = placeOf(0).x;
    player.Drag(placeOf(1), placeOf(1) - Vector2(500, 0));
    player.Wait(1);
    // The drag goes 500 to the left; more than 200 of that must show.
    EXPECT_LT(placeOf(0).x, before - 200);
    // The drag began on a module, and that mustn't count as a tap on it.
    EXPECT_EQ(Held(Gem), 0);
    TapModule(3, 0);
    // Now in view, the same module sells one gem for 3 petals, 10 - 3 = 7.
    EXPECT_EQ(Held(Petal), 7);
    EXPECT_EQ(Held(Gem), 1);
    SetField(shop, "Scrollable", false);
}
