// The shop's panel in the running game: the chest, its news, what it tells, and how it makes room.
#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/General/TimeScaleHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/CategorySelectionInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ItemSelectionInputHandler.h"
#include "Scripts/Menu/PauseButtonController.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Shop/ShopHud/CategoryTab.h"
#include "Scripts/Shop/ShopHud/ItemDescription.h"
#include "Scripts/Shop/ShopHud/ItemNotUsed.h"
#include "Scripts/Shop/ShopHud/ShopChestController.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Tests/Play/Player.h"

#include <gtest/gtest.h>

using Category = ShopItem::ShopItemCategory;

// Each test starts the game anew, because gtest builds a new fixture for every one. Problems
// collected during the start are dropped; those that come up later fail the test in the
// destructor, even if its own expectations held.
class ShopPanelTest : public testing::Test
{
protected:
    ShopPanelTest()
    {
        EXPECT_TRUE(player.StartPlaying());
        shop = GlobalGameObjects::ShopHud();
        shop->EnableShop();
        player.Wait(1);
        player.TakeProblems();
    }
    ~ShopPanelTest() override { EXPECT_EQ(player.TakeProblems(), std::vector<std::string>()); }

    void TapChest()
    {
        player.Tap(shop->GetChest()->FindNamed("front"));
        player.Wait(0.6f);
    }
    // The tab is made by hand below the item root. Its fields are filled before the two frames
    // pass, so that those updates already see category and size.
    CategoryTab& NewTab(Category category)
    {
        auto* tab = SceneObject::Create("Tab", shop->GetItemRoot()->object())->Add<CategoryTab>();
        tab->category = category;
        tab->categoryTabSize = { 0.227f, 0.227f, 0 };
        player.Frames(2);
        return *tab;
    }
    // Takes a null object and finds inactive texts too. No object, no text box and an empty text
    // all give "", so a missing badge makes a comparison fail instead of crashing the test.
    static std::string TextBelow(const SceneObject* object)
    {
        const TextBox* text = object ? object->InChildren<TextBox>(Inactive::Include) : nullptr;
        return text ? text->text() : "";
    }

    Player player;
    Ref<ShopHud> shop;
};

TEST_F(ShopPanelTest, TheChestOpensAndClosesTheShop)
{
    const PauseButtonController& pause = *GlobalGameObjects::PauseButtonController();
    const ResourceDisplay& resources = *GlobalGameObjects::ResourceDisplay();
    EXPECT_EQ(shop->GetCurrentWidth(), 0);
    // Two rounds: closed by the chest, then by the back key. The second also shows that the first
    // left the shop able to open again.
    for (const bool byBackKey : { false, true })
    {
        TapChest();
        EXPECT_TRUE(shop->IsShopOnScreen());
        EXPECT_EQ(shop->GetCurrentlyShownCategory(), Category::kSheepItem);
        EXPECT_GT(shop->GetCurrentWidth(), 150);
        EXPECT_FALSE(pause.IsShown());
        EXPECT_TRUE(resources.IsResourceForced(Resource::Wool));

        byBackKey ? player.Back() : TapChest();
        player.Wait(0.6f);
        EXPECT_FALSE(shop->shopVisible);
        EXPECT_TRUE(pause.IsShown());
        EXPECT_FALSE(resources.IsResourceForced(Resource::Wool));
    }
}

// A full screen of another shape is black there, and the closed panel waits behind it.
TEST_F(ShopPanelTest, StaysShutWhenThePlayerClicksBesideThePicture)
{
    TapChest();
    TapChest();
    const SceneObject* strip = shop->GetCurrentItemSelectionInputHandler()->object();
    // Has to hold before the tap, or the tap would land inside the picture and prove nothing about
    // the area beside it.
    ASSERT_LT(player.PlaceOf(strip).x, 0);
    player.Tap(strip);
    player.Wait(1);
    EXPECT_LT(player.PlaceOf(strip).x, 0);
}

