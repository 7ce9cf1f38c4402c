// The other environments: offered with a new level, paid, lived in, and left again, all by touches.
#include "Engine/Core/Date.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Shop/ShopHud/CategoryTab.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/ItemNames.h"
#include "Tests/Play/LivingPasture.h"

// Travels between the lands by tapping through the dialogs a player would see. A new level, or a
// direct check for unlocks, queues an offer; accepting it, or choosing a land in the shop's
// background tab, pays and starts the journey. The fixture's helpers do one stage each and tell
// whether it worked, so tests chain them with ASSERT_TRUE: Own fills the purse, OpenSelection and
// Tap touch, WaitForDialog and WaitForArrival let time pass. The dialogs are declared without
// their headers, since they serve just as template arguments.
class PopupEnvironmentSelection;
class PopupMissingResources;
class PopupUnlockedEnvironment;

namespace
{
class EnvironmentsTest : public LivingPastureTest
{
protected:
    // OpenSelection starts with a tap on the shop's chest, so the shop has to be enabled first.
    EnvironmentsTest() { GlobalGameObjects::ShopHud()->EnableShop(); }

    static EnvironmentsManager& Manager() { return *GlobalGameObjects::EnvironmentsManager(); }
    static EnvironmentData::State StateOf(Environments environment) { return Manager().GetEnvironmentData(environment).GetState(); }
    static int Owned(Resource resource) { return GlobalGameObjects::ResourceManager()->ResourceAmounts().at(resource); }
    // Afterwards the purse holds exactly this amount, whatever was in it. The limit is raised
    // first until the amount fits, since a full store couldn't take it all; then everything is
    // taken out and the new amount put in.
    static void Own(Resource resource, int amount)
    {
        ResourceManager& purse = *GlobalGameObjects::ResourceManager();
        while (purse.ResourceMax().at(resource) < amount)
            purse.IncreaseLimit(resource);
        purse.UseResource(resource, Owned(resource), false);
        purse.AddResource(resource, amount, false);
    }
    // The extra second passes whether or not the dialog came, and gives it time to take touches.
    template <class Dialog> bool WaitForDialog()
    {
        const bool isThere = player.WaitUntil([] { return PopupQueue::PopupCurrentlyActive<Dialog>(); }, 20);
        player.Wait(1);
        return isThere;
    }
    // True means that something of this name was there, not that the tap did anything: a locked
    // land gives true as well.
    bool Tap(const char* name)
    {
        SceneObject* thing = Scenes::Named(name);
        if (thing)
            player.Tap(thing);
        player.Wait(0.5f);
        return thing != nullptr;
    }
    bool OpenSelection()
    {
        player.Tap(GlobalGameObjects::ShopHud()->GetChest()->FindNamed("front"));
        player.Wait(1);
        // Tabs that are hidden in the tree are passed over, as a tap at their place would hit
        // something else.
        for (const CategoryTab* tab : Scenes::All<CategoryTab>())
            if (tab->category == ShopItem::ShopItemCategory::kBackground && tab->object()->activeInTree())
                player.Tap(tab->object());
        return WaitForDialog<PopupEnvironmentSelection>();
    }
    bool WaitForArrival(Environments environment)
    {
        // The new land may already be the current one while the change still runs, so both are
        // asked.
        const bool isThere = player.WaitUntil([=] { return Manager().CurrentEnvironment() == environment && !Manager().IsChanging(); }, 60);
        player.Wait(3);
        if (PopupQueue::GetCurrentPopup())                      // tells a newcomer about it
            player.Back();
        player.Wait(1);
        // Time has to run again, because dialogs here stop it.
        return isThere && !PopupQueue::GetCurrentPopup() && Time::Scale() == 1;
    }
};
}

TEST_F(EnvironmentsTest, ANewLevelLeadsToTheSnowAndBack)
{
    // Five more than the price, so that the rest shows that exactly the price was taken, and once.
    const int price = Manager().GetEnvironmentData(Environments::kWinter).GetFinalPrice();
    Own(Resource::HappyStars, price + 5);
    PlayerStats& stats = *GlobalGameObjects::PlayerStats();
    stats.SetLevel(3);
    // Enough experience at level 3 leads to level 4, at which the snow is offered.
    stats.SetExperience(stats.GetExperienceRequiredForLevelUp());
    ASSERT_TRUE(WaitForDialog<PopupUnlockedEnvironment>());
    EXPECT_EQ(Time::Scale(), 0);
    EXPECT_TRUE(GlobalGameObjects::ResourceDisplay()->IsVisible(Resource::HappyStars));
    ASSERT_TRUE(Tap("Btn_Ok"));
    ASSERT_TRUE(WaitForArrival(Environments::kWinter));
    EXPECT_EQ(Owned(Resource::HappyStars), 5);

    ASSERT_TRUE(OpenSelection());
    EXPECT_FALSE(Scenes::Named("Winter_Root")) << "the flock is there";
    ASSERT_TRUE(Tap("Pirate_Root"));
    EXPECT_TRUE(PopupQueue::PopupCurrentlyActive<PopupEnvironmentSelection>()) << "a locked one does nothing";
    ASSERT_TRUE(Tap("Farm_Root"));
    ASSERT_TRUE(WaitForArrival(Environments::kFarm));
    EXPECT_EQ(StateOf(Environments::kWinter), EnvironmentData::State::kStateAvailable);
    // The way back costs nothing, and the snow is now available instead of buyable.
    EXPECT_EQ(Owned(Resource::HappyStars), 5);
}

