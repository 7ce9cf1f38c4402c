// The shop's tabs and strips under the player's finger: looking through them, and carrying items to the pasture.
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Platform/ScriptedInput.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/HighlightProperties.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputHandlers/CursorInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/CategorySelectionInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ItemSelectionInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ShopGamePadInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceablePropInputHandler.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Shop/ShopHud/CategoryTab.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopHud/ShopHudItem.h"
#include "Scripts/Shop/ShopItems/ItemPlaceable.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/ItemNames.h"
#include "Tests/Play/LivingPasture.h"

using Category = ShopItem::ShopItemCategory;

// Any sheep takes it. It notes who did.
class Treat : public ShopItem
{
public:
    std::vector<std::string> eaters;
    int excuses = 0;

    void ActivateItem(InputHandler* target, bool isForFree) override
    {
        // The callback notes the eater and, by the comma operator, returns 1 in the same
        // statement. It is handed to BuyItem rather than run here, so a name is noted only if the
        // purchase calls it.
        BuyItem([this, target] { return eaters.push_back(target->name()), 1; }, {}, isForFree, target->object());
    }
    int GetHighlightBitMask() const override { return HighlightProperties::HIGHLIGHT_SHEEP_ADULT; }
    void ShowWhyNot() override { ++excuses; }

private:
    static const ComponentClass<Treat> registered;
};
const ComponentClass<Treat> Treat::registered = ComponentClass<Treat>("Treat").Base<ShopItem>();

// Opens the shop on a strip of nine equal treats in place of the game's own items, so that a test
// knows each tile and its price. Carry and Drop are the two halves of a drag; between them a test
// can look at what happens while the finger is still down.
class ShopStripTest : public LivingPastureTest
{
protected:
    static constexpr int kTreats = 9;                   // more than the screen is high

    ShopStripTest()
    {
        ResourceManager* resources = GlobalGameObjects::ResourceManager();
        // A treat costs one wool and no test here buys more than three, so five are enough.
        resources->AddResource(Resource::Wool, 5, false);
        shop->EnableShop();
        strip->CategoryShopItems.clear();
        for (int i = 0; i < kTreats; ++i)
        {
            auto* treat = SceneObject::Create("Treat" + std::to_string(i))->Add<Treat>();
            treat->category = Category::kSheepItem;
            treat->icon = resources->GetShopResourceIcon(Resource::Wool);
            treat->itemPrice = { { Resource::Wool, 1 } };
            // Order and identifier follow the index: treat 0 stands first, and ShowItem finds a
            // treat by its number.
            treat->sortingOrder = i;
            treat->itemIdentifier = static_cast<ItemEnum>(i);
            treat->Unlock(false);
            // Comes after Unlock, so that whatever Unlock leaves in this flag, the treats don't
            // count as news.
            treat->hasUnseenUnlock = false;
            strip->CategoryShopItems.push_back(treat);
            treats.push_back(treat);
        }
        strip->RenewItems();
        player.Wait(0.5f);
        player.Tap(shop->GetChest()->FindNamed("front"));
        player.Wait(1);
    }

    // The index is that of treats, not the place in the strip, which differs once something is
    // locked or added. The place is asked anew at each call, as tiles move when the strip scrolls.
    Vector2 PlaceOf(int treat) const { return player.PlaceOf(strip->GetShopHudItemForShopItem(treats[static_cast<size_t>(treat)])->object()->FindNamed("_iconSprite")); }
    static int Wool() { return GlobalGameObjects::ResourceManager()->ResourceAmounts().at(Resource::Wool); }
    // Held over that place, after a way there.
    void Carry(Vector2 from, Vector2 to, int frames = 20)
    {
        ScriptedInput::PressFinger(1, from);
        player.Frames(2);
        for (int i = 1; i <= frames; ++i)
        {
            // Equal steps, so frames sets the speed: 200 pixels in 20 frames are 10 a frame, in
            // 300 frames less than one. At i = frames the fraction is 1 and the finger is exactly
            // at the goal, where it stays down until Drop.
            ScriptedInput::MoveFinger(1, from + (to - from) * (static_cast<float>(i) / static_cast<float>(frames)));
            player.Frames(1);
        }
        player.Frames(2);
    }
    void Drop()
    {
        ScriptedInput::LiftFinger(1);
        player.Wait(1);
    }
    // Whatever was carried, the shop is back and nothing hangs in the air.
    void ExpectAllBack()
    {
        EXPECT_GT(shop->GetCurrentWidth(), 0);
        EXPECT_FALSE(Scenes::Named("_ItemDrag"));
        EXPECT_FALSE(strip->GetIsPlacingProp());
    }