// Requests to leave add up: after two of them the first return changes nothing and the second
// brings the shop home. One more return must leave it there.
TEST_F(ShopPanelTest, ItStaysAwayUntilNobodyNeedsTheScreenAnyMore)
{
    TapChest();
    const float home = shop->transform()->position().x;
    shop->MoveShopIntoScreen(false);
    shop->MoveShopIntoScreen(false);
    player.Wait(0.5f);
    EXPECT_LT(shop->transform()->position().x, home - 1);
    EXPECT_EQ(shop->GetCurrentWidth(), 0);
    shop->MoveShopIntoScreen(true);
    EXPECT_TRUE(shop->IsShopMovedOutOfScreen());
    shop->MoveShopIntoScreen(true);
    shop->MoveShopIntoScreen(true);                     // one too many
    player.Wait(0.5f);
    EXPECT_EQ(shop->transform()->position().x, home);
    EXPECT_TRUE(shop->IsShopOnScreen());

    // Closed while it was away, it gives back what it held, once.
    shop->MoveShopIntoScreen(false);
    shop->CloseShop();
    // Forces the wool display anew after the shop has let go of it. If the late return released it
    // a second time, this hold would be lost and the expectation on it below would fail.
    GlobalGameObjects::ResourceDisplay()->ShowResource(Resource::Wool, true);
    shop->MoveShopIntoScreen(true);
    player.Wait(0.5f);
    EXPECT_FALSE(shop->shopVisible);
    EXPECT_TRUE(GlobalGameObjects::ResourceDisplay()->IsResourceForced(Resource::Wool));

    // In the menu there is no shop.
    GlobalGameObjects::StateHandler()->SetState(StateHandler::State::Menu);
    shop->MoveShopIntoScreen(false);
    shop->MoveShopIntoScreen(true);
    EXPECT_TRUE(shop->IsShopMovedOutOfScreen());
}

TEST_F(ShopPanelTest, TheChestCountsWhatIsNew)
{
    ShopChestController& chest = *shop->mChestController;
    const SceneObject* badge = shop->GetChest()->FindNamed("newitem_sprite");
    // Hats belong to the sheep items, so their news shows on this tab and not on the hats tab
    // itself.
    const CategoryTab& forSheep = NewTab(Category::kSheepItem);
    const CategoryTab& hats = NewTab(Category::kSheepHat);
    const int before = chest.GetAmountOfUnseenItems();
    ASSERT_EQ(before, 0);
    EXPECT_FALSE(badge->activeInTree());

    // Nine is the highest number the badge writes out; the tenth unlock, the background below,
    // turns it into "9+".
    for (int i = 0; i < 9; ++i)
        chest.AddUnlockToCategory(Category::kSheepHat);
    player.Wait(1);
    EXPECT_TRUE(badge->activeInTree());
    EXPECT_EQ(TextBelow(badge), "9");
    EXPECT_EQ(TextBelow(forSheep.GetUnlockDisplay()), "9");
    EXPECT_FALSE(hats.GetUnlockDisplay());              // it lies inside another one

    chest.AddUnlockToCategory(Category::kBackground);
    player.Wait(1);
    EXPECT_EQ(TextBelow(badge), "9+");
    EXPECT_EQ(TextBelow(forSheep.GetUnlockDisplay()), "9");

    // Of the ten, the first call takes the one background and the repeated call must take nothing,
    // so the nine removals end at exactly 0.
    chest.OnUnlockedEnvironmentSeen();
    chest.OnUnlockedEnvironmentSeen();                  // seen again
    for (int i = 0; i < 9; ++i)
        chest.RemoveUnlockFromCategory(Category::kSheepHat);
    player.Wait(1);
    EXPECT_EQ(chest.GetAmountOfUnseenItems(), 0);
    EXPECT_FALSE(badge->activeInTree());
    EXPECT_FALSE(forSheep.GetUnlockDisplay());
}

TEST_F(ShopPanelTest, ANewLandIsNewsUntilThePlayerHasLookedAtIt)
{
    // Captures shop by reference and looks the tab up at each call, so once shop is renewed after
    // the restart it finds the tab of the new game.
    const auto badge = [&] { return shop->GetCategoryInputHandler()->GetCategoryTabForCategory(Category::kBackground)->GetUnlockDisplay(); };
    EXPECT_FALSE(badge());
    GlobalGameObjects::PlayerStats()->SetLevel(4);
    GlobalGameObjects::EnvironmentsManager()->CheckUnlocks();
    EXPECT_TRUE(badge());
    player.Restart();
    ASSERT_TRUE(player.StartPlaying());
    shop = GlobalGameObjects::ShopHud();
    EXPECT_TRUE(badge()) << "also after the next start";
    GlobalGameObjects::EnvironmentsManager()->ShowEnvironmentSelectionPopup({});
    EXPECT_FALSE(badge());
}

