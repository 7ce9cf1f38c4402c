// The player puts things onto the pasture, and puts them elsewhere.

#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/SphereCollider.h"
#include "Engine/Platform/ScriptedInput.h"
#include "Scripts/General/Config.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputCollider.h"
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceablePropInputHandler.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Menu/PauseButtonController.h"
#include "Scripts/Menu/Popups/PopupManager.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Menu/Popups/PopupUnlockedEnvironment.h"
#include "Scripts/MessageSystem/MessageTypes/LevelUpMessage.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Shop/ShopHud/ItemNotUsed.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/Shop/ShopItems/ItemPlaceable.h"
#include "Scripts/World/ColorZones/ColorTarget.h"
#include "Scripts/World/DekoGrass.h"
#include "Scripts/World/PlaceableObject.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/ItemNames.h"
#include "Tests/Play/LivingPasture.h"

using enum ObjectPool::ObjectType;

// Plays through putting things down: new ones from the shop and props that a long press takes up,
// by finger or by pad, with back and the bin as ways out. A handler carries the thing while the
// player decides, one at a time, and Current() tells which. A new thing joins the pasture and is
// paid for after OnAcceptClicked, not before. The usual path is to create or hold, move, accept or
// leave, let a few frames pass for the result, and finish with ExpectPlayGoesOn.
class PlacementTest : public LivingPastureTest
{
protected:
    // Empties the pasture, so that nothing from the start is in the way of a thing or gets counted
    // by All().
    PlacementTest()
    {
        ObjectPool::GetInstance().PoolAllObjects();
        player.Frames(2);
    }

    // A stone for two pieces of wood.
    static ItemPlaceable& Stone()
    {
        // Kind, icon and price are filled in before Initialize and Unlock, so that the item is
        // complete when a test first uses it.
        auto* item = SceneObject::Create("ItemStone001")->Add<ItemPlaceable>();
        item->itemType = ShopItem::ShopItemType::kTypePlaceableItem;
        item->poolType = kPropStone;
        // A real stone is spawned just long enough to borrow its sprite. It goes back at once, so
        // that All(kPropStone) finds none before a test places one.
        SceneObject* look = New(kPropStone, {});
        item->icon = look->InChildren<SpriteRenderer>()->sprite();
        ObjectPool::GetInstance().TryToPoolObject(look, true);
        item->itemPrice = { { Resource::Wood, 2 } };
        item->Initialize("ItemStone001"_item);
        item->Unlock(false);
        return *item;
    }
    PlaceablePropInputHandler& Place(ShopItem& item)
    {
        // The item's own pool type decides what the preview looks like. The two frames let it
        // appear before a test measures or drags it.
        auto* placement = PlaceablePropInputHandler::CreateObject(item.poolType, 0, {}, {}, {}, &item, false);
        placement->SaveOffset();
        player.Frames(2);
        return *placement;
    }
    void DragTo(const PlaceablePropInputHandler& placement, Vector3 place)
    {
        const Camera* camera = Camera::Game();
        // The finger may not touch the thing at its exact position, so the drag keeps the offset
        // between them and moves by the difference of the two projected places. With the thing at
        // (400, 300), its goal at (500, 260) and the finger at (410, 330), the finger ends at
        // (510, 290).
        const Vector2 from = camera->WorldToScreen(placement.transform()->position());
        const Vector2 to = camera->WorldToScreen(OnGround(place));
        const Vector2 finger = player.PlaceOf(Touchable(placement));
        player.Drag(finger, finger + to - from);
        player.Frames(2);
    }
    // Where the thing can't stand, its icon is seen in place of it.
    static const SceneObject* Touchable(const PlaceablePropInputHandler& placement)
    {
        // Finds the active collider that reports to this handler. Which one that is can change
        // with the place, so DragTo asks again at each drag. Null means that there is nothing to
        // touch.
        for (const InputCollider* collider : Scenes::All<InputCollider>())
            if (collider->handler == &placement && collider->object()->activeInTree())
                return collider->object();
        return nullptr;
    }
    // Replaces the given y with the height of the ground, so the tests can simply write 0.
    static Vector3 OnGround(Vector3 place) { return { place.x, GlobalGameObjects::WorldGenerator()->GetGroundHeight(place), place.z }; }
    static SceneObject* New(ObjectPool::ObjectType type, Vector3 place) { return ObjectPool::Spawn(type, OnGround(place)); }
    static std::vector<SceneObject*> All(ObjectPool::ObjectType type) { return ObjectPool::GetInstance().GetObjectsInPasture(type); }
    static int Wood() { return GlobalGameObjects::ResourceManager()->ResourceAmounts().at(Resource::Wood); }
    static void ExpectPlayGoesOn()
    {
        // Placing is over when nothing is in hand, input is no longer reserved for one handler,
        // and the pause button is back.
        EXPECT_EQ(PlaceablePropInputHandler::currentlyPlaced(), nullptr);
        EXPECT_FALSE(GlobalGameObjects::InputMaster()->HasExclusiveHandler());
        EXPECT_TRUE(GlobalGameObjects::PauseButtonController()->IsShown());
    }
};