    Ref<ShopHud> shop = GlobalGameObjects::ShopHud();
    // Members are initialised in the order of their declaration, and this one reads shop, so it
    // has to stay below it.
    Ref<ItemSelectionInputHandler> strip = shop->GetCurrentItemSelectionInputHandler();
    std::vector<Ref<Treat>> treats;
};

TEST_F(ShopStripTest, AnItemIsDraggedOntoASheepAndPaid)
{
    const FlockSheep& sheep = NewSheep();
    Treat& treat = *treats[0];
    // First dropped where no sheep stands, which must cost nothing, then on the sheep for one
    // wool. Both times the shop makes room while the item is carried.
    for (const bool onSheep : { false, true })
    {
        const int before = Wool();
        Carry(PlaceOf(0), onSheep ? player.PlaceOf(sheep.object()) : Vector2(1200, 60));
        EXPECT_EQ(shop->GetCurrentWidth(), 0);
        EXPECT_TRUE(strip->GetIsPlacingProp());
        Drop();
        EXPECT_EQ(treat.eaters.size(), onSheep ? 1 : 0);
        EXPECT_EQ(Wool(), before - (onSheep ? 1 : 0));
        ExpectAllBack();
    }
    EXPECT_EQ(treat.eaters, std::vector<std::string>{ sheep.name() });
}

// Below the tabs, right beside the list.
TEST_F(ShopStripTest, AnItemIsBroughtToWhoStandsBesideTheChest)
{
    const FlockSheep& sheep = NewSheep(Helper::GetWorldPositionForScreenPosition({ 210, 140 }));
    // Switched off so that the sheep stays where it was put; the cases below depend on its place.
    MindOf(sheep).setEnabled(false);
    strip->ShowItem(treats[kTreats - 2]->itemIdentifier, false);
    const Vector2 near = PlaceOf(kTreats - 2);
    const Vector2 above = PlaceOf(kTreats - 4);
    const Vector2 onSheep(210, 190);
    // The sheep stands so close to the list that one movement may mean scrolling or carrying. rest
    // is how long the finger is held still before the check: from above to the sheep in 20 frames
    // scrolls, but with 0.3 seconds of rest it brings the item. The last case goes 200 up for 130
    // aside and still counts as scrolling.
    const struct { Vector2 from; Vector2 to; int frames; float rest; bool isBrought; } cases[] = {
        { near, { 210, 130 }, 20, 0, true }, { near, { 190, 250 }, 20, 0, true }, { above, onSheep, 20, 0.3f, true },
        // Scrolls: quick, slow, held in the list, held beside the sheep, slanted.
        { above, onSheep, 20, 0, false }, { above, onSheep, 300, 0, false }, { above, { 150, 190 }, 20, 0.3f, false }, { above, { 190, 60 }, 20, 0.3f, false },
        { near, near + Vector2(130, 200), 20, 0, false },
    };
    for (const auto& [from, to, frames, rest, isBrought] : cases)
    {
        // near and above were measured with this item shown, so the strip is put back there before
        // each case; the one before may have scrolled it.
        strip->ShowItem(treats[kTreats - 2]->itemIdentifier, false);
        Carry(from, to, frames);
        player.Wait(rest);
        EXPECT_EQ(strip->GetIsPlacingProp(), isBrought) << from.y << " to " << to.x << " " << to.y << " in " << frames;
        const int before = Wool();
        Drop();
        EXPECT_EQ(Wool(), before - (isBrought ? 1 : 0));
        ExpectAllBack();
        player.Wait(2);                                 // what was scrolled glides on
    }

    // Now the sheep stands behind the list itself. The rest that brought the item before must not
    // bring it to someone the player can't see.
    sheep.transform()->setPosition(Helper::GetWorldPositionForScreenPosition({ 125, 140 }));
    strip->ShowItem(treats[kTreats - 2]->itemIdentifier, false);
    Carry(above, { 190, 185 });
    player.Wait(0.3f);
    EXPECT_FALSE(strip->GetIsPlacingProp()) << "the list hides it";
    Drop();
}

