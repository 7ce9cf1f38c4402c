// The pasture of a first start, left to itself.
#include "Tests/Play/Player.h"

#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/SheepSpawner.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateDrinking.h"
#include "Scripts/Sheep/States/StateEating.h"
#include "Scripts/Sheep/States/StateSleeping.h"
#include "Scripts/World/DayController.h"
#include "Scripts/World/WorldConstraints.h"

#include <gtest/gtest.h>
#include <map>

namespace
{
// How often a sheep did what.
struct Deeds
{
    int meals = 0;
    int drinks = 0;
    int sleepsByNight = 0;
    int sleepsByDay = 0;
    ClassInfo last;

    void Watch(const SheepStateMachine& sheep)
    {
        const ClassInfo state = sheep.GetCurrentState()->classInfo();
        if (state == std::exchange(last, state))
            return;
        meals += sheep.Is<StateEating>();
        drinks += sheep.Is<StateDrinking>();
        if (sheep.Is<StateSleeping>())
            ++(DayController::dayTimeValue() < 0.5f ? sleepsByNight : sleepsByDay);
    }
};
}

TEST(PastureLife, SheepLookAfterThemselvesForAnHour)
{
    Player player;
    ASSERT_TRUE(player.StartPlaying());
    ASSERT_EQ(GlobalGameObjects::FlockManager()->GetSheepCount(), 1);
    EXPECT_EQ(GlobalGameObjects::FlockManager()->mSheeps[0]->Name(), "T_NAME_MALE_07");
    for (int i = 0; i < 4; ++i)
        GlobalGameObjects::SheepSpawner()->SpawnSheep(GlobalGameObjects::SheepSpawner()->GetRandomPositionInPasture(), true);

    std::map<FlockSheep*, Deeds> flock;
    for (int second = 0; second < 3600; ++second)
    {
        player.LookAway(1);
        for (FlockSheep* sheep : GlobalGameObjects::FlockManager()->mSheeps)
            flock[sheep].Watch(*sheep->Get<SheepStateMachine>());
    }

    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
    EXPECT_EQ(GlobalGameObjects::FlockManager()->GetSheepCount(), 5);
    ASSERT_EQ(flock.size(), 5u);
    for (const auto& [sheep, deeds] : flock)
    {
        EXPECT_GT(deeds.meals, 10);
        EXPECT_GT(deeds.drinks, 7);
        EXPECT_GT(deeds.sleepsByNight, 6);                  // of twelve nights
        EXPECT_GT(deeds.sleepsByNight, deeds.sleepsByDay);
        EXPECT_GT(sheep->health.value(), -20);
        EXPECT_GT(sheep->GetWoolSize(), WoolSizeController::WoolSize::kSizeSmall);
        const Vector3 place = sheep->transform()->position();
        EXPECT_EQ(GlobalGameObjects::WorldConstraints()->ClampToBounds(place), place);
    }
}
