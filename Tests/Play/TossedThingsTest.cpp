// What lies loose on the pasture, in the player's hand.

#include "Engine/Graphics/Camera.h"
#include "Engine/Platform/ScriptedInput.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Sheep/AI/PlanGuessIntention.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Sheep/States/StateUserInputRoll.h"
#include "Scripts/World/PhysicObject.h"
#include "Tests/Play/LivingPasture.h"

using enum ObjectPool::ObjectType;

// Gives the tests a single apple on an emptied pasture. They move it by scripted fingers in screen
// coordinates and judge it by its place in the world, with OnScreen() leading from one to the
// other.
class TossedThingsTest : public LivingPastureTest
{
protected:
    TossedThingsTest()
    {
        // Has to come before the apple is spawned, as it would put that away too.
        ObjectPool::GetInstance().PoolAllObjects();
        apple = ObjectPool::Spawn(kFruitApple, OnGround({ 0, 0, 3 }));
        player.Wait(1);
    }
    static Vector3 OnGround(Vector3 place) { return { place.x, GlobalGameObjects::WorldGenerator()->GetGroundHeight(place), place.z }; }
    Vector3 Place() const { return apple->transform()->position(); }
    float Height() const { return Place().y - OnGround(Place()).y; }
    static Vector2 OnScreen(Vector3 place) { return Camera::Game()->WorldToScreen(place); }
    bool ComesToRest()
    {
        // An apple that was lying still may count as asleep until the physics has noticed the
        // change. Two frames keep that old sleep from being taken for the new rest.
        player.Frames(2);
        return player.WaitUntil([&] { return apple->Get<PhysicObject>()->isSleeping(); }, 10);
    }

    Ref<SceneObject> apple;
};

TEST_F(TossedThingsTest, AnAppleIsCarriedAndFallsWhereItIsLetGo)
{
    const Vector2 from = player.PlaceOf(apple);
    // The way between the two places on the screen is added to where the finger starts, so it
    // needn't grip the apple at its origin.
    const Vector2 to = from + OnScreen(OnGround({ 2, 0, 3 })) - OnScreen(Place());
    ScriptedInput::PressFinger(0, from);
    for (int i = 1; i <= 30; ++i)
    {
        ScriptedInput::MoveFinger(0, Lerp(from, to, static_cast<float>(i) / 30));
        player.Frames(1);
    }
    // The finger rests before it lifts, so the apple is dropped and not thrown.
    player.Wait(1);
    EXPECT_GT(Height(), 0.4f) << "it hangs in the air";
    ScriptedInput::LiftFinger(0);
    ASSERT_TRUE(ComesToRest());
    EXPECT_NEAR(Height(), 0, 0.02f);
    EXPECT_NEAR(Place().x, 2, 0.5f);
}

TEST_F(TossedThingsTest, AnAppleFliesOnWhenItIsThrown)
{
    const Vector2 from = player.PlaceOf(apple);
    const Vector2 to = from + Vector2(250, 200);
    player.Throw(from, to);
    // Taken right after the release, so the way the finger carried the apple doesn't count as
    // flight.
    const float released = Place().x;
    ASSERT_TRUE(ComesToRest());
    EXPECT_GT(Place().x, released + 0.5f);
}

TEST_F(TossedThingsTest, AnAppleThatIsThrownUpComesBackSoon)
{
    const Vector2 from = player.PlaceOf(apple);
    player.Throw(from, from + Vector2(60, 300));
    EXPECT_GT(Height(), 2);
    EXPECT_TRUE(player.WaitUntil([&] { return Height() < 0.5f; }, 7));
}

// On the way into the menu, or to another land.
TEST_F(TossedThingsTest, WhatIsHeldIsLetGoWhenNobodyMayTouchAnything)
{
    const FlockSheep& sheep = NewSheep({ -3, 0, 3 });
    MindOf(sheep).StopCurrentPlan();
    MindOf(sheep).SetMinimumDelayUntilNextPlan(60);
    player.Frames(2);
    Vector2 fruit = player.PlaceOf(apple);
    ScriptedInput::PressFinger(0, fruit);
    // The tail's collider may be inactive while nobody touches the sheep, so the search has to
    // include inactive children.
    ScriptedInput::PressFinger(1, OnScreen(sheep.object()->InChildren<SheepPartTailCollider>(Inactive::Include)->transform()->position()));
    for (int i = 0; i < 30; ++i)
    {
        // Thirty steps of 4 lift the finger by 120 on the screen.
        ScriptedInput::MoveFinger(0, fruit += Vector2(0, 4));
        player.Frames(1);
    }
    EXPECT_GT(Height(), 0.5f);
    EXPECT_TRUE(StateOf(sheep).Is<StateUserInputRoll>());
    // Neither finger is lifted in this test. Blocking the input must by itself drop the apple and
    // end the roll.
    GlobalGameObjects::InputMaster()->BlockAllInputs(true);
    EXPECT_TRUE(ComesToRest());
    EXPECT_FALSE(StateOf(sheep).Is<StateUserInputRoll>());
}

TEST_F(TossedThingsTest, ATappedAppleStaysWhereItIsAndASheepComesForIt)
{
    const FlockSheep& sheep = NewSheep({ 1.5f, 0, 3 });
    // Kept from before the tap, to show that tapping moves the apple by no more than 0.01.
    const Vector3 place = Place();
    player.Tap(apple);
    player.Frames(5);
    EXPECT_NEAR(Distance(Place(), place), 0, 0.01f);
    EXPECT_TRUE(As<PlanGuessIntention>(MindOf(sheep).GetCurrentPlan()));
}
