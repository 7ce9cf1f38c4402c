// What lies on the pasture, under the player's finger and over a restart.

#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/Clouds/RainTarget.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/Sheep/AI/PlanGuessIntention.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/SheepRainTarget.h"
#include "Scripts/Sheep/States/StateRoll.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/DekoGrass.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Tests/Play/LivingPasture.h"

// Lets sheep, grass, rocks, pickups and props act on a running pasture and checks the outcome by
// their transforms, plans, states and counters. The tests spawn things through the pool, act on
// them by a tap or a direct call, let frames or seconds pass, and only then look, since reactions
// need game time. Several tests put an object back and take it out again, or restart the game, to
// see which state is cleared and which is kept. The pool and the game's managers are shared, so
// what a loop pass spawns is put away before the next one.
class TutorialFlower;

using enum ObjectPool::ObjectType;

class ThingsOnPastureTest : public LivingPastureTest
{
protected:
    static SceneObject* New(ObjectPool::ObjectType type, Vector3 place) { return ObjectPool::Spawn(type, place); }
    // Gives the present total, not a change, so the tests expect whole stocks such as 50 gems
    // before an arrival and 51 after it.
    static int Held(Resource resource) { return GlobalGameObjects::ResourceManager()->ResourceAmounts().at(resource); }
};

TEST_F(ThingsOnPastureTest, ATapOnGrassCallsTheNearestSheepToIt)
{
    // The grass is at x 0 with one sheep 1.5 to the right and the other 1.9 to the left, so only
    // 0.4 of distance decides who is called.
    SceneObject* grass = New(kConsumableGrass, { 0, 0, 2 });
    FlockSheep& near = NewSheep({ 1.5f, 0, 2 });
    const FlockSheep& far = NewSheep({ -1.9f, 0, 2 });
    player.Tap(grass);
    // The tap needs a few frames before the grass has stretched and a plan has been chosen.
    player.Frames(4);
    EXPECT_GT(grass->transform()->localScale().y, 1);
    EXPECT_TRUE(As<PlanGuessIntention>(MindOf(near).GetCurrentPlan()));
    EXPECT_FALSE(As<PlanGuessIntention>(MindOf(far).GetCurrentPlan()));
    // Having the plan isn't enough: the sheep must also arrive and eat, which shows as a consume
    // value below 10.
    EXPECT_TRUE(player.WaitUntil([&] { return grass->Get<Consumable>()->consumeValue() < 10; }, 20));
}

// Not the grass beside it, and no friend either.
TEST_F(ThingsOnPastureTest, ASheepThatIsPutDownWhereALessonPointsEatsThat)
{
    // The flower is 1.5 away from the sheep but the grass only 0.5, so a choice by distance alone
    // would take the grass.
    SceneObject* flower = New(kConsumableFlower, { 1.5f, 0, 2 });
    New(kConsumableGrass, { -0.5f, 0, 2 });
    FlockSheep& sheep = NewSheep({ 0, 0, 2 });
    NewSheep({ 0, 0, 2.5f });
    TutorialSystem::GetTutorial<TutorialFlower>()->Init();      // it was learned already
    TutorialSystem::ShowTutorial<TutorialFlower>(flower);
    player.Frames(1);
    // The guess is started directly instead of by dragging the sheep, so the test covers the
    // choice of target and not the finger input.
    MindOf(sheep).StartGuessIntention();
    // A plan's target is compared with the Consumable on the flower, not with the scene object
    // that carries it.
    EXPECT_EQ(MindOf(sheep).GetCurrentPlan()->target(), flower->Get<Consumable>());
}

