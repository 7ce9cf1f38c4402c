// Sheep and their toys.

#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Camera.h"
#include "Scripts/General/Config.h"
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceablePropInputHandler.h"
#include "Scripts/Items/DecayHandler.h"
#include "Scripts/Items/Toys/Toy.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Sheep/States/StateFalling.h"
#include "Scripts/Sheep/States/StateRoll.h"
#include "Scripts/Sheep/States/ToyStates/StateUseToy.h"
#include "Scripts/Shop/ItemEnum.h"
#include "Scripts/World/Environments/Environments.h"
#include "Scripts/World/PhysicObject.h"
#include "Tests/ItemNames.h"
#include "Tests/Play/CalmSky.h"
#include "Tests/Play/Newcomer.h"
#include "Tests/Play/ShopInHand.h"

// Puts sheep on trampolines, seesaws, swings and sledges and follows them from getting on, through
// taps and pushes, to landing. Most tests spawn a toy with NewToy(), start its use action through
// Ride() or by a drag, and then wait for the riding state to begin or end. Other tests take toys
// away, break, carry or repair them in between, and check that the rider comes down and the toy is
// free again. Tests that loop over toy types put toy and sheep back into the pool after a pass, so
// that the next one starts with its own pair.
class TutorialSeesaw;
class TutorialSwing;
class TutorialTrampoline;

using enum ObjectPool::ObjectType;

class ToysTest : public CalmSkyTest
{
protected:
    static Toy& NewToy(ObjectPool::ObjectType type, Vector3 place = { 0, 0, 2 })
    {
        // The y that was passed in is replaced by the ground height, so callers only choose x and
        // z.
        place.y = GlobalGameObjects::WorldGenerator()->GetGroundHeight(place);
        return *ObjectPool::Spawn(type, place)->Get<Toy>();
    }
    // Set down on it.
    void Ride(const FlockSheep& sheep, Toy& toy)
    {
        // Starts the toy's own use action as a plan, which skips the walk of a bored sheep and the
        // drag of a finger. The sheep has one second to get on; a failure is reported, but the
        // test continues.
        MindOf(sheep).StartNewPlanWithState(toy.UseAction(), TargetedItem<Item>(&toy));
        EXPECT_TRUE(player.WaitUntil([&] { return Rides(sheep); }, 1));
    }
    static bool Rides(const FlockSheep& sheep) { return StateOf(sheep).Is<StateUseToy>(); }
    // Measured from the ground below the sheep at that moment. The tests take less than 0.05 as
    // standing on it.
    static float HeightOf(const FlockSheep& sheep) { return sheep.transform()->position().y - GlobalGameObjects::WorldGenerator()->GetGroundHeight(sheep.transform()->position()); }
    // Inactive children aren't asked for, so a hidden body is not found and the null pointer
    // becomes false.
    static bool IsSeen(const FlockSheep& sheep) { return sheep.InChildren<SheepPartBody>(); }
};

TEST_F(ToysTest, BoredSheepGoAndPlayByThemselves)
{
    for (const ObjectPool::ObjectType type : { kPropTrampoline, kPropSeesaw, kPropSwing })
    {
        Toy& toy = NewToy(type);
        FlockSheep& sheep = NewSheep({ 2.8f, 0, 2 });
        // Low enough to make the sheep look for a toy. The ride must then bring the value above
        // -20, a gain of more than 35.
        sheep.playValue.setValue(-55);
        ASSERT_TRUE(player.WaitUntil([&] { return Rides(sheep); }, 300)) << toy.name();       // it may look around first
        // With one rider on it, only the seesaw may still be free.
        EXPECT_EQ(toy.CanBeUsed({}), type == kPropSeesaw) << toy.name();         // that has two seats
        ASSERT_TRUE(player.WaitUntil([&] { return !Rides(sheep); }, 40)) << toy.name();
        EXPECT_GT(sheep.playValue.value(), -20) << toy.name();
        EXPECT_TRUE(player.WaitUntil([&] { return HeightOf(sheep) < 0.05f; }, 3)) << toy.name();
        EXPECT_TRUE(IsSeen(sheep)) << toy.name();
        EXPECT_TRUE(toy.CanBeUsed({})) << toy.name();
        ObjectPool::GetInstance().TryToPoolObject(toy.object(), true);
        ObjectPool::GetInstance().TryToPoolObject(sheep.object(), true);
    }
}