TEST_F(EnvironmentsTest, InDecemberTheSnowIsOnSaleAndItsOldPriceIsGrey)
{
    GlobalGameObjects::PlayerStats()->SetLevel(4);
    const Date now = Date::Now();
    // It is December just while the offer is made. The dialog opens after the date is set back and
    // has to show the sale nonetheless.
    Date::SetNow(Date(2026, 12, 24));
    EXPECT_TRUE(GlobalGameObjects::PlayerStats()->CheckEnvironmentUnlocks({}, {}));
    Date::SetNow(now);
    ASSERT_TRUE(WaitForDialog<PopupUnlockedEnvironment>());
    // A picture is grey when its tint equals its own grey and its material has saturation 0. A
    // material without that property counts as 1, thus as coloured.
    const auto hasColor = [](const char* tag) {
        return std::ranges::any_of(Scenes::Named(tag)->AllInChildren<SpriteRenderer>(), [](SpriteRenderer* picture) {
            return picture->color() != Extensions::Grayscale(picture->color()) || picture->material()->GetFloat(ShaderID::Saturation, 1) != 0;
        });
    };
    EXPECT_TRUE(hasColor("NewPrice"));
    EXPECT_FALSE(hasColor("OldPrice"));
}

// Narrow screens show two: there the one that the flock can go to comes first.
TEST_F(EnvironmentsTest, TheChoiceKeepsItsOrderWhereAllFit)
{
    GlobalGameObjects::PlayerStats()->SetLevel(4);
    ASSERT_TRUE(GlobalGameObjects::PlayerStats()->CheckEnvironmentUnlocks({}, {}));
    ASSERT_TRUE(WaitForDialog<PopupUnlockedEnvironment>());
    player.Back();
    player.Wait(1);
    // At 1280 all three fit and the snow stays last, though it is the one on offer; at 960 it
    // moves to the front.
    const std::pair<int, std::vector<std::string>> screens[] = {
        { 1280, { "Pirate_Root", "WildWest_Root", "Winter_Root" } }, { 960, { "Winter_Root", "Pirate_Root", "WildWest_Root" } } };
    for (const auto& [width, order] : screens)
    {
        Screen::SetSize(width, 720);
        ScreenHelper::Recalculate();
        Manager().ShowEnvironmentSelectionPopup({});
        ASSERT_TRUE(WaitForDialog<PopupEnvironmentSelection>());
        std::vector<std::string> shown = order;
        // Sorts the names by where they stand on the screen, from left to right, and so gets the
        // order that is seen.
        std::ranges::sort(shown, {}, [](const std::string& name) { return Scenes::Named(name)->transform()->position().x; });
        EXPECT_EQ(shown, order) << width;
        player.Back();
        player.Wait(1);
    }
    Screen::SetSize(1280, 720);
}

TEST_F(EnvironmentsTest, ALambThatIsGrowingUpTravelsToo)
{
    NewLamb().GrowUp();
    player.Frames(5);
    Manager().SetEnvironment(Environments::kWinter, false);
    // A single adult high above means that the grown sheep has replaced the lamb and was lifted in
    // its place. The size is asked first, as the flock may be empty for a moment.
    const auto isAboveThePicture = [] { return Flock().size() == 1 && !Flock()[0]->IsBaby() && Flock()[0]->transform()->position().y > 7; };
    EXPECT_TRUE(player.WaitUntil(isAboveThePicture, 20));
    ASSERT_TRUE(WaitForArrival(Environments::kWinter));
    player.Wait(3);
    EXPECT_LT(Flock()[0]->transform()->position().y, 2);
}

TEST_F(EnvironmentsTest, GemsPayForMissingStarsOrTheChoiceComesBack)
{
    GlobalGameObjects::PlayerStats()->SetLevel(4);
    ASSERT_TRUE(GlobalGameObjects::PlayerStats()->CheckEnvironmentUnlocks({}, {}));
    ASSERT_TRUE(WaitForDialog<PopupUnlockedEnvironment>());
    player.Back();
    player.Wait(1);
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_EQ(StateOf(Environments::kWinter), EnvironmentData::State::kStateBuyable);

    const int price = Manager().GetEnvironmentData(Environments::kWinter).GetFinalPrice();
    Own(Resource::HappyStars, 2);
    // One gem stands for one star. With a price of 50 there are 48 stars missing, so of 50 gems 2
    // remain, and no stars.
    Own(Resource::Gem, price);
    ASSERT_TRUE(OpenSelection());
    ASSERT_TRUE(Tap("Winter_Root"));
    ASSERT_TRUE(WaitForDialog<PopupMissingResources>());
    ASSERT_TRUE(Tap("ButtonNo"));
    // Saying no leads back to the choice, with nothing spent.
    ASSERT_TRUE(WaitForDialog<PopupEnvironmentSelection>());
    EXPECT_EQ(Owned(Resource::HappyStars), 2);

    ASSERT_TRUE(Tap("Winter_Root"));
    ASSERT_TRUE(WaitForDialog<PopupMissingResources>());
    ASSERT_TRUE(Tap("ButtonYes"));
    ASSERT_TRUE(WaitForArrival(Environments::kWinter));
    EXPECT_EQ(Owned(Resource::HappyStars), 0);
    EXPECT_EQ(Owned(Resource::Gem), 2);
}

// Nobody has even seen the chest when a new game makes them.
TEST(FirstLand, ItsGoodsAreNoNewsWhenTheyAreThereFromTheStart)
{
    Player player;
    ASSERT_TRUE(player.WaitForMenu());
    GlobalGameObjects::PlayerStats()->SetLevel(3);              // all that a barrow waits for besides the farm
    auto* barrow = Copy(AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("shopitems", "ItemBarrow"))->Get<ShopItem>();
    // Initialize is what finds out whether the barrow is locked, so the level has to be set
    // before.
    barrow->Initialize("ItemBarrow"_item);
    EXPECT_FALSE(barrow->IsLocked());
    EXPECT_FALSE(barrow->hasUnseenUnlock);
}