TEST_F(PlacementTest, AThingFromTheShopIsBoughtWhereThePlayerPutsIt)
{
    PlaceablePropInputHandler& placement = Place(Stone());
    EXPECT_EQ(PlaceablePropInputHandler::currentlyPlaced(), placement.object());
    EXPECT_FALSE(GlobalGameObjects::PauseButtonController()->IsShown());
    // The preview mustn't be saved, or a game that is closed now would load a stone that nobody
    // paid for.
    EXPECT_FALSE(placement.Get<SaveGameObjectPool>()->save);
    const Vector3 spot(1.5f, 0, 4);
    // A tuft exactly where the stone will go. Its height is compared with the ground's below to
    // see whether it ducks.
    const auto* tuft = SceneObject::Create("Tuft")->Add<DekoGrass>();
    tuft->object()->Add<SphereCollider>()->setRadius(0.1f);
    tuft->transform()->setPosition(OnGround(spot));
    player.Frames(2);
    DragTo(placement, spot);
    EXPECT_NEAR(Distance(placement.transform()->position(), OnGround(spot)), 0, 0.1f);
    // Long enough for the grass to sink, and for any drift of the preview to show.
    player.Wait(3);
    EXPECT_LT(tuft->transform()->position().y, OnGround(spot).y - 0.2f) << "grass ducks below it";
    EXPECT_NEAR(Distance(placement.transform()->position(), OnGround(spot)), 0, 0.1f) << "it stays where it was left";
    // The preview doesn't count among the pasture's stones; one appears there after the accept.
    EXPECT_TRUE(All(kPropStone).empty());

    const int wood = Wood();
    placement.OnAcceptClicked();
    player.Frames(3);
    // Has to stop the test on failure, since the next line takes the first element.
    ASSERT_EQ(All(kPropStone).size(), 1);
    EXPECT_NEAR(Distance(All(kPropStone)[0]->transform()->position(), OnGround(spot)), 0, 0.1f);
    EXPECT_EQ(Wood(), wood - 2);
    ExpectPlayGoesOn();
}

TEST_F(PlacementTest, AThingThatIsHeldBehindThePastureComesBackToTheGround)
{
    const PlaceablePropInputHandler& placement = Place(Stone());
    const Vector2 finger = player.PlaceOf(Touchable(placement));
    // 350 up the screen carries the finger behind the pasture. Where the thing ends up is left
    // open; what counts is that it rests on the ground there and doesn't hang in the air.
    player.Drag(finger, finger + Vector2(0, 350));
    player.Frames(2);
    const Vector3 place = placement.transform()->position();
    EXPECT_NEAR(place.y, OnGround(place).y, 0.01f);
}

