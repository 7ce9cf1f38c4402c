// What the shop sells, at work on the pasture: each item does what its description says, and is paid.
#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Sprite.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ItemSelectionInputHandler.h"
#include "Scripts/Items/DecayHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Menu/Popups/PopupYesNoPriceText.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/Hats.h"
#include "Scripts/Sheep/States/StateDying.h"
#include "Scripts/Sheep/States/StateSleeping.h"
#include "Scripts/Shop/DiscountManager.h"
#include "Scripts/Shop/ItemEnum.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopItemCategoryRelations.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Tests/Play/ShopInHand.h"

using enum ItemEnum;
using Category = ShopItem::ShopItemCategory;

// Uses the items through ShopInHand and compares purse, flock and pasture before and after. Sheep
// items go through Use, things to put down through Place, which counts how many objects of a type
// were added and keeps score of accepted and declined placements for the whole test. Because an
// item can cool down or cost more than is left, tests refill the purse and wait or reset the
// cooldown between uses. Otherwise a refusal could have another cause than the one being tested.
// The last tests let time run until DiscountManager makes an item cheaper.
class ShopItemsTest : public LivingPastureTest, protected ShopInHand
{
protected:
    // How many more of them there are then.
    int Place(ItemEnum item, ObjectPool::ObjectType type, Vector3 spot = { 0, 0, 4 })
    {
        const int before = ObjectPool::GetInstance().GetObjectCount(type);
        PutDown(item, spot, [&] { ++accepted; }, [&] { ++declined; });
        // A few frames for the new object to appear before it is counted. What stood there already
        // is subtracted, so a declined placement gives 0.
        player.Frames(5);
        return ObjectPool::GetInstance().GetObjectCount(type) - before;
    }

    int accepted = 0;
    int declined = 0;
};

TEST_F(ShopItemsTest, EveryItemIsDrawnNamedAndHasItsPlace)
{
    int shown = 0;
    for (const ShopItem* item : Shop().GetAllShopItems())
    {
        const std::string name = item->name();
        EXPECT_TRUE(item->icon) << name;
        EXPECT_LE(item->itemPrice.size(), 2) << name;
        // Items of these categories are left out of the checks on texts and type, and out of the
        // count; icon and price are checked for them as well.
        if (item->category == Category::kNone || item->category == Category::kCheat || item->category == Category::kTree)
            continue;
        ++shown;
        for (const std::string& key : { item->displayName, item->description })
            EXPECT_NE(kzutil::Language::Get(key), key) << name;
        EXPECT_NE(item->itemType, ShopItem::ShopItemType::kUndefined) << name;
    }
    EXPECT_GT(shown, 90);
    // What a new player finds there.
    for (const ItemEnum item : { ItemBuySheep, ItemScissors, ItemFence001, ItemColorWhite, ItemHatNone })
        EXPECT_FALSE(Shop().IsItemLocked(item)) << NameOf(item);
    for (const ItemEnum item : { ItemApple, ItemGoblet, PlaceHolder })
        EXPECT_TRUE(Shop().IsItemLocked(item)) << NameOf(item);
    EXPECT_GT(Shop().GetNumberOfAvailableItemsForCategory(Category::kSheepItem), Shop().GetNumberOfAvailableItemsForCategory(Category::kSheepColor));
    // A category without a list gives null and not an empty list, so callers have to check.
    EXPECT_EQ(Shop().GetAvailableItemsForCategory(Category::kBackground), nullptr);
    EXPECT_EQ(ShopItemCategoryRelations::GetChildCategorysFor(Category::kDecoObjects),
        (std::vector{ Category::kFarm, Category::kPirate, Category::kWildWest, Category::kWinter }));
    // Item has just unlocked both, so the lock by environment is a separate one that unlocking
    // doesn't lift.
    EXPECT_TRUE(Item(ItemIceSculpture).IsLockedByEnvironment());
    EXPECT_FALSE(Item(ItemBarrow).IsLockedByEnvironment());
}