TEST_F(ToysTest, TapsInTimeMakeASheepJumpHigherOnTheTrampoline)
{
    Toy& trampoline = NewToy(kPropTrampoline);
    FlockSheep& sheep = NewSheep({ 1, 0, 2 });
    Ride(sheep, trampoline);
    // Follows one jump: it waits until the sheep is above 0.9, then keeps the highest point until
    // it falls below 0.6. The gap between the limits keeps a jump from being counted twice. A tap
    // comes at the end, shortly before landing, so it acts on the next jump and not on the height
    // returned here.
    const auto highestOfAJump = [&](bool tapped) {
        player.WaitUntil([&] { return HeightOf(sheep) > 0.9f; }, 3);
        float highest = 0;
        // The comma updates the highest point on every look and leaves the second part as the
        // answer to the wait.
        player.WaitUntil([&] { return highest = std::max(highest, HeightOf(sheep)), HeightOf(sheep) < 0.6f; }, 3);
        if (tapped)
            player.Tap(sheep.object());
        return highest;
    };
    highestOfAJump(true);
    // This is the second jump, so it shows the effect of one tap.
    const float first = highestOfAJump(true);
    highestOfAJump(true);
    // The fourth jump, after three taps in a row. No tap follows it, which is why the fifth must
    // be lower.
    const float third = highestOfAJump(false);
    EXPECT_NEAR(first, 2.3f, 0.4f);
    EXPECT_NEAR(third, 3.8f, 0.2f);
    EXPECT_LT(highestOfAJump(false), third);                    // nobody taps any more
}

TEST_F(ToysTest, TapsAfterEachLandingThrowSheepHigherOffTheSeesaw)
{
    Toy& seesaw = NewToy(kPropSeesaw);
    FlockSheep& left = NewSheep({ -1, 0, 2 });
    FlockSheep& right = NewSheep({ 1, 0, 2 });
    Ride(left, seesaw);
    Ride(right, seesaw);
    EXPECT_FALSE(seesaw.CanBeUsed({}));
    // The sheep keep the sides they came from instead of crossing over to the other seat.
    EXPECT_LT(left.transform()->position().x, right.transform()->position().x);

    // The condition stays false, so the wait runs for its full time and merely serves to sample
    // the higher of the two sheep.
    const auto highest = [&](float seconds) {
        float height = 0;
        player.WaitUntil([&] { return height = std::max({ height, HeightOf(left), HeightOf(right) }), false; }, seconds);
        return height;
    };
    player.Wait(3);
    // Taken after three seconds of riding, so that getting on doesn't count. It is the height that
    // the taps have to beat.
    const float alone = highest(3);                             // nobody taps: they only go up and down
    // Six taps 1.4 seconds apart build up the swing. A seventh follows, and the height after that
    // one is measured.
    for (int i = 0; i < 6; ++i)
    {
        player.Tap(seesaw.object());
        highest(1.4f);
    }
    player.Tap(seesaw.object());
    EXPECT_GT(highest(1.4f), alone + 0.4f);
    ASSERT_TRUE(player.WaitUntil([&] { return !Rides(left) && !Rides(right); }, 40));
    EXPECT_TRUE(seesaw.CanBeUsed({}));
}

