// From the first look at the chest to things that were bought, by touches alone.
#include "Engine/Core/Scenes.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/CategorySelectionInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ItemSelectionInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceablePropInputHandler.h"
#include "Scripts/Shop/ShopHud/CategoryTab.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopHud/ShopHudItem.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/ItemNames.h"
#include "Tests/Play/LivingPasture.h"

using Category = ShopItem::ShopItemCategory;

// Plays a purchase through from the chest to the sheep that was bought and then shorn. TapTab
// decides which strip PlaceOf looks in, so the tab has to be chosen before an item is looked up.
// What a touch did is read from the flock and the purse.
class ShoppingTest : public LivingPastureTest
{
protected:
    void TapTab(Category category)
    {
        player.Tap(shop->GetCategoryInputHandler()->GetCategoryTabForCategory(category)->object());
        player.Wait(0.5f);
    }
    // Scrolled to where a finger reaches it.
    Vector2 PlaceOf(ItemEnum item) const
    {
        ItemSelectionInputHandler& strip = *shop->GetCurrentItemSelectionInputHandler();
        // The scroll comes before the icon's position is read, or the drag would start where the
        // icon used to be.
        strip.ShowItem(item, false);
        return player.PlaceOf(strip.GetShopHudItemForShopItem(ShopItemHolder::GetInstance()->GetItem(item))->object()->FindNamed("_iconSprite"));
    }
    static int Owned(Resource resource) { return GlobalGameObjects::ResourceManager()->ResourceAmounts().at(resource); }

    Ref<ShopHud> shop = GlobalGameObjects::ShopHud();
};

TEST_F(ShoppingTest, ANewPlayerBuysASheepAndShears)
{
    const FlockSheep& first = NewSheep({ 0, 0, 3 });
    player.Wait(1);
    player.Tap(shop->GetChest()->FindNamed("front"));
    player.Wait(0.6f);
    ASSERT_TRUE(shop->IsShopOnScreen());

    // Dragged out, it stands on the pasture until the player agrees.
    const int stars = Owned(Resource::HappyStars);
    player.Drag(PlaceOf("ItemBuySheep"_item), { 850, 130 });
    player.Wait(0.5f);
    EXPECT_TRUE(PlaceablePropInputHandler::currentlyPlaced());
    EXPECT_FALSE(shop->IsShopOnScreen());
    player.Tap(Scenes::Named("Button_Accept"));
    player.Wait(1);
    // The sheep from NewSheep and the bought one make two.
    EXPECT_EQ(Flock().size(), 2);
    // Compared as less, not as an amount, so the test holds whatever a sheep costs.
    EXPECT_LT(Owned(Resource::HappyStars), stars);
    EXPECT_TRUE(shop->IsShopOnScreen());

    TapTab(Category::kSheepItem);
    // Read anew, since the sheep has already lowered the purse. The scissors go straight onto the
    // first sheep and need no Accept.
    const int before = Owned(Resource::HappyStars);
    player.Drag(PlaceOf("ItemScissors"_item), player.PlaceOf(first.object()), 1);
    player.Wait(1);
    EXPECT_LT(Owned(Resource::HappyStars), before);
    EXPECT_TRUE(shop->IsShopOnScreen());
    player.Back();
    player.Wait(0.5f);
    EXPECT_FALSE(shop->shopVisible);
}