TEST_F(ShopItemsTest, SheepGetWhatTheyAreGiven)
{
    FillPurse();
    FlockSheep& sheep = NewSheep();
    struct
    {
        ItemEnum item;
        // Refers to the sheep's own value and doesn't copy it, so that reading it after Use shows
        // the effect.
        const SheepValue& value;
    } cases[] = {
        { ItemApple, sheep.food }, { ItemBlackberry, sheep.food }, { ItemWater, sheep.water }, { ItemMilkBottle, sheep.water }, { ItemCoffee, sheep.energy },
        { ItemHotWaterBottle, sheep.heat }, { ItemInjection, sheep.health }, { ItemPerfume, sheep.love },
    };
    for (const auto& one : cases)
    {
        // Set anew in each round, as several items act on the same value. From -30 up to -12 or
        // more means that each has to bring at least 18.
        const_cast<SheepValue&>(one.value).setValue(-30);
        player.Frames(1);
        const int worth = Worth();
        Use(one.item, sheep);
        EXPECT_GE(one.value.value(), -12) << NameOf(one.item);
        EXPECT_LT(Worth(), worth) << NameOf(one.item);
        // Time for the sheep to finish with one item before it gets the next. It must be in some
        // state afterwards, not stuck without one.
        player.LookAway(9);
        EXPECT_TRUE(StateOf(sheep).GetCurrentState()) << NameOf(one.item);
        FillPurse();
    }
}

TEST_F(ShopItemsTest, OnlyAWholeParrotEats)
{
    FillPurse();
    ASSERT_TRUE(player.TravelTo(Environments::kPirate));
    const SceneObject* parrot = ObjectPool::Spawn(ObjectPool::ObjectType::kPropParrot, Vector3(0, 0, 3));
    // The whole parrot comes first and shows that feeding works and costs something. Only then
    // does the unchanged purse of the broken one mean a refusal.
    for (const bool broken : { false, true })
    {
        parrot->Get<DecayHandler>()->setDecayValue(broken ? 0.f : 1.f);
        player.Wait(1);
        const int worth = Worth();
        Item(ItemBlackberry).ActivateItem(parrot->Get<InputHandler>(), false);
        // One check for both rounds: the purse stays the same exactly when the parrot is broken.
        EXPECT_EQ(Worth() == worth, broken);
        // Otherwise the broken parrot might be refused just because the berry is still cooling
        // down, and the test would prove nothing.
        Item(ItemBlackberry).ResetCooldown();
    }
}

TEST_F(ShopItemsTest, SheepAreDressedPaintedAndShorn)
{
    FillPurse();
    FlockSheep& sheep = NewSheep();
    FlockSheep& lamb = NewLamb({ 2, 0, 3 });
    const auto& look = *sheep.Get<BaseAnimationController>();
    Use(ItemHatPirate, sheep);
    Use(ItemHatViking, lamb);
    EXPECT_EQ(look.GetHatSprite(), HatSpriteProvider::Hat::kHatPirate);
    EXPECT_EQ(lamb.Get<BaseAnimationController>()->GetHatType(), AnimatedSprite::HatType::kHelmet);
    // Taken after the first hat was paid, so that only a second payment for the same hat would
    // show.
    const int petals = Held(Resource::Petal);
    Use(ItemHatPirate, sheep);                          // it wears it already
    EXPECT_EQ(Held(Resource::Petal), petals);
    Use(ItemHatNone, sheep);
    EXPECT_EQ(look.GetHatSprite(), HatSpriteProvider::Hat::kHatNone);

    player.Wait(4);
    FillPurse();
    Use(ItemColorBlue, sheep);
    EXPECT_TRUE(player.WaitUntil([&] { return look.GetWoolColorType() == SheepColor::kBlue; }, 10));

    player.Wait(4);
    sheep.Get<WoolSizeController>()->SetWoolSize(WoolSizeController::WoolSize::kSizeMinimum, false);
    player.Wait(1);
    // What happens to the lamb isn't checked by itself. What matters is that trying it there
    // doesn't keep the scissors from working on the sheep right after.
    Use(ItemScissors, lamb);
    Use(ItemScissors, sheep);
    EXPECT_TRUE(player.WaitUntil([&] { return sheep.GetWoolSize() == WoolSizeController::WoolSize::kSizeNone; }, 10));
    // Measured once for two refusals: a sheep already shorn can't be shorn again, and a dying one
    // gets no hat. Neither may cost anything.
    const int worth = Worth();
    Use(ItemScissors, sheep);
    EXPECT_EQ(Worth(), worth);
    StateOf(sheep).Force<StateDying>();
    Use(ItemHatPirate, sheep);
    EXPECT_EQ(Worth(), worth);
}

TEST_F(ShopItemsTest, ASleepingSheepIsWokenForItsCoffee)
{
    FillPurse();
    FlockSheep& sheep = NewSheep();
    sheep.energy.setValue(-60);
    StateOf(sheep).Force<StateSleeping>();
    player.Wait(3);
    const int worth = Worth();
    const float energy = sheep.energy.value();
    Use(ItemCoffee, sheep);
    EXPECT_LT(Worth(), worth);
    // Paid at once, but not drunk yet: the sheep has to wake up first. The energy is therefore
    // still the same here, and rises by more than 40 only in the seconds that follow.
    EXPECT_EQ(sheep.energy.value(), energy);
    EXPECT_TRUE(player.WaitUntil([&] { return sheep.energy.value() > energy + 40; }, 20));
}