TEST_F(PlacementTest, BackCostsNothing)
{
    const int wood = Wood();
    // Keeps the object and not the handler, because back ends the placing and the test still has
    // to see that the preview went to the pool.
    const Ref<SceneObject> preview = Place(Stone()).object();
    player.Back();
    player.Frames(3);
    EXPECT_TRUE(preview->isParked());
    EXPECT_TRUE(All(kPropStone).empty());
    EXPECT_EQ(Wood(), wood);
    ExpectPlayGoesOn();
}

TEST_F(PlacementTest, ANewLevelAndItsLandWaitUntilTheThingIsPlaced)
{
    PlaceablePropInputHandler& placement = Place(Stone());
    PlayerStats& stats = *GlobalGameObjects::PlayerStats();
    stats.SetLevel(3);
    // Exactly what level 3 asks for, so the player reaches level 4 without any play.
    stats.SetExperience(stats.GetExperienceRequiredForLevelUp());
    // A long wait, so that a message or popup that ignored the thing in hand would have had time
    // to appear. The level itself rises meanwhile; its announcement is what is held back.
    player.Wait(10);
    EXPECT_EQ(stats.Level(), 4);
    EXPECT_TRUE(Scenes::All<LevelUpMessage>().empty());
    EXPECT_FALSE(PopupQueue::GetCurrentPopup());
    placement.OnAcceptClicked();
    // With the hand free again the message has to come within 1, and the popup for the new
    // environment within 10 more.
    player.Wait(1);
    EXPECT_EQ(Scenes::All<LevelUpMessage>().size(), 1u);
    EXPECT_TRUE(player.WaitUntil([] { return PopupQueue::PopupCurrentlyActive<PopupUnlockedEnvironment>(); }, 10));
}

// Else the bin comes under the finger.
TEST_F(PlacementTest, TheButtonsStayWhereTheyAreWhenTheCountersFoldUp)
{
    // Of the screen's width: where the thing stands, and where the finger lets go of it. At the edge the view moves along.
    static constexpr std::pair<float, float> kMoves[] = { { 0.1f, 0.1f }, { 0.5f, 0.7f }, { 0.5f, 0.85f }, { 0.5f, 0.99f }, { 0.9f, 0.9f }, { 0.97f, 0.97f } };
    const Camera* camera = Camera::Game();
    // Six moves at three depths make 18 rounds. Depth matters because the same way on the screen
    // is a longer one in the world further back.
    for (const auto& [from, to] : kMoves)
        for (const float depth : { 2.f, 4.f, 6.f })
        {
            SceneObject* tree = New(kPropTree, { camera->transform()->position().x, 0, depth });
            const float width = static_cast<float>(Screen::Width());
            const Vector3 middle = tree->transform()->position();
            // Screen width of one world unit at the tree's depth, measured because perspective
            // changes it. With a screen of 1000, a unit of 100 and from = 0.1, the tree is shifted
            // by (0.1 - 0.5) * 1000 / 100 = -4.
            const float unit = camera->WorldToScreen(middle + Vector3::right()).x - camera->WorldToScreen(middle).x;
            tree->transform()->setPosition(OnGround(middle + Vector3((from - 0.5f) * width / unit, 0, 0)));
            player.Frames(2);
            Vector2 finger = player.PlaceOf(tree);
            // The finger goes down here and stays down until the move is over, so long press and
            // drag are one gesture.
            ScriptedInput::PressFinger(0, finger);
            player.Wait(Config::LongPressDuration() + 0.3f);
            ASSERT_TRUE(PlaceablePropInputHandler::Current()) << from << " " << depth;
            // Opens the counters on purpose, so that they fold up while the tick is being watched.
            GlobalGameObjects::ResourceDisplay()->ShowAllResources(false);
            player.Wait(1);
            const Vector2 way = { (to - from) * width, 0 };
            for (int i = 0; i < 30; ++i)
            {
                // Thirty small steps with a frame after each, not one jump, so that the view can
                // move along at the edge. The += shifts the finger and hands over its new place.
                ScriptedInput::MoveFinger(0, finger += way / 30);
                player.Frames(1);
            }
            player.Wait(0.5f);
            ScriptedInput::LiftFinger(0);
            player.Wait(0.5f);                          // the view comes to rest
            const SceneObject* tick = Scenes::Named("Button_Accept");
            // Taken after the view has come to rest, or its last movement would be measured as the
            // button's.
            const Vector2 before = player.PlaceOf(tick);
            float farthest = 0;
            for (int i = 0; i < 360; ++i)
            {
                player.Frames(1);
                // Keeps the greatest distance of the 360 frames, not the last one, so a button
                // that jumps away and returns fails as well.
                farthest = std::max(farthest, Distance(player.PlaceOf(tick), before));
            }
            EXPECT_LT(farthest, 2) << from << " " << to << " " << depth;
            // Lets go of the tree before pooling it, so that the next round starts with a free
            // hand and an empty place.
            PlaceablePropInputHandler::Current()->OnCancelClicked();
            ObjectPool::GetInstance().TryToPoolObject(tree, true);
            player.Frames(2);
        }
}

