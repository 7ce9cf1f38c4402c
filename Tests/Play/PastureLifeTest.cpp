// The pasture of a first start, left to itself.
#include "Tests/Play/Player.h"

#include "Engine/Core/Scenes.h"
#include "Scripts/Clouds/ThunderController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/SheepSpawner.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateDrinking.h"
#include "Scripts/Sheep/States/StateEating.h"
#include "Scripts/Sheep/States/StateHappyStarGain.h"
#include "Scripts/Sheep/States/StateSleeping.h"
#include "Scripts/World/DayController.h"
#include "Scripts/World/WorldConstraints.h"
#include "Scripts/World/WorldGenerator.h"

#include <gtest/gtest.h>
#include <map>

namespace
{
// What a sheep did, and what should never happen to it.
struct Diary
{
    int meals = 0;
    int drinks = 0;
    int sleepsByNight = 0;
    int sleepsByDay = 0;
    ClassInfo last;

    float highest = 0;                                      // above the ground, without a jump
    float farthest = 0;                                     // out of the pasture
    int sameFor = 0;                                        // seconds, awake
    int longest = 0;

    void Watch(const FlockSheep& sheep)
    {
        const Vector3 place = sheep.transform()->position();
        const auto& machine = *sheep.Get<SheepStateMachine>();
        if (!machine.Is<StateHappyStarGain>())
            highest = std::max(highest, place.y - GlobalGameObjects::WorldGenerator()->GetGroundHeight(place));
        farthest = std::max(farthest, Distance(GlobalGameObjects::WorldConstraints()->ClampToBounds(place), place));

        const ClassInfo state = machine.GetCurrentState()->classInfo();
        sameFor = state == last && !machine.Is<StateSleeping>() ? sameFor + 1 : 0;
        longest = std::max(longest, sameFor);
        if (state == std::exchange(last, state))
            return;
        meals += machine.Is<StateEating>();
        drinks += machine.Is<StateDrinking>();
        if (machine.Is<StateSleeping>())
            ++(DayController::dayTimeValue() < 0.5f ? sleepsByNight : sleepsByDay);
    }
};
}

// They get by, though not as well as with a player: one may starve, and whoever eats little grows little wool.
TEST(PastureLife, SheepGetByOnTheirOwnForAnHour)
{
    Player player;
    ASSERT_TRUE(player.StartPlaying());
    ASSERT_EQ(GlobalGameObjects::FlockManager()->GetSheepCount(), 1);
    EXPECT_EQ(GlobalGameObjects::FlockManager()->mSheeps[0]->Name(), "T_NAME_MALE_07");
    for (int i = 0; i < 4; ++i)
        GlobalGameObjects::SheepSpawner()->SpawnSheep(GlobalGameObjects::SheepSpawner()->GetRandomPositionInPasture(), true);

    std::map<FlockSheep*, Diary> flock;
    int objects = 0;
    for (int second = 0; second < 3600; ++second)
    {
        player.LookAway(1);
        for (Cloud::ThunderController* thunder : Scenes::All<Cloud::ThunderController>())
            thunder->setEnabled(false);                     // it shears them, and a bare sheep needs help
        for (FlockSheep* sheep : GlobalGameObjects::FlockManager()->mSheeps)
            flock[sheep].Watch(*sheep);
        if (second == 1200)
            objects = Scenes::ObjectCount();
    }
    EXPECT_LT(Scenes::ObjectCount(), objects * 11 / 10);          // nothing piles up

    EXPECT_EQ(player.TakeProblems(), std::vector<std::string>());
    ASSERT_EQ(flock.size(), 5u);
    EXPECT_GE(GlobalGameObjects::FlockManager()->GetSheepCount(), 3);
    for (FlockSheep* sheep : GlobalGameObjects::FlockManager()->mSheeps)
    {
        const Diary& life = flock.at(sheep);
        EXPECT_GT(life.meals, 4);
        EXPECT_GT(life.drinks, 1);
        EXPECT_GT(life.sleepsByNight + life.sleepsByDay, 0);
        EXPECT_LT(life.highest, 0.6f);                      // some stand on stones
        EXPECT_LT(life.farthest, 0.5f);
        EXPECT_LT(life.longest, 90);
    }
}