TEST_F(ShopStripTest, TheWheelScrollsItAndNotTheView)
{
    // Gives two answers: whether the strip moved by more than 5 pixels, and whether the camera
    // moved at all. The turns of 2 and -4 add up to -2, so that they don't simply cancel out.
    const auto turn = [&](Vector2 mouse) {
        const float tile = PlaceOf(5).y;
        const float view = Camera::Game()->transform()->position().z;
        ScriptedInput::MoveMouse(mouse);
        ScriptedInput::TurnWheel(2);
        player.Wait(1);
        ScriptedInput::TurnWheel(-4);
        player.Wait(1);
        return std::pair(std::abs(PlaceOf(5).y - tile) > 5, Camera::Game()->transform()->position().z != view);
    };
    EXPECT_EQ(turn(PlaceOf(0)), std::pair(true, false));
    EXPECT_EQ(turn({ 700, 300 }), std::pair(false, true));
}

TEST_F(ShopStripTest, ATappedItemIsUsedByTheNextTapInTheWorld)
{
    const FlockSheep& sheep = NewSheep();
    for (const int frames : { 1, 5 })
    {
        player.Tap(PlaceOf(1));
        player.Wait(0.5f);
        EXPECT_EQ(shop->GetCurrentWidth(), 0);
        ScriptedInput::PressFinger(1, player.PlaceOf(sheep.object()));
        player.Frames(frames);
        Drop();
        ExpectAllBack();
    }
    EXPECT_EQ(treats[1]->eaters.size(), 2);

    player.Tap(PlaceOf(1));
    player.Wait(0.5f);
    // Back puts the waiting item away, so the tap on the sheep afterwards uses nothing and the
    // count stays at two.
    player.Back();
    player.Wait(0.5f);
    ExpectAllBack();
    player.Tap(player.PlaceOf(sheep.object()));
    player.Wait(1);
    EXPECT_EQ(treats[1]->eaters.size(), 2);
}

TEST_F(ShopStripTest, WhatThePlayerCannotHaveStaysInTheStrip)
{
    Treat& treat = *treats[0];
    // These values leave the treat locked, which puts it behind the others; hence the ShowItem
    // below, which scrolls it into view before it is touched.
    treat.RestoreFromSavegame(true, 0, 1, 0);
    strip->RenewItems();                                // it is the last one now
    player.Frames(1);
    strip->ShowItem(treat.itemIdentifier, false);
    player.Wait(1);
    Carry(PlaceOf(0), { 800, 400 });
    EXPECT_GT(shop->GetCurrentWidth(), 0);
    Drop();
    EXPECT_EQ(treat.excuses, 1);                        // told once, however long the finger moves
    player.Tap(PlaceOf(0));
    EXPECT_EQ(treat.excuses, 2);
    ExpectAllBack();
}