TEST_F(PlacementTest, PlantsMakeRoomAndPropsDont)
{
    const Vector3 spot(-1, 0, 3);
    const SceneObject* tree = New(kPropTree, spot);
    const SceneObject* grass = New(kConsumableGrass, { 1.5f, 0, 3 });
    PlaceablePropInputHandler& placement = Place(Stone());
    // 0.2 from the tree is too close, and a prop doesn't give way, so the accept leaves the same
    // handler in hand.
    DragTo(placement, spot + Vector3(0.2f, 0, 0));
    placement.OnAcceptClicked();
    player.Frames(2);
    EXPECT_EQ(PlaceablePropInputHandler::Current(), &placement) << "the tree is in the way";
    // Aims at the point where the thing meets the ground, not at its picture. A touch there has to
    // lead to the same handler.
    const Vector2 foot = Camera::Game()->WorldToScreen(placement.transform()->position());
    EXPECT_EQ(GlobalGameObjects::InputMaster()->HitTargets(foot, {}, false, false), &placement) << "it can be taken by its ring, too";

    // 0.1 beside the grass, which gives way as a plant. Afterwards there is still one tuft, now
    // more than 0.9 from the stone: it was moved, not removed.
    DragTo(placement, grass->transform()->position() + Vector3(0.1f, 0, 0));
    placement.OnAcceptClicked();
    player.Frames(3);
    ExpectPlayGoesOn();
    EXPECT_FALSE(tree->isParked());
    ASSERT_EQ(All(kPropStone).size(), 1);
    ASSERT_EQ(All(kConsumableGrass).size(), 1);
    EXPECT_GT(Distance(All(kConsumableGrass)[0]->transform()->position(), All(kPropStone)[0]->transform()->position()), 0.9f);
}