TEST_F(ShopItemsTest, TheGobletHealsTheWholeFlock)
{
    FillPurse();
    std::vector<FlockSheep*> flock = { &NewSheep(), &NewSheep({ 2, 0, 4 }), &NewLamb({ -2, 0, 4 }) };
    for (FlockSheep* sheep : flock)
        sheep->water.setValue(-60);
    const int gems = Held(Resource::Gem);
    Use(ItemGoblet, *flock[0]);
    player.Wait(1);
    for (const FlockSheep* sheep : flock)
        EXPECT_GE(sheep->water.value(), sheep->water.defaultValue - 1);
    // Five gems in all, not for each of the three sheep.
    EXPECT_EQ(Held(Resource::Gem), gems - 5);
    player.Wait(8);
    EXPECT_EQ(ObjectPool::GetInstance().GetObjectCount(ObjectPool::ObjectType::kParticleGoblet), 0);
}

TEST_F(ShopItemsTest, ThingsComeToStandAndSheepJoinTheFlock)
{
    FillPurse();
    using Type = ObjectPool::ObjectType;
    EXPECT_EQ(Place(ItemFence001, Type::kPropFence), 1);
    // A fixed amount, so it depends on what FillPurse leaves in the purse as well as on the price
    // of the fence.
    EXPECT_EQ(Held(Resource::Wood), 9);
    EXPECT_EQ(Place(ItemBuySheep, Type::kSheepBaby, { -1, 0, 3 }), 1);
    EXPECT_EQ(accepted, 2);

    // The price follows the flock: 1 with just the lamb there, 10 once there are three.
    EXPECT_EQ(Item(ItemBuySheep).itemPrice[0].amount, 1);
    NewSheep();
    NewSheep({ 2, 0, 3 });
    EXPECT_EQ(Item(ItemBuySheep).itemPrice[0].amount, 10);
    player.Wait(11);                                    // it cools down
    // The flock has three by now, so it is full. As the cooldown is over and the purse still had
    // enough, only that can be the reason for declining.
    GlobalGameObjects::FlockManager()->setMaxSheep(3);
    const int worth = Worth();
    EXPECT_EQ(Place(ItemBuySheep, Type::kSheepBaby), 0);
    EXPECT_EQ(declined, 1);
    EXPECT_EQ(Worth(), worth);
    // The player is told why, instead of nothing happening.
    EXPECT_TRUE(PopupQueue::currentlyOpenPopupParameters());
}

TEST_F(ShopItemsTest, ASheepCostsWhatItsTagSaid)
{
    NewSheep();
    // Two rounds, because the second lamb can be the object that the first left in the pool, and
    // it mustn't be paid for differently.
    for (const char* lamb : { "a new one", "one that was there before" })
    {
        FillPurse();
        // Read before buying. The new lamb raises the price, and charging after it has joined
        // would take the higher one.
        const int price = Item(ItemBuySheep).itemPrice[0].amount;
        const int stars = Held(Resource::HappyStars);
        const int worth = Worth();
        ASSERT_EQ(Place(ItemBuySheep, ObjectPool::ObjectType::kSheepBaby), 1) << lamb;
        EXPECT_EQ(Held(Resource::HappyStars), stars - price) << lamb;
        // The whole purse falls by the same amount as the stars, so nothing else was taken along
        // with them.
        EXPECT_EQ(Worth(), worth - price) << lamb;
        EXPECT_GT(Item(ItemBuySheep).itemPrice[0].amount, price) << lamb;
        // The newest is the last in the flock. With it gone the flock is as large as before, so
        // the second round starts under the same conditions.
        ObjectPool::GetInstance().TryToPoolObject(Flock().back()->object(), true);
        Item(ItemBuySheep).ResetCooldown();
    }
}

TEST_F(ShopItemsTest, SeedsComeUpAroundTheirSpot)
{
    FillPurse();
    using Type = ObjectPool::ObjectType;
    // Has to be asked before Place, since Item uses the pointer without a check.
    if (!Shop().GetItem(ItemGrassSeedling))
        GTEST_SKIP() << "there are no seeds to buy";
    EXPECT_EQ(Place(ItemTreeSeedling, Type::kPropTreeSeedling, { 3, 0, 5 }), 1);
    const int seedlings = Place(ItemGrassSeedling, Type::kConsumableGrassSeedling, { -3, 0, 5 });
    EXPECT_GE(seedlings, 1);
    EXPECT_LE(seedlings, 2);
}