TEST_F(ShopStripTest, ADragThatIsCutShortGivesEverythingBack)
{
    const FlockSheep& sheep = NewSheep();
    Carry(PlaceOf(0), player.PlaceOf(sheep.object()));
    // Closed while the item hangs over the sheep and the finger is still down. The drag has to end
    // here and take back its request to keep the shop away, so that lifting the finger over the
    // sheep later buys nothing.
    shop->CloseShop();
    player.Wait(1);
    EXPECT_FALSE(shop->IsShopMovedOutOfScreen());
    Drop();
    shop->OpenShop();
    player.Wait(1);
    ExpectAllBack();
    EXPECT_TRUE(treats[0]->eaters.empty());
}

// The panel is still under the finger for a moment.
TEST_F(ShopStripTest, AQuickFingerDoesntOpenWhatTheChestCloses)
{
    const Vector2 tile = PlaceOf(0);
    // Frames between the tap on the chest and the one on the tile; with 0 the second follows at
    // once. Each round ends by opening the shop again, so that the next one starts alike.
    for (const int frames : { 0, 1, 2, 5 })
    {
        player.Tap(shop->GetChest()->FindNamed("front"));
        player.Frames(frames);
        player.Tap(tile);
        player.Wait(1);
        EXPECT_FALSE(shop->shopVisible) << frames;
        EXPECT_LT(player.PlaceOf(strip->object()).x, 0) << frames;
        player.Tap(shop->GetChest()->FindNamed("front"));
        player.Wait(1);
        ExpectAllBack();
    }
}

// Clocks count in coarse steps then.
TEST_F(ShopStripTest, AFlickGoesAsFarAfterAMonthWithoutARestart)
{
    const Transform& tile = *strip->GetShopHudItemForShopItem(treats[0])->transform();
    // Returns how far the strip glides by itself in the second after the release. Starting from
    // the top each time makes the two flicks comparable.
    const auto flick = [&] {
        strip->MoveToTop();
        player.Wait(1);
        player.Throw({ 150, 300 }, { 150, 360 });
        player.Frames(1);
        const float released = tile.position().y;
        player.Wait(1);
        return tile.position().y - released;
    };
    const float far = flick();
    // Without this a strip that doesn't glide at all would pass, as 0 is near 0.
    EXPECT_GT(std::abs(far), 0.1f);
    Time::SetScale(15);
    // 40 * 86400 / 5 = 691200 steps of 5 seconds make 3456000 seconds. A clock kept in a 32-bit
    // float could then count only in quarters of a second, far longer than a frame.
    for (int i = 0; i < 40 * 86400 / 5; ++i)
        Time::Advance(5);
    Time::SetScale(1);
    EXPECT_NEAR(flick(), far, 0.1f * std::abs(far));
}

TEST_F(ShopStripTest, AFingerThatComesAsAnotherClosesTheShopLeavesItClosed)
{
    const Vector2 tile = PlaceOf(0);
    ScriptedInput::PressFinger(2, player.PlaceOf(shop->GetChest()->FindNamed("front")));
    player.Frames(3);
    ScriptedInput::LiftFinger(2);
    // No frame passes between lifting finger 2 and this press, so the game meets both at once: the
    // tap that closes the shop and a touch on a tile of the panel that is about to leave.
    ScriptedInput::PressFinger(1, tile);
    player.Frames(3);
    Drop();
    EXPECT_FALSE(shop->shopVisible);
    EXPECT_LT(player.PlaceOf(strip->object()).x, 0);
}

TEST_F(ShopStripTest, APadThatGoesLetsGoOfWhatItHeld)
{
    const int number = ScriptedInput::AttachPad("Pad");
    player.Frames(2);
    ScriptedInput::SetPad(number, PadControl::kRightBumper, 1);         // it wakes up
    player.Frames(2);
    ScriptedInput::SetPad(number, PadControl::kRightBumper, 0);
    player.Tap(shop->GetCategoryInputHandler()->GetCategoryTabForCategory(Category::kSheepItem)->object());
    ScriptedInput::SetPad(number, PadStick::kLeft, { -1, 0 });
    player.Frames(3);
    ScriptedInput::SetPad(number, PadStick::kLeft, {});
    player.Wait(0.5f);
    ScriptedInput::SetPad(number, PadControl::kAction1, 1);
    player.Frames(3);
    ASSERT_TRUE(strip->HasUserInput());
    // The pad goes with its button still down, so no release ever comes from it. That Back closes
    // the shop afterwards shows that the strip has let go.
    ScriptedInput::DetachPad(number);
    player.Wait(1);
    player.Back();
    player.Wait(1);
    EXPECT_FALSE(shop->shopVisible);
}