TEST_F(PlacementTest, APropThatIsHeldCanBeMovedAndThrownAway)
{
    SceneObject* tree = New(kPropTree, { -1.5f, 0, 3 });
    player.Frames(2);
    const Vector3 start = tree->transform()->position();
    // Presses a little longer than needed, so that the hold surely counts. It is called anew for
    // each round, since back, accept and the bin end the placing; null means that the prop wasn't
    // taken up.
    const auto hold = [&] {
        player.Press(player.PlaceOf(tree), Config::LongPressDuration() + 0.3f);
        return PlaceablePropInputHandler::Current();
    };
    PlaceablePropInputHandler* placement = hold();
    ASSERT_TRUE(placement);
    const Vector3 spot(1.5f, 0, 4);
    DragTo(*placement, spot);
    // The transform follows the finger, but Position() keeps the old place until the accept. Back
    // returns the tree to that same place.
    EXPECT_EQ(tree->Get<PlaceableObject>()->Position(), start) << "a save would still find it there";
    player.Back();
    player.Frames(3);
    EXPECT_NEAR(Distance(tree->transform()->position(), start), 0, 0.01f);
    ExpectPlayGoesOn();

    placement = hold();
    ASSERT_TRUE(placement);
    DragTo(*placement, spot);
    player.Tap(Scenes::Named("Button_Accept"));
    player.Frames(3);
    ExpectPlayGoesOn();
    EXPECT_NEAR(Distance(tree->transform()->position(), OnGround(spot)), 0, 0.1f);
    // After the accept both agree on the new place, and the tree is one to be saved.
    EXPECT_EQ(tree->Get<PlaceableObject>()->Position(), tree->transform()->position());
    EXPECT_TRUE(tree->Get<SaveGameObjectPool>()->save);

    ASSERT_TRUE(hold());
    player.Tap(Scenes::Named("Button_DustBin"));
    // The bin opens a question first. The tree goes to the pool after the yes, not with the tap on
    // the bin.
    ASSERT_TRUE(player.WaitUntil([] { return GlobalGameObjects::PopupManager()->IsPopupOpen(); }, 5));
    player.Wait(1);
    EXPECT_FALSE(tree->isParked()) << "the player is asked first";
    player.Tap(Scenes::Named("ButtonYes"));
    player.Wait(2);
    EXPECT_TRUE(tree->isParked());
    EXPECT_TRUE(All(kPropTree).empty());
    ExpectPlayGoesOn();
}

// Plants, puddles and sheep make room for them, too.
TEST_F(PlacementTest, SeedsGrowWhereTheTickIsGreen)
{
    // A crowd of 125 things, so that the seeds meet plants, puddles, props and sheep on their way.
    static constexpr std::pair<ObjectPool::ObjectType, int> kCrowd[] = { { kConsumableGrass, 40 }, { kConsumableFlower, 15 }, { kConsumableClover, 8 },
        { kConsumableHerb, 4 }, { kPuddlePuddle, 12 }, { kPropStone, 12 }, { kPropFence, 12 }, { kPropTree, 8 }, { kPropTrampoline, 2 }, { kSheepAdult, 12 } };
    for (const auto& [type, count] : kCrowd)
        for (int i = 0; i < count; ++i)
            New(type, GlobalGameObjects::SheepSpawner()->GetRandomPositionInPasture());
    ShopItem& seeds = *GlobalGameObjects::ShopItemHolder()->GetItem("ItemFlowerSeedling"_item);
    seeds.Unlock(false);
    player.Frames(2);

    int bought = 0;
    int refused = 0;
    size_t grown = 0;
    for (int i = 0; i < 400; ++i)
    {
        // One charge a round, so that none left afterwards means exactly one purchase.
        seeds.setCharges(1);
        PlaceablePropInputHandler* bag = PlaceablePropInputHandler::Current();
        // A round that bought nothing leaves its bag in hand. That one is used again, because
        // there is one handler at a time.
        bag = bag ? bag : &Place(seeds);
        bag->InputUpdate(Camera::Game()->WorldToScreen(OnGround(GlobalGameObjects::SheepSpawner()->GetRandomPositionInPasture())));
        // Compared before and after the accept, so a new message means a refusal. A spot that
        // brings neither a purchase nor a message counts for neither.
        const size_t complaints = Scenes::All<ItemNotUsed>().size();
        bag->OnAcceptClicked();
        refused += Scenes::All<ItemNotUsed>().size() > complaints;
        bought += seeds.charges() == 0;
        grown += All(kConsumableFlowerSeedling).size();
        // Cleared after counting, or the next round would count these plants again and find less
        // room.
        for (SceneObject* plant : All(kConsumableFlowerSeedling))
            ObjectPool::GetInstance().TryToPoolObject(plant, true);
        player.Frames(2);
    }
    EXPECT_GT(bought, 100);
    // Whole-number division: with 250 bags bought, at most 2 refusals pass.
    EXPECT_LE(refused, bought / 100);
    // Leaves some room for seeds that don't come up: 250 bags need more than 425 plants, which is
    // 1.7 a bag. Multiplying first matters, since 17 / 10 alone would be 1.
    EXPECT_GT(grown, static_cast<size_t>(bought) * 17 / 10) << "a bag has two";
}