TEST_F(ShopItemsTest, TheWateringCanLeavesPuddles)
{
    FillPurse();
    using Type = ObjectPool::ObjectType;
    EXPECT_EQ(Place(ItemWateringCan, Type::kConsumableWateringCan), 1);
    // Place has already seen the can standing. By now it has to be used up and gone, with its
    // water left on the ground.
    player.Wait(9);
    EXPECT_EQ(ObjectPool::GetInstance().GetObjectCount(Type::kConsumableWateringCan), 0);
    EXPECT_GE(ObjectPool::GetInstance().GetObjectCount(Type::kPuddlePuddle), 1);
}

TEST_F(ShopItemsTest, SkippingACooldownIsPaidInFull)
{
    const FlockSheep& sheep = NewSheep();
    ResourceManager& purse = *GlobalGameObjects::ResourceManager();
    ShopItem& water = Item(ItemWater);
    // Priced in gems, so that the skip and the water draw on the same resource: 1 + 5 makes 6.
    water.itemPrice = { { Resource::Gem, 5 } };
    // Five gems would pay for either the skip or the water, but not for both, so nothing may be
    // taken. With six both go through, and none are left.
    for (const int gems : { 5, 6 })                     // one for the skip, five for the water
    {
        // Emptied first, so that the purse holds exactly the number of the case.
        purse.UseResource(Resource::Gem, Held(Resource::Gem), false);
        purse.AddResource(Resource::Gem, gems, false);
        // While it cools down, using it brings up the question whether to pay for the skip.
        water.StartCooldown(0);
        Use(ItemWater, sheep);
        ASSERT_TRUE(player.WaitUntil([] { return PopupQueue::PopupCurrentlyActive<PopupYesNoPriceText>(); }, 3));
        // The cast is unchecked and relies on the ASSERT above, which made sure that this kind of
        // popup is open. The callback is called directly in place of a tap on the button.
        std::static_pointer_cast<PopupQueue::PopupYesNoPriceTextParameters>(PopupQueue::currentlyOpenPopupParameters())->CallbackConfirm();
        EXPECT_EQ(Held(Resource::Gem), gems == 6 ? 0 : gems);
        player.Back();
        player.Wait(2);
    }
}

TEST_F(ShopItemsTest, NowAndThenOneItemIsCheaper)
{
    DiscountManager& discounts = *GlobalGameObjects::DiscountManager();
    const auto amountsOf = [](const ShopItem& item) {
        std::vector<int> amounts;
        for (const CurrencyPrices& price : item.itemPrice)
            amounts.push_back(price.amount);
        return amounts;
    };
    // Kept for all items, since it isn't known beforehand which one will become cheaper.
    std::map<const ShopItem*, std::vector<int>> before;
    for (ShopItem* item : Shop().GetAllShopItems())
    {
        before[item] = amountsOf(*item);
        if (item->IsLocked())
            item->AddCharges(1, false);                 // to be used, but not to be bought
    }
    ASSERT_TRUE(player.WaitUntil([&] { return discounts.currentDiscountItem(); }, 200));
    // Refers to the shop's item, not to the discount, so it can still be read at the end, when
    // there is no current one any more.
    const ShopItem& item = *discounts.currentDiscountItem();
    EXPECT_FALSE(item.IsLocked());
    EXPECT_LT(amountsOf(item)[0], before[&item][0]);
    EXPECT_LE(item.cooldownDuration, 3);
    EXPECT_TRUE(discounts.ShouldFocusDiscountItem(item.category));
    discounts.OnPlayerLedTo(item.category);
    EXPECT_FALSE(discounts.ShouldFocusDiscountItem(item.category));
    // Stops the clock, as the exact comparison after five seconds shows. Switched on again, it has
    // to run out within 125 seconds.
    discounts.UpdateDiscountTimer(false);
    const float left = discounts.GetRemainingDiscountNormalizedTime();
    player.Wait(5);
    EXPECT_EQ(discounts.GetRemainingDiscountNormalizedTime(), left);
    discounts.UpdateDiscountTimer(true);
    ASSERT_TRUE(player.WaitUntil([&] { return !discounts.currentDiscountItem(); }, 125));
    // All amounts of the price must be back, not just the first one that was compared above.
    EXPECT_EQ(amountsOf(item), before[&item]);
}