TEST_F(ShopStripTest, AThingToPlaceTakesTheFingerOver)
{
    auto* stone = SceneObject::Create("ItemStone001")->Add<ItemPlaceable>();
    stone->itemType = ShopItem::ShopItemType::kTypePlaceableItem;
    stone->poolType = ObjectPool::ObjectType::kPropStone;
    stone->icon = treats[0]->icon;
    // Below the 0 of the first treat, so the stone comes first in the strip.
    stone->sortingOrder = -1;
    stone->Initialize("ItemStone001"_item);
    stone->Unlock(false);
    strip->CategoryShopItems.push_back(stone);
    strip->RenewItems();
    player.Frames(2);
    const auto stones = [] { return ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kPropStone).size(); };
    const size_t before = stones();
    const Vector2 tile = player.PlaceOf(strip->GetShopHudItemForShopItem(stone)->object()->FindNamed("_iconSprite"));

    Carry(tile, { 700, 250 });
    PlaceablePropInputHandler* placement = PlaceablePropInputHandler::Current();
    ASSERT_TRUE(placement);
    // The placement has taken the finger over and the strip has given it up; if both held it, one
    // movement would place and scroll together.
    EXPECT_TRUE(placement->HasUserInput());
    EXPECT_FALSE(strip->HasUserInput());
    EXPECT_NEAR(Camera::Game()->WorldToScreen(placement->transform()->position()).x, 700, 20);
    Drop();
    EXPECT_EQ(shop->GetCurrentWidth(), 0);              // the player still decides
    placement->OnAcceptClicked();
    player.Wait(1);
    EXPECT_EQ(stones(), before + 1);
    ExpectAllBack();

    player.Tap(tile);
    player.Wait(0.5f);
    EXPECT_TRUE(PlaceablePropInputHandler::Current());
    player.Back();
    player.Wait(0.5f);
    EXPECT_EQ(stones(), before + 1);
    ExpectAllBack();

    Carry(tile, { 210, 60 });                           // steeply, right beside the chest
    // So steep a way doesn't start the placing by itself; resting beside the list for 0.3 seconds
    // does, as with the treats and the sheep.
    EXPECT_FALSE(PlaceablePropInputHandler::Current());
    player.Wait(0.3f);
    EXPECT_TRUE(PlaceablePropInputHandler::Current());
    Drop();
    player.Back();
    player.Wait(0.5f);
    ExpectAllBack();
}

TEST_F(ShopStripTest, ItScrollsGlidesOnAndStopsAtItsEnds)
{
    const auto shown = [&] { return strip->GetCurrentShopItem({ 80, 400 }); };
    const float top = PlaceOf(0).y;
    player.Drag({ 80, 300 }, { 80, 500 }, 1);
    player.Wait(1);
    EXPECT_NEAR(PlaceOf(0).y, top + 200, 30);

    player.Throw({ 80, 200 }, { 80, 600 });
    const float released = PlaceOf(0).y;
    player.Wait(2);
    EXPECT_GT(PlaceOf(0).y, released + 50);
    // Thrown until it runs against its lower end, where the bounds below hold the last tile to its
    // place.
    for (int i = 0; i < 6; ++i)
        player.Throw({ 80, 150 }, { 80, 700 });
    player.Wait(2);
    const float bottom = PlaceOf(kTreats - 1).y;
    EXPECT_GT(bottom, 100);                             // the last one stands free above the chest
    EXPECT_LT(bottom, 300);

    // This category is already shown; tapping its tab again brings the strip back to the top.
    player.Tap(shop->GetCategoryInputHandler()->GetCategoryTabForCategory(Category::kSheepItem)->object());
    player.Wait(2);
    EXPECT_NEAR(PlaceOf(0).y, top, 1);
    EXPECT_EQ(shown(), strip->GetCurrentShopItem({ 80, 400 }));
}