TEST_F(ToysTest, PushesOnTheWayBackSwingASheepAllTheWayRound)
{
    Toy& swing = NewToy(kPropSwing);
    FlockSheep& sheep = NewSheep({ 1, 0, 2 });
    Ride(sheep, swing);
    const Transform* seat = swing.object()->FindNamed("SwingRoot")->transform();
    // The turn away from hanging straight down, from 0 to 180 on either side: 350 degrees count as
    // 10.
    const auto angle = [&] { return std::abs(DeltaAngle(0, seat->localEulerAngles().z)); };
    const auto isAboveTheBeam = [&] { return angle() > 150; };
    float last = 0;
    // True when the seat is lower than at the last look but still more than 30 degrees out. With
    // 80 before and 75 now it is time to push. The exchange stores the new angle even when the
    // answer is false, so the next look has something to compare with.
    const auto comesBack = [&] { return angle() < std::exchange(last, angle()) && angle() > 30; };
    for (int i = 0; i < 50 && !isAboveTheBeam(); ++i)
    {
        // Also ends once the seat is above the beam, since that is the goal and no further push is
        // needed.
        player.WaitUntil([&] { return isAboveTheBeam() || comesBack(); }, 3);
        player.Tap(sheep.object());
    }
    EXPECT_TRUE(isAboveTheBeam());
    ASSERT_TRUE(player.WaitUntil([&] { return !Rides(sheep); }, 32));
    EXPECT_TRUE(player.WaitUntil([&] { return HeightOf(sheep) < 0.05f; }, 5));
}

TEST_F(ToysTest, ASheepThatIsSetDownOnAToyRidesIt)
{
    for (const ObjectPool::ObjectType type : { kPropTrampoline, kPropSeesaw, kPropSwing })
    {
        Toy& toy = NewToy(type);
        FlockSheep& sheep = NewSheep({ 3, 0, 2 });
        // Unlike Ride(), this takes the whole way through the finger: lifting the sheep, carrying
        // it and letting go above the toy.
        player.Drag(player.PlaceOf(sheep.object()), player.PlaceOf(toy.object()), 3);
        EXPECT_TRUE(player.WaitUntil([&] { return Rides(sheep); }, 3)) << toy.name();
        ObjectPool::GetInstance().TryToPoolObject(toy.object(), true);
        ObjectPool::GetInstance().TryToPoolObject(sheep.object(), true);
    }
}

TEST_F(ToysTest, OfTwoWhoComeAtOnceTheSecondWaits)
{
    Toy& swing = NewToy(kPropSwing);
    FlockSheep& first = NewSheep({ 2, 0, 2 });
    FlockSheep& second = NewSheep({ -2, 0, 2 });
    // Both plans start without a frame in between, so neither sheep sees the other riding when it
    // sets off.
    for (const FlockSheep* sheep : { &first, &second })
        MindOf(*sheep).StartNewPlanWithState(swing.UseAction(), TargetedItem<Item>(&swing));
    player.Wait(0.2f);
    EXPECT_TRUE(Rides(first));
    EXPECT_FALSE(Rides(second));
    // Waiting means standing on the ground, not sharing the seat.
    EXPECT_LT(HeightOf(second), 0.05f);
}

TEST_F(ToysTest, AFingerPullsTheSheepOffItsToy)
{
    for (const ObjectPool::ObjectType type : { kPropTrampoline, kPropSeesaw, kPropSwing })
    {
        Toy& toy = NewToy(type);
        FlockSheep& sheep = NewSheep({ 1, 0, 2 });
        Ride(sheep, toy);
        player.Wait(0.3f);
        // Asked after the wait, because the toy has moved the sheep by then and the finger must
        // hit it where it is now.
        const Vector2 place = player.PlaceOf(sheep.object());
        player.Drag(place, place + Vector2(500, 0), 0.8f);
        EXPECT_FALSE(Rides(sheep)) << toy.name();
        // Being pulled off must free the seat as well, or nobody could ride this toy again.
        EXPECT_TRUE(toy.CanBeUsed({})) << toy.name();
        EXPECT_TRUE(IsSeen(sheep)) << toy.name();
        ObjectPool::GetInstance().TryToPoolObject(toy.object(), true);
        ObjectPool::GetInstance().TryToPoolObject(sheep.object(), true);
    }
}