TEST_F(PlacementTest, WhatDoesntComeToStandStaysInTheHandAndCostsNothing)
{
    ItemPlaceable& stone = Stone();
    PlaceablePropInputHandler& placement = Place(stone);
    const int wood = Wood();
    // Changed after the preview was made, so the trouble only shows when the accept tries to spawn
    // the real thing.
    stone.poolType = kPropSledge;                       // not to be had here
    placement.OnAcceptClicked();
    player.Wait(1);
    // The failed spawn reports one problem. Nothing has been paid, and the same preview is still
    // in hand for another try.
    EXPECT_EQ(player.TakeProblems().size(), 1u);
    EXPECT_EQ(Wood(), wood);
    ASSERT_EQ(PlaceablePropInputHandler::currentlyPlaced(), placement.object());

    // Once the kind is right again the same preview can be accepted, and the wood goes down by 2
    // in all, with nothing charged for the failed try.
    stone.poolType = kPropStone;
    placement.OnAcceptClicked();
    player.Frames(3);
    EXPECT_EQ(All(kPropStone).size(), 1);
    EXPECT_EQ(Wood(), wood - 2);
    ExpectPlayGoesOn();
}

TEST_F(PlacementTest, TheFingerThatHoldsAPropGoesOnToMoveIt)
{
    SceneObject* tree = New(kPropTree, { -1.5f, 0, 3 });
    player.Frames(2);
    Vector2 finger = player.PlaceOf(tree);
    ScriptedInput::PressFinger(0, finger);
    player.Wait(Config::LongPressDuration() + 0.3f);
    ASSERT_TRUE(PlaceablePropInputHandler::Current());
    const Vector3 spot = OnGround({ 1.5f, 0, 4 });
    const Camera* camera = Camera::Game();
    // Measured from the tree and not from the finger, so the offset between them stays and the
    // tree itself arrives at the spot.
    const Vector2 way = camera->WorldToScreen(spot) - camera->WorldToScreen(tree->transform()->position());
    for (int i = 0; i < 20; ++i)
    {
        ScriptedInput::MoveFinger(0, finger += way / 20);
        player.Frames(1);
    }
    player.Frames(2);
    // Checked while the finger is still down. Lifting it and accepting mustn't shift the tree any
    // more, as the last check shows.
    EXPECT_NEAR(Distance(tree->transform()->position(), spot), 0, 0.1f);
    ScriptedInput::LiftFinger(0);
    player.Frames(2);
    PlaceablePropInputHandler::Current()->OnAcceptClicked();
    player.Frames(3);
    ExpectPlayGoesOn();
    EXPECT_NEAR(Distance(tree->transform()->position(), spot), 0, 0.1f);
}