TEST_F(ShopItemsTest, WhereOnlyTwoMayBeCheaperTheyTakeTurns)
{
    DiscountManager& discounts = *GlobalGameObjects::DiscountManager();
    // Only these two remain as candidates. Item unlocks both on the way, which they need, as
    // locked items don't get cheaper.
    for (ShopItem* item : Shop().GetAllShopItems())
        item->allowDiscount = item == &Item(ItemFence001) || item == &Item(ItemStone001);
    std::vector<const ShopItem*> cheaper;
    discounts.OnDiscountChanged.Add([&](bool begins) {
        // The event also comes when a discount ends; only the beginnings are collected.
        if (begins)
            cheaper.push_back(discounts.currentDiscountItem());
    });
    // Long enough for at least three discounts, which the ASSERT makes sure of; with fewer there
    // would hardly be any turns to compare.
    player.LookAway(1500);
    ASSERT_GE(cheaper.size(), 3u);
    for (size_t i = 1; i < cheaper.size(); ++i)
        EXPECT_NE(cheaper[i], cheaper[i - 1]);
}

TEST_F(ShopItemsTest, WhatIsntSoldInTheNextLandIsNoLongerCheaperThere)
{
    const DiscountManager& discounts = *GlobalGameObjects::DiscountManager();
    const ShopItem& barrow = Item(ItemBarrow);
    // With a single candidate the discount can only fall on the barrow, whose sale depends on the
    // land.
    for (ShopItem* item : Shop().GetAllShopItems())
        item->allowDiscount = item == &barrow;
    ASSERT_TRUE(player.WaitUntil([&] { return discounts.currentDiscountItem(); }, 200));
    ASSERT_TRUE(player.TravelTo(Environments::kWinter));
    player.Frames(2);
    // It ends with the journey, long before its time would have run out.
    EXPECT_EQ(discounts.currentDiscountItem(), nullptr);
}

// Wherever the player has left its list.
TEST_F(ShopItemsTest, TheOpeningShopShowsOnceWhatIsCheaper)
{
    ShopHud& shop = *GlobalGameObjects::ShopHud();
    const DiscountManager& discounts = *GlobalGameObjects::DiscountManager();
    shop.EnableShop();
    const struct { ItemEnum item; Category list; } cases[] = { { ItemFabergeEgg, Category::kDecoObjects }, { ItemHatCowboy, Category::kSheepItem },
        { ItemHatPirate, Category::kSheepColor }, { ItemCoffee, Category::kSheepHat } };
    for (const auto& [name, list] : cases)
    {
        const ShopItem& item = Item(name);
        for (ShopItem* other : Shop().GetAllShopItems())
        {
            // Unlocked, so that the lists are long enough to scroll and the item can be out of
            // view at all.
            other->Unlock(false);                       // the others stay below
            other->allowDiscount = other == &item;
        }
        const auto lookElsewhere = [&] {
            shop.ChangeCategory(list);
            ItemSelectionInputHandler& strip = *shop.GetCurrentItemSelectionInputHandler();
            // Goes to where the item isn't in view: the top if it belongs to the open list,
            // otherwise the far end. The check before each opening fails if that didn't work.
            item.category == list ? strip.MoveToTop() : strip.ShowItem(strip.CategoryShopItems.back()->itemIdentifier, false);
        };
        const auto isShown = [&] {
            const SceneObject* badge = shop.GetCurrentItemSelectionInputHandler()->object()->FindNamed("_discount");
            // The badge can be missing, switched off, or scrolled out of view, and each of these
            // counts as not shown.
            return badge && badge->activeInTree() && Helper::IsPointOnScreen(player.PlaceOf(badge));
        };
        lookElsewhere();
        // Second by second, because the discount has to be on this very item and must still be
        // running when the shop opens. One from the round before may have to end first.
        for (int seconds = 0; seconds < 500 && discounts.currentDiscountItem() != &item; ++seconds)
            player.LookAway(1);
        ASSERT_EQ(discounts.currentDiscountItem(), &item) << NameOf(name);
        // The first opening leads the player to the item. The second, with the same discount still
        // on, leaves the list where it was.
        for (const bool isFirst : { true, false })
        {
            EXPECT_FALSE(isShown()) << NameOf(name);
            shop.OpenShop();
            player.Wait(1);
            EXPECT_EQ(isShown(), isFirst) << NameOf(name);
            // Scrolled away again before closing, so that the next opening doesn't show the badge
            // merely because it was left in view.
            lookElsewhere();
            shop.CloseShop();
            player.Wait(1);
        }
    }
}