TEST_F(ToysTest, ASheepFallsWhenItsToyIsTakenAway)
{
    for (const ObjectPool::ObjectType type : { kPropTrampoline, kPropSeesaw, kPropSwing })
    {
        Toy& toy = NewToy(type);
        FlockSheep& sheep = NewSheep({ 1, 0, 2 });
        Ride(sheep, toy);
        player.Wait(0.5f);
        // The toy goes while it is in use, so the sheep must leave the riding state without the
        // ride coming to its normal end.
        ObjectPool::GetInstance().TryToPoolObject(toy.object(), true);
        ASSERT_TRUE(player.WaitUntil([&] { return HeightOf(sheep) < 0.05f; }, 5));
        EXPECT_FALSE(Rides(sheep));
        // It should come down near where the toy stood, not be flung away or put somewhere else.
        EXPECT_LT(Distance(sheep.transform()->position(), { 0, 0, 2 }), 2);
        EXPECT_TRUE(IsSeen(sheep));
        ObjectPool::GetInstance().TryToPoolObject(sheep.object(), true);
    }
}

// Whoever picks it up during the repair still has it when that is done.
TEST_F(ToysTest, ASheepDoesNotRideWhatThePlayerCarries)
{
    for (const ObjectPool::ObjectType type : { kPropTrampoline, kPropSeesaw, kPropSwing })
    {
        Toy& toy = NewToy(type);
        player.Wait(0.5f);
        toy.Get<DecayHandler>()->setDecayValue(0);
        player.Wait(2);
        // A little longer than the configured time, so that it surely counts as a long press and
        // picks the toy up.
        player.Press(player.PlaceOf(toy.object()), Config::LongPressDuration() + 0.3f);
        ASSERT_EQ(PlaceablePropInputHandler::currentlyPlaced(), toy.object()) << toy.name();
        // A decay value of 1 is whole and 0 is broken. The repair ends here while the toy is still
        // in the hand, and that alone must not make it usable.
        toy.Get<DecayHandler>()->setDecayValue(1);
        EXPECT_FALSE(toy.CanBeUsed({})) << toy.name();
        // Going back ends the carrying and puts the toy down, after which it may be used.
        player.Back();
        player.Wait(1);
        EXPECT_TRUE(toy.CanBeUsed({})) << toy.name();
        ObjectPool::GetInstance().TryToPoolObject(toy.object(), true);
    }
}

// Its icon is shown there, and brought the broken one back beside it.
TEST_F(ToysTest, AToyThatIsRepairedWhereItHasNoRoomIsWhole)
{
    Toy& swing = NewToy(kPropSwing, { -1, 0, 3 });
    const SceneObject* well = ObjectPool::Spawn(kPropWell, swing.transform()->position() + Vector3(4, 0, 0));
    swing.Get<DecayHandler>()->setDecayValue(0);
    player.Wait(2);
    const Vector2 place = player.PlaceOf(swing.object());
    const auto foot = [](const SceneObject* thing) { return Vector2(Camera::Game()->WorldToScreen(thing->transform()->position())); };
    player.Press(place, Config::LongPressDuration() + 0.3f);
    // The finger moves by the distance between the two feet on the screen, so the swing ends up
    // where the well stands, wherever the finger gripped it.
    player.Drag(place, place + foot(well) - foot(swing.object()));
    const SceneObject* broken = swing.object()->Find("Broken");
    // Neither form of the swing may be seen while it is carried over a place without room.
    ASSERT_FALSE(broken->active());
    // Repaired while it is still held there. The whole form must stay hidden until the carrying
    // ends, and then appear without the broken one.
    swing.Get<DecayHandler>()->setDecayValue(1);
    player.Wait(0.5f);
    EXPECT_FALSE(swing.object()->Find("Complete")->active());
    player.Back();
    player.Wait(1);
    EXPECT_TRUE(swing.object()->Find("Complete")->active());
    EXPECT_FALSE(broken->active());
}