TEST_F(ShopStripTest, TabsAndSubcategoriesLeadToOtherStrips)
{
    const auto tab = [&](Category category) { return shop->GetCategoryInputHandler()->GetCategoryTabForCategory(category)->object(); };
    const auto tapAt = [&](Vector2 place) {
        player.Tap(place);
        player.Wait(0.5f);
        return shop->GetCurrentlyShownCategory();
    };
    const auto tap = [&](const SceneObject* thing) { return tapAt(player.PlaceOf(thing)); };
    EXPECT_EQ(tap(tab(Category::kPlant)), Category::kPlant);
    EXPECT_EQ(tap(tab(Category::kSheepItem)), Category::kSheepItem);
    EXPECT_EQ(tap(strip->GetSubCategory(0)->object()), Category::kSheepHat);
    // Inside a subcategory the main tabs make way for one that leads back, filed under kNone, and
    // there is no neighbour to step to.
    EXPECT_FALSE(tab(Category::kPlant)->activeInTree());
    EXPECT_EQ(shop->GetCategoryInputHandler()->GetCategoryInDirection(1), Category::kNone);
    EXPECT_EQ(tap(tab(Category::kNone)), Category::kSheepItem);         // the way back
    EXPECT_TRUE(tab(Category::kPlant)->activeInTree());
    tap(strip->GetSubCategory(0)->object());
    EXPECT_EQ(tapAt(player.PlaceOf(tab(Category::kNone)) + Vector2(35, 0)), Category::kSheepItem) << "right beside its arrow";
    EXPECT_EQ(tap(tab(Category::kBackground)), Category::kSheepItem);   // another environment isn't in the shop
}