TEST_F(PlacementTest, APadMovesAPropThatItHolds)
{
    SceneObject* tree = New(kPropTree, { -1.5f, 0, 3 });
    const int pad = ScriptedInput::AttachPad("Pad");
    player.Frames(3);
    ScriptedInput::SetPad(pad, PadStick::kLeft, { 0, 1 });      // wakes it up
    player.Frames(2);
    // Back to the middle, or the stick would go on pushing the cursor while it is set onto the
    // tree.
    ScriptedInput::SetPad(pad, PadStick::kLeft, {});
    player.Frames(2);
    GamePadController::GetGamePad(0)->SetCursorScreenPosition(player.PlaceOf(tree), true);
    player.Frames(5);
    // The button does the finger's work here: held for the length of a long press, it takes up the
    // tree under the cursor.
    ScriptedInput::SetPad(pad, PadControl::kAction1, 1);
    player.Wait(Config::LongPressDuration() + 0.3f);
    ASSERT_TRUE(PlaceablePropInputHandler::Current());
    // Has to be let go first, because a new press of the same button is what accepts the place
    // below.
    ScriptedInput::SetPad(pad, PadControl::kAction1, 0);
    player.Frames(2);
    const float start = tree->transform()->position().x;
    ScriptedInput::SetPad(pad, PadStick::kLeft, { 1, 0 });
    player.Wait(0.4f);
    ScriptedInput::SetPad(pad, PadStick::kLeft, {});
    player.Frames(2);
    const float spot = tree->transform()->position().x;
    EXPECT_GT(spot, start + 0.5f);
    ScriptedInput::SetPad(pad, PadControl::kAction1, 1);
    player.Frames(3);
    ExpectPlayGoesOn();
    EXPECT_NEAR(tree->transform()->position().x, spot, 0.01f);
    // Leaves no pad behind for the tests that follow.
    ScriptedInput::DetachPad(pad);
}

TEST_F(PlacementTest, APadThatWakesUpTakesOver)
{
    PlaceablePropInputHandler& placement = Place(Stone());
    // Attached while the stone is in hand already, and without the waking nudge of the test above:
    // the first push of the stick has to reach the stone.
    const int pad = ScriptedInput::AttachPad("Pad");
    player.Frames(3);
    const Vector3 start = placement.transform()->position();
    ScriptedInput::SetPad(pad, PadStick::kLeft, { 1, 0 });
    player.Wait(0.3f);
    // One direction after the other, so that both axes are seen to work: right for x, then up for
    // z.
    ScriptedInput::SetPad(pad, PadStick::kLeft, { 0, 1 });
    player.Wait(0.2f);
    ScriptedInput::SetPad(pad, PadStick::kLeft, {});
    player.Frames(2);
    const Vector3 spot = placement.transform()->position();
    EXPECT_GT(spot.x, start.x + 0.5f);
    EXPECT_GT(spot.z, start.z + 0.3f);
    ScriptedInput::SetPad(pad, PadControl::kAction1, 1);
    player.Frames(3);
    ExpectPlayGoesOn();
    ASSERT_EQ(All(kPropStone).size(), 1);
    EXPECT_NEAR(Distance(All(kPropStone)[0]->transform()->position(), OnGround(spot)), 0, 0.1f);
    ScriptedInput::DetachPad(pad);
}

TEST_F(PlacementTest, EverythingOfTheShopFindsAPlace)
{
    int placed = 0;
    for (ShopItem* item : ShopItemHolder::GetInstance()->GetAllShopItems())
    {
        if (item->itemType != ShopItem::ShopItemType::kTypePlaceableItem || item->category == ShopItem::ShopItemCategory::kNone || item->IsLockedByEnvironment())
            continue;
        auto* placement = PlaceablePropInputHandler::CreateObject(item->poolType, item->poolVariation, {}, {}, {}, item, false);
        ASSERT_TRUE(placement) << item->name();
        player.Frames(2);
        EXPECT_TRUE(Touchable(*placement)) << item->name();
        // White has a green of 1, so less than 0.5 means that the preview's coat is tinted before
        // it is placed.
        if (placement->Get<ColorTarget>())
            EXPECT_LT(placement->object()->FindNamed("Coat")->Get<SpriteRenderer>()->color().g, 0.5f) << "it wears its own colour already";
        // Leaves without buying, so that the hand is free for the next item.
        placement->OnCancelClicked();
        player.Frames(2);
        ++placed;
    }
    // Guards the loop itself: if the filter skipped nearly everything, the checks above would pass
    // without having tested much.
    EXPECT_GT(placed, 20);
    ExpectPlayGoesOn();
}