TEST_F(ThingsOnPastureTest, ASheepThatRollsIntoARockStandsBesideItAfterwards)
{
    // Measured against the ground as the mover of that sheep sees it, so a sheep left on top of
    // the rock would show up as too high if its mover doesn't count the rock as ground.
    const auto height = [](const FlockSheep& sheep) { return sheep.transform()->position().y - sheep.Get<SheepMover>()->GetGroundHeight(sheep.transform()->position()); };
    for (const float depth : { -0.3f, 0.f, 0.3f })
        for (const float side : { -1.f, 1.f })
        {
            SceneObject* rock = New(kPropStone, { 0, 0, 3 });
            // With side 1 the sheep starts at x -2.5 and rolls right, with side -1 it starts at
            // 2.5 and rolls left. The depth makes it meet the rock in the middle or 0.3 off to
            // either side.
            FlockSheep& sheep = NewSheep({ -2.5f * side, 0, 3 + depth });
            MindOf(sheep).StopCurrentPlan();
            // Without a plan for 60 seconds the sheep can't walk off while it is being watched.
            MindOf(sheep).SetMinimumDelayUntilNextPlan(60);
            StateOf(sheep).Force<StateRoll>([&](StateRoll& roll) { roll.force.x = side; });
            ASSERT_TRUE(player.WaitUntil([&] { return !StateOf(sheep).Is<StateRoll>(); }, 5));
            // The product is negative as long as the sheep is on the side it came from: x -0.8
            // with side 1, or x 0.8 with side -1.
            EXPECT_LT(sheep.transform()->position().x * side, 0) << "it got past the rock";
            for (int i = 0; i < 20; ++i)
            {
                // Twenty looks at 0.2 seconds apart cover 4 seconds, so a sheep that is lifted
                // only later is noticed too.
                player.Wait(0.2f);
                EXPECT_LT(height(sheep), 0.02f) << depth << ' ' << side << ' ' << i;
            }
            ObjectPool::GetInstance().TryToPoolObject(rock, true);
            ObjectPool::GetInstance().TryToPoolObject(sheep.object(), true);
        }
}

TEST_F(ThingsOnPastureTest, ANewSheepIsDry)
{
    const FlockSheep& soaked = NewSheep();
    soaked.Get<SheepRainTarget>()->HitByRain(90);
    ObjectPool::GetInstance().TryToPoolObject(soaked.object(), true);
    player.Frames(2);
    const FlockSheep& next = NewSheep();
    // The same address proves that this is the soaked sheep again. With another one, the checks
    // for dryness would say nothing.
    ASSERT_EQ(&next, &soaked) << "the pool hands out the same again";
    EXPECT_EQ(next.Get<SheepRainTarget>()->rainAmount(), 0);
    EXPECT_FALSE(next.Get<SheepRainTarget>()->isDrenched());
}

TEST_F(ThingsOnPastureTest, WhatWasUsedBeforeIsAsNew)
{
    // Puts the thing away and spawns up to 100 of its type until the same address returns. The
    // others spawned on the way stay on the pasture. FAIL leaves only this lambda, so the test
    // itself goes on after it.
    const auto putAwayAndTakeAgain = [](SceneObject* thing, ObjectPool::ObjectType type) {
        ObjectPool::GetInstance().TryToPoolObject(thing, true);
        for (int i = 0; i < 100; ++i)
            if (New(type, { 0, 0, 2 }) == thing)
                return;
        FAIL() << "it doesn't come back";
    };
    SceneObject* grass = New(kConsumableGrass, { 0, 0, 2 });
    player.Tap(grass);
    player.Frames(4);
    // The tap must have changed the scale first, or the later check for 1 would pass without
    // proving a reset.
    ASSERT_GT(grass->transform()->localScale().y, 1);
    putAwayAndTakeAgain(grass, kConsumableGrass);
    EXPECT_EQ(grass->transform()->localScale().y, 1);

    SceneObject* trampoline = New(kPropTrampoline, { 0, 0, 2 });
    const Transform* pole = trampoline->FindNamed("Pole_1")->transform();
    // This is a copy, so it keeps the angles from before the tap while the pole moves on.
    const Vector3 upright = pole->localEulerAngles();
    player.Tap(trampoline);
    player.Frames(4);
    ASSERT_NE(pole->localEulerAngles(), upright);
    putAwayAndTakeAgain(trampoline, kPropTrampoline);
    EXPECT_EQ(pole->localEulerAngles(), upright);
    ObjectPool::GetInstance().TryToPoolObject(trampoline, true);

    SceneObject* campfire = New(kPropCampfire, { 0, 0, 4 });
    auto* wood = campfire->InChildren<RainTarget>();
    wood->HitByRain(80);
    ASSERT_TRUE(wood->isDrenched());
    putAwayAndTakeAgain(campfire, kPropCampfire);
    EXPECT_FALSE(wood->isDrenched());
}