TEST_F(ShopStripTest, ThePadDoesAllOfItToo)
{
    const FlockSheep& sheep = NewSheep();
    shop->CloseShop();
    const int number = ScriptedInput::AttachPad("Pad");
    player.Wait(0.5f);
    GamePadDevice& pad = *GamePadController::GetGamePad(0);
    const auto press = [&](PadControl control) {
        ScriptedInput::SetPad(number, control, 1);
        player.Frames(3);
        ScriptedInput::SetPad(number, control, 0);
        player.Wait(0.5f);
    };
    // The stick returns to the middle after each push, so that the next one counts as a new step
    // and not as holding on.
    const auto push = [&](Vector2 stick) {
        ScriptedInput::SetPad(number, PadStick::kLeft, stick);
        player.Frames(3);
        ScriptedInput::SetPad(number, PadStick::kLeft, {});
        player.Frames(3);
    };
    const auto framed = [&] { return strip->GetCurrentShopItem(shop->mShopGamePadInputHandler->GetHighlightedScreenPosition()); };
    constexpr PadControl a = PadControl::kAction1, b = PadControl::kAction2, x = PadControl::kAction3;

    press(x);
    ASSERT_TRUE(shop->IsShopOnScreen());
    EXPECT_TRUE(pad.IsClaimedBy(shop->mShopGamePadInputHandler));
    push({ 0, -1 });
    EXPECT_EQ(shop->GetCurrentlyShownCategory(), Category::kPlant);
    push({ 0, 1 });
    push({ -1, 0 });                                    // into the strip, where the subcategories come first
    // With n subcategories, n pushes lead past them to treat 0 and one more to treat 1; for n = 2
    // that makes three.
    for (int i = 0; i < strip->GetSubCategoryAmount() + 1; ++i)
        push({ 0, -1 });
    EXPECT_EQ(framed(), treats[1].get());

    press(a);
    EXPECT_EQ(shop->GetCurrentWidth(), 0);
    EXPECT_TRUE(pad.GetCursorInputHandler()->HasInteractModule());
    pad.SetCursorScreenPosition({ 1270, 20 }, true);
    player.Frames(3);
    press(a);                                           // nobody there
    EXPECT_TRUE(pad.GetCursorInputHandler()->HasInteractModule());
    pad.SetCursorScreenPosition(player.PlaceOf(sheep.object()), true);
    player.Frames(3);
    press(a);
    EXPECT_EQ(treats[1]->eaters.size(), 1);
    ExpectAllBack();
    EXPECT_EQ(framed(), treats[1].get());

    // What comes or goes meanwhile moves the others.
    treats[0]->RestoreFromSavegame(true, 0, 1, 0);
    // Locked, treat 0 goes to the end and treat 1 moves from place 1 to 0; unlocking pushes it
    // back to 1. The frame must stay with the item, not with the place.
    player.Frames(3);
    EXPECT_EQ(framed(), treats[1].get());
    EXPECT_EQ(strip->CategoryShopItems.back(), treats[0]);
    treats[0]->Unlock(false);
    player.Frames(3);
    EXPECT_EQ(framed(), treats[1].get());
    EXPECT_EQ(strip->CategoryShopItems.front(), treats[0]);

    press(a);
    press(b);                                           // dropped
    EXPECT_FALSE(pad.GetCursorInputHandler()->HasInteractModule());
    ExpectAllBack();
    // The first b gave the item back; this one, with nothing in hand, closes the shop and returns
    // the pad to the cursor.
    press(b);
    EXPECT_FALSE(shop->shopVisible);
    EXPECT_TRUE(pad.IsClaimedBy(pad.GetCursorInputHandler()));
    EXPECT_EQ(treats[1]->eaters.size(), 1);
    ScriptedInput::DetachPad(number);
}

TEST_F(ShopStripTest, ATileTellsWhatItsItemCosts)
{
    // The cases run in this order on one treat and build on each other: the locked one still has
    // its two prices, which must then not show, and the free uses are added while it is locked.
    struct
    {
        const char* what;
        std::function<void(Treat&)> change;
        std::vector<std::string> numbers;
        bool isLocked;
    } cases[] = {
        { "nothing", [](Treat& treat) { treat.itemPrice = { { Resource::Gem, 0 } }; }, {}, false },
        { "one price", [](Treat& treat) { treat.itemPrice = { { Resource::Gem, 0 }, { Resource::Wood, 12 } }; }, { "12" }, false },
        { "two prices", [](Treat& treat) { treat.itemPrice = { { Resource::Wool, 3 }, { Resource::Wood, 4 } }; }, { "3", "4" }, false },
        { "locked", [](Treat& treat) { treat.RestoreFromSavegame(true, 0, 1, 0); }, {}, true },
        { "free uses, also of a locked one", [](Treat& treat) { treat.AddCharges(100, false); }, { "100" }, false },
    };
    Treat& treat = *treats[2];
    for (auto& c : cases)
    {
        c.change(treat);
        // The price cases write straight into the field, so the tile has to be told.
        treat.OnPriceChanged();
        player.Frames(2);
        const SceneObject* tile = strip->GetShopHudItemForShopItem(&treat)->object();
        std::vector<std::string> numbers;
        // Hidden texts are collected too, so a number left over from an earlier case fails the
        // comparison even where the player wouldn't see it.
        for (const TextBox* text : tile->AllInChildren<TextBox>(Inactive::Include))
            numbers.push_back(text->text());
        EXPECT_EQ(numbers, c.numbers) << c.what;
        EXPECT_EQ(tile->FindNamed("_lockIcon") != nullptr, c.isLocked) << c.what;
    }
}
