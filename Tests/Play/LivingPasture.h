// LivingPasture.h
// The real pasture after a first start, at noon, with only those sheep and things on it that a test puts there.
#pragma once

#include "Engine/Core/Random.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Physics/Layers.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Items/ConsumablesSpawnManager.h"
#include "Scripts/Items/GrowingConsumable.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/AI/PlanController.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/SheepSpawner.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/World/DayController.h"
#include "Scripts/World/WorldGenerator.h"
#include "Tests/Play/Player.h"

#include <gtest/gtest.h>

// Gives tests a running pasture that is emptied of sheep, food and puddles, so that what happens
// there comes from what a test adds. The constructor starts the game, clears it, turns off what
// would interfere, and only then drops old problems and seeds the random numbers. Tests add sheep,
// lambs and meals through the helpers, reach a sheep's state and plans through StateOf() and
// MindOf(), and let time pass through player. Whatever problem comes up after the setup fails the
// test at its end.
class LivingPastureTest : public testing::Test
{
protected:
    LivingPastureTest()
    {
        WaitForPasture();
        using Type = ObjectPool::ObjectType;
        // Types that aren't listed, such as trees, stay where they are.
        for (const Type type : { Type::kSheepAdult, Type::kConsumableGrass, Type::kConsumableFlower, Type::kConsumableMushroom, Type::kConsumableHerb,
                 Type::kConsumableClover, Type::kPuddlePuddle })
            for (SceneObject* object : ObjectPool::GetInstance().GetObjectsInPasture(type))
                ObjectPool::GetInstance().TryToPoolObject(object, true);
        GlobalGameObjects::ConsumablesSpawnManager()->setEnabled(false);
        GlobalGameObjects::ChallengeController()->setEnabled(false);       // no offers
        GlobalGameObjects::DayController()->setTimeValue(0.5f);
        // Drops what came up during loading and clearing, so the destructor reports only problems
        // of the test itself.
        player.TakeProblems();
        // Has to stay the last step, so that each test begins with the same numbers however many
        // were drawn before.
        Random::Seed(TestSeed());                               // whatever loading drew
    }
    // Holds for derived fixtures too: a test that expects a problem has to take it out itself
    // before it ends.
    ~LivingPastureTest() override { EXPECT_EQ(player.TakeProblems(), std::vector<std::string>()); }

    void WaitForPasture() { EXPECT_TRUE(player.StartPlaying()); }

    FlockSheep& NewSheep(Vector3 place = { 0, 0, 3 }) { return Settled(GlobalGameObjects::SheepSpawner()->SpawnSheep(place, true)); }
    FlockSheep& NewLamb(Vector3 place = { 0, 0, 3 }) { return Settled(GlobalGameObjects::SheepSpawner()->SpawnBabySheep(place, true)); }

    // Plain food or water, for about five mouthfuls.
    static Consumable& NewMeal(Vector3 place, float foodFactor, float waterFactor)
    {
        // The height that a caller gives is replaced, so only x and z of the place count.
        place.y = GlobalGameObjects::WorldGenerator()->GetGroundHeight(place);
        SceneObject* object = SceneObject::Create("Meal");
        object->setLayer(Layers::Number("Items"));
        object->transform()->setPosition(place);
        object->Add<BoxCollider>();
        auto* meal = object->Add<GrowingConsumable>();
        // The limit is set before the value, so the meal starts full, at 5 of 5.
        meal->maxConsumeValue = 5;
        meal->foodFactor = foodFactor;
        meal->waterFactor = waterFactor;
        meal->setConsumeValue(5);
        return *meal;
    }

    static SheepStateMachine& StateOf(const FlockSheep& sheep) { return *sheep.Get<SheepStateMachine>(); }
    static PlanController& MindOf(const FlockSheep& sheep) { return *sheep.Get<PlanController>(); }
    // As a plan of its own. A state that is only forced ends as soon as the sheep decides on something else.
    template <class State> static void LetDo(const FlockSheep& sheep) { MindOf(sheep).StartNewPlanWithState(ClassInfo::Of<State>()); }
    // A list of its own, so a test can go through it while the flock changes. The sheep themselves
    // aren't copied, and their order is that of the manager.
    static std::vector<FlockSheep*> Flock()
    {
        const auto& sheep = GlobalGameObjects::FlockManager()->mSheeps;
        return { sheep.begin(), sheep.end() };
    }

    Player player;

private:
    FlockSheep& Settled(SceneObject* sheep)
    {
        // A new sheep gets ten frames to start up before a test looks at it or gives it a plan.
        // These frames also pass for everything else in the pasture.
        player.Frames(10);
        return *sheep->Get<FlockSheep>();
    }
};