TEST_F(ThingsOnPastureTest, GrassAndStonesHaveTheColoursOfTheLand)
{
    ASSERT_TRUE(player.TravelTo(Environments::kWildWest));
    for (SceneObject* cloud : ObjectPool::GetInstance().GetObjectsInPasture(kCloudCloud))
        ObjectPool::GetInstance().TryToPoolObject(cloud, true);
    // Read after the journey, so these are the colours of the land where the things are spawned
    // next.
    const EnvironmentData& land = GlobalGameObjects::EnvironmentsManager()->GetCurrentEnvironmentData();
    const struct { ObjectPool::ObjectType type; Color color; } cases[] = { { kConsumableGrass, land.grassColor }, { kPropStone, land.stoneColor } };
    for (const auto& c : cases)
        for (int i = 0; i < 8; ++i)
        {
            const SceneObject* thing = ObjectPool::GetInstance().GetObject(c.type, 0, true, true, Vector3(static_cast<float>(i), 0, 4));
            player.Frames(3);
            // Goes through the sprite renderers below "Complete", so a single part in another
            // colour is enough to fail.
            for (const SpriteRenderer* picture : thing->Find("Complete")->AllInChildren<SpriteRenderer>())
                EXPECT_EQ(picture->color(), c.color) << picture->sprite()->name();
        }
}

TEST_F(ThingsOnPastureTest, PickupsAndGrassSurviveARestart)
{
    New(kConsumableGrass, { 2, 0, 3 })->Get<Consumable>()->setConsumeValue(1.5f);
    New(kDefaultResourceWood, { -2, 1, 2 });
    SceneObject* gem = New(kDefaultResourceGem, { 0, 1, 2 });
    player.Wait(1);
    player.Tap(gem);
    player.Frames(10);                                      // it flies
    // The gem isn't counted while it flies. The restart comes in that moment, and afterwards the
    // total must still rise by exactly one.
    EXPECT_EQ(Held(Resource::Gem), 50);

    player.Restart();
    WaitForPasture();
    const std::vector<SceneObject*> plants = ObjectPool::GetInstance().GetObjectsInPasture(kConsumableGrass);
    ASSERT_FALSE(plants.empty());
    // Other grass may be there as well, so the saved one is recognised by lying within 1 of its
    // old place.
    const auto saved = std::find_if(plants.begin(), plants.end(), [](const SceneObject* plant) { return Distance(plant->transform()->position(), { 2, 0, 3 }) < 1; });
    // This has to stop the test, because the next line dereferences the iterator.
    ASSERT_NE(saved, plants.end());
    EXPECT_FLOAT_EQ((*saved)->Get<Consumable>()->consumeValue(), 1.5f);
    player.Wait(8);
    EXPECT_EQ(Held(Resource::Gem), 51);
    EXPECT_EQ(Held(Resource::Wood), 6);                     // picked up by itself
}

// Whoever waits for the loaded game takes a frame of the loading screen.
TEST_F(ThingsOnPastureTest, ManyThingsDontMakeLoadingLonger)
{
    // Five rows of twelve: x runs from -6.6 to 6.6 in steps of 1.2 and z from 1 to 5. Number 13,
    // for example, stands at x -5.4 and z 2.
    for (int i = 0; i < 60; ++i)
        New(kPropStone, { static_cast<float>(i % 12) * 1.2f - 6.6f, 0, static_cast<float>(i / 12) + 1.f });
    player.Restart();
    WaitForPasture();
    // With 60 stones on the pasture, fewer than 40 listeners means that the stones can't each have
    // added one.
    EXPECT_LT(GlobalGameObjects::SaveGameManager()->OnFinishedLoading.Snapshot().size(), 40u);

    const std::vector<DekoGrass*> tufts = Scenes::All<DekoGrass>();
    // At least one tuft must be sunk more than 0.2 below the ground once loading is done. An empty
    // list gives false, so missing tufts fail here too.
    EXPECT_TRUE(std::any_of(tufts.begin(), tufts.end(), [](const DekoGrass* tuft) {
        const Vector3 place = tuft->transform()->position();
        return place.y < GlobalGameObjects::WorldGenerator()->GetGroundHeight(place) - 0.2f;
    }));
}