// It stayed up there; once repaired, it held its rider for ever.
TEST_F(ToysTest, ASledgeThatBreaksInTheAirFallsDown)
{
    ASSERT_TRUE(player.TravelTo(Environments::kWinter));
    Toy& sledge = NewToy(kPropSledge);
    FlockSheep& sheep = NewSheep({ 1, 0, 2 });
    auto* wear = sledge.Get<DecayHandler>();
    // The push upwards and the short wait get the sledge off the ground before it breaks.
    sledge.Get<PhysicObject>()->AddForce({ 0, 5, 0 });
    player.Wait(0.2f);
    wear->setDecayValue(0);
    player.Wait(2);
    const Vector3 place = sledge.transform()->position();
    EXPECT_LT(place.y - GlobalGameObjects::WorldGenerator()->GetGroundHeight(place), 0.05f);
    wear->setDecayValue(1);
    // Several rides, since each has to end by itself and leave the sledge fit for the next one.
    for (int i = 0; i < 3; ++i)
    {
        Ride(sheep, sledge);
        EXPECT_TRUE(player.WaitUntil([&] { return !Rides(sheep); }, 20)) << i;
        player.Wait(2);
    }
}

TEST_F(ToysTest, ANewSeesawTipsAlsoWhenTheLastOneWasTakenAwayInMidMovement)
{
    // A pointer, because the seesaw is exchanged later. The lambda below captures it by reference
    // and so uses whichever one is current.
    Toy* seesaw = &NewToy(kPropSeesaw);
    const FlockSheep* sheep[] = { &NewSheep({ -1, 0, 2 }), &NewSheep({ 1, 0, 2 }) };
    const auto getOn = [&] {
        for (const FlockSheep* rider : sheep)
            MindOf(*rider).StartNewPlanWithState(seesaw->UseAction(), TargetedItem<Item>(seesaw));
        player.Wait(0.3f);
        EXPECT_TRUE(Rides(*sheep[0]) && Rides(*sheep[1]));
    };
    getOn();
    // The riders have been on for only a moment, so the seesaw is put away while it moves.
    ObjectPool::GetInstance().TryToPoolObject(seesaw->object(), true);
    player.Wait(2);
    seesaw = &NewToy(kPropSeesaw);
    getOn();
    // The ride on the new seesaw has to run to its own end, which shows that nothing of the
    // broken-off movement blocks it.
    EXPECT_TRUE(player.WaitUntil([&] { return !Rides(*sheep[0]) && !Rides(*sheep[1]); }, 40));
}

TEST_F(ToysTest, ASledgeThatHopsUpARampLeavesItOnce)
{
    ASSERT_TRUE(player.TravelTo(Environments::kWinter));
    ASSERT_TRUE(player.TravelTo(Environments::kWinter));
    ObjectPool::Spawn(kPropRamp, Vector3(3, GlobalGameObjects::WorldGenerator()->GetGroundHeight(3, 3), 3));
    auto* sledge = NewToy(kPropSledge, { 0, 0, 3 }).Get<PhysicObject>();
    player.Wait(0.3f);
    int jumps = 0;
    // Added before the push, so that no jump is missed. Exactly one is expected: none would mean
    // that the ramp wasn't left, and more that a single hop was reported repeatedly.
    sledge->OnLeftRamp.Add([&] { ++jumps; });
    sledge->AddForce({ 4, 0, 0 });
    player.Wait(3);
    EXPECT_EQ(jumps, 1);
}

TEST_F(ToysTest, ASheepThatFallsOntoTheRampRollsDown)
{
    ObjectPool::Spawn(kPropRamp, Vector3(0, 0.3f, 2));
    const FlockSheep& sheep = NewSheep({ 0.3f, 0, 2 });
    // Lifted after spawning and then forced to fall, so that the sheep meets the ramp from above
    // instead of walking onto it.
    sheep.transform()->setPosition({ 0.3f, 2.5f, 2 });
    StateOf(sheep).Force<StateFalling>();
    EXPECT_TRUE(player.WaitUntil([&] { return StateOf(sheep).Is<StateRoll>(); }, 3));
}