TEST_F(ShopPanelTest, TabsAreLargeWhileTheyAreSelected)
{
    TapChest();
    CategoryTab& tab = NewTab(Category::kPlant);
    // The scale at which the tab is as wide as its wanted 0.227. Were its absolute width 0.454,
    // whole would be 0.5, an unselected tab 0.375 and a bounced one 0.55.
    const float whole = 0.227f / tab.GetAbsoluteSize().x;
    player.Wait(0.3f);
    EXPECT_NEAR(tab.transform()->localScale().x, 0.75f * whole, 1e-4f);
    tab.Select();
    player.Wait(0.3f);
    EXPECT_NEAR(tab.transform()->localScale().x, whole, 1e-4f);
    tab.BounceUp();
    player.Wait(0.3f);
    EXPECT_NEAR(tab.transform()->localScale().x, 1.1f * whole, 1e-4f);
    tab.BounceDown();
    player.Wait(0.3f);
    EXPECT_NEAR(tab.transform()->localScale().x, whole, 1e-4f);

    tab.AddHighlight();
    tab.object()->setActive(false);
    tab.object()->setActive(true);                      // it goes on breathing
    // At this moment the pulse is past 1.05 times the normal size. Had switching the tab off and
    // on ended it, the tab would still measure whole.
    player.Wait(1.25f);
    EXPECT_GT(tab.transform()->localScale().x, 1.05f * whole);
    tab.RemoveHighlight();
    EXPECT_NEAR(tab.transform()->localScale().x, whole, 1e-4f);
}

TEST_F(ShopPanelTest, ADescriptionCanBeReadAfterTheFingerWasLifted)
{
    TapChest();
    const auto describe = [&](const std::string& name, const std::string& text) {
        auto* description = NewTab(Category::kPlant).object()->Add<ItemDescription>();
        description->headline = name;
        description->description = text;
        return description;
    };
    const auto isShown = [](const char* name) {
        for (const TextBox* text : Scenes::All<TextBox>())
            if (text->text() == name)
                return true;
        return false;
    };
    ItemDescription* plants = describe("Plants", "What grows, and what helps it.");
    // 660 characters without a space, so there is no gap to break a line at. isShown compares
    // entire texts, so this one must reach the text box uncut.
    ItemDescription* long_ = describe("", std::string(60, 'B') + std::string(600, 'a'));
    plants->OnLongPress();
    plants->OnLongPressEnded();
    // The text outlives the lifted finger: still there after 2.5 seconds, gone after 3.5.
    player.Wait(2.5f);
    EXPECT_TRUE(isShown("Plants"));
    player.Wait(1);
    EXPECT_FALSE(isShown("Plants"));

    // Another one takes its place at once; a second press on the same lets go of it.
    plants->OnLongPress();
    player.Wait(0.5f);
    long_->OnLongPress();
    player.Wait(0.5f);
    EXPECT_FALSE(isShown("Plants"));
    EXPECT_TRUE(isShown(long_->description.c_str()));
    long_->OnLongPress();
    player.Wait(0.5f);
    EXPECT_FALSE(isShown(long_->description.c_str()));

    plants->OnLongPress();
    player.Wait(0.5f);
    // Half a second is far less than a description stays by itself, so its absence below is due to
    // the closing.
    shop->CloseShop();
    player.Wait(0.5f);
    EXPECT_FALSE(isShown("Plants"));
}

TEST_F(ShopPanelTest, ARefusedItemVanishesAlsoWhileTheGameIsPaused)
{
    // Game time stands still from here, so the fading has to run on a clock that the stop doesn't
    // touch.
    TimeScaleHandler::RequestStop();
    const Ref<SceneObject> icon = shop->GetDragShopItem(shop->lockedIcon, nullptr, {});
    icon->Add<ItemNotUsed>();
    player.Wait(0.3f);
    // The reference turns false once its object is destroyed. It is checked before the icon is
    // used, and its turning false below proves that the icon is gone.
    ASSERT_TRUE(icon);
    EXPECT_LT(icon->Get<SpriteRenderer>()->color().a, 0.6f);
    player.Wait(0.4f);
    EXPECT_FALSE(icon);
    TimeScaleHandler::RequestStart();
}