TEST_F(ToysTest, TheFlockMovesFromItsToysIntoTheSnowWhereItHasASledge)
{
    FlockSheep& sheep = NewSheep({ 1, 0, 2 });
    Ride(sheep, NewToy(kPropSeesaw));
    // The journey starts while the sheep is still on the seesaw, so it must get off and reach the
    // ground in the new land.
    ASSERT_TRUE(player.TravelTo(Environments::kWinter));
    EXPECT_TRUE(player.WaitUntil([&] { return HeightOf(sheep) < 0.05f; }, 10));
    EXPECT_FALSE(Rides(sheep));

    Toy& sledge = NewToy(kPropSledge);
    Ride(sheep, sledge);
    ASSERT_TRUE(player.WaitUntil([&] { return !Rides(sheep); }, 20));
    EXPECT_LT(sledge.transform()->position().x, -3);            // it looks to the left
    EXPECT_TRUE(player.WaitUntil([&] { return HeightOf(sheep) < 0.05f; }, 5));

    // Back to x 0 at its present height, which leaves the way to the ramp at x 5 for the next
    // ride.
    sledge.transform()->setPosition({ 0, sledge.transform()->position().y, 2 });
    player.Wait(3);
    player.Tap(sledge.object());
    // A negative x scale mirrors the sledge. After the tap it looks right, towards the ramp.
    EXPECT_LT(sledge.transform()->localScale().x, 0);
    ObjectPool::Spawn(kPropRamp, Vector3(5, 0.3f, 2));
    Ride(sheep, sledge);
    EXPECT_TRUE(player.WaitUntil([&] { return HeightOf(sheep) > 1.2f; }, 5));      // it flies over the ramp
    EXPECT_GT(sledge.transform()->position().x, 4);
    EXPECT_TRUE(Rides(sheep));

    // The player's hand throws it, or holds it until it can be placed anew or thrown away.
    Toy& other = NewToy(kPropSledge, { -2, 0, 0 });
    player.Wait(1);
    const Vector3 stood = other.transform()->position();
    // Presses long enough to pick the sledge up and returns what is being carried, which is null
    // if that failed.
    const auto hold = [&] {
        player.Press(player.PlaceOf(other.object()), Config::LongPressDuration() + 0.3f);
        return PlaceablePropInputHandler::Current();
    };
    ASSERT_TRUE(hold());
    EXPECT_LT(Distance(other.transform()->position(), stood), 0.05f) << "it doesn't jump";
    player.Back();
    player.Wait(2);
    EXPECT_LT(Distance(other.transform()->position(), stood), 0.05f);
    EXPECT_NEAR(other.transform()->position().y, GlobalGameObjects::WorldGenerator()->GetGroundHeight(other.transform()->position()), 0.01f);
    // Remembered before the throw, both to measure how far the sledge goes and to bring it back
    // for the next attempt to hold it.
    const Vector3 from = other.transform()->position();
    player.Throw(player.PlaceOf(other.object()), player.PlaceOf(other.object()) + Vector2(200, 100));
    player.Wait(3);
    EXPECT_GT(other.transform()->position().x, from.x + 1);
    other.transform()->setPosition(from);
    player.Wait(1);
    ASSERT_TRUE(hold());
    player.Tap(Scenes::Named("Button_DustBin"));
    player.Wait(1.5f);
    // Throwing away asks first, and the question needs time to appear before it can be answered.
    player.Tap(Scenes::Named("ButtonYes"));
    player.Wait(1);
    EXPECT_TRUE(other.object()->isParked());

    // Placed at the camera's x, so that the ride begins in the middle of the view and the sheep
    // can be tapped.
    Toy& last = NewToy(kPropSledge, { Camera::Game()->transform()->position().x, 0, 2 });
    Ride(sheep, last);
    player.Tap(sheep.object());
    EXPECT_TRUE(Rides(sheep));
    // Merely still riding isn't enough, because the sheep could have got off and on again. That
    // would show in the wear, so the value must still be exactly 1.
    EXPECT_EQ(last.Get<DecayHandler>()->decayValue(), 1) << "it got off and on again";
}

TEST_F(ToysTest, WhoBuysTheFirstOneLearnsToPushItInTime)
{
    NewSheep({ -2, 0, 2 });
    NewSheep({ 2, 0, 2 });
    // The tutorials are only declared in this file, so they are passed around as class information
    // and looked up by it.
    const std::pair<ItemEnum, ClassInfo> lessons[] = { { ItemEnum::ItemTrampoline, ClassInfo::OfDeclared<TutorialTrampoline>() },
        { ItemEnum::ItemSwing, ClassInfo::OfDeclared<TutorialSwing>() }, { ItemEnum::ItemSeeSaw, ClassInfo::OfDeclared<TutorialSeesaw>() } };
    Newcomer newcomer(player);
    for (const auto& [toy, lesson] : lessons)
    {
        TutorialSystem::GetTutorial(lesson)->Init();            // it was learned already
        // The purse is filled anew for each toy, as buying the one before has cost something.
        ShopInHand::FillPurse();
        // The toy is bought and set down as a player would do it, which is what has to start its
        // lesson.
        ShopInHand::PutDown(toy, { 0, 0, 3 });
        EXPECT_TRUE(TutorialSystem::GetTutorial(lesson)->IsRunning()) << lesson.name();
        EXPECT_TRUE(newcomer.PlayUntil([&] { return TutorialSystem::IsTutorialFinished(lesson); }, 3)) << lesson.name();
        // Toys of the three types are cleared away, so that the next one finds the same place
        // free.
        for (const ObjectPool::ObjectType type : { kPropTrampoline, kPropSwing, kPropSeesaw })
            for (SceneObject* done : ObjectPool::GetInstance().GetObjectsInPasture(type))
                ObjectPool::GetInstance().TryToPoolObject(done, true);
        player.Wait(3);
    }
}

TEST_F(ToysTest, ASledgeThatIsSetDownBesideSomethingStaysThere)
{
    ASSERT_TRUE(player.TravelTo(Environments::kWinter));
    const auto onGround = [](float x) { return Vector3(x, GlobalGameObjects::WorldGenerator()->GetGroundHeight(x, 3), 3); };
    ObjectPool::Spawn(kPropStone, onGround(0));
    ShopItem& item = ShopInHand::Item("ItemSledge"_item);
    item.setCharges(1);
    // Begins the placing as the shop would, with the sledge still in the hand and one charge to
    // spend.
    auto* preview = PlaceablePropInputHandler::CreateObject(kPropSledge, 0, {}, {}, {}, &item, false);
    ASSERT_TRUE(preview);
    // As near as the tick lets it.
    for (float x = 0.3f; x < 3 && PlaceablePropInputHandler::Current(); x += 0.05f)
    {
        // Moves away from the stone in steps of 0.05 and tries to accept at each. While it is too
        // near the placing goes on; the first accepted place ends it and with it the loop.
        preview->InputUpdate(Camera::Game()->WorldToScreen(onGround(x)));
        preview->OnAcceptClicked();
        player.Frames(1);
    }
    ASSERT_EQ(ObjectPool::GetInstance().GetObjectCount(kPropSledge), 1);
    const SceneObject* sledge = ObjectPool::GetInstance().GetObjectsInPasture(kPropSledge).front();
    const float place = sledge->transform()->position().x;
    // The sledge must have been accepted close to the stone, or the test wouldn't show whether the
    // two push each other apart afterwards.
    EXPECT_LT(place, 1.5f);
    player.Wait(3);
    EXPECT_NEAR(sledge->transform()->position().x, place, 0.1f);
}
