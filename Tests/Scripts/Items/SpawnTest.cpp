// Plants that come up by themselves.

#include "Engine/Physics/BoxCollider.h"
#include "Scripts/Items/Consumable.h"
#include "Scripts/Items/ConsumablesSpawnManager.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Tests/Scripts/Items/ThingsTest.h"

// Lets a spawner bring up grass, either by its timer or by a direct call, and checks how often,
// where and whether plants appear. The fixture keeps the timers of the five kinds far from running
// out, so that nothing comes up unasked. Tests run a timer out themselves or change the pasture's
// bounds first. Steps of zero seconds let objects update without using up any timer.
class SpawnTest : public ThingsTest
{
protected:
    SpawnTest()
    {
        spawner = SceneObject::Create("Spawner")->Add<ConsumablesSpawnManager>();
        const std::pair<ConsumableSpawnData*, ObjectPool::ObjectType> kinds[] = { { &spawner->grass, kConsumableGrass }, { &spawner->flowers, kConsumableFlower },
            { &spawner->mushrooms, kConsumableMushroom }, { &spawner->herbs, kConsumableHerb }, { &spawner->clovers, kConsumableClover } };
        for (const auto& [data, type] : kinds)
        {
            data->objectType = type;
            data->timer = 1000;
        }
        spawner->grass.maxObjects = 3;
        Steps(1, 0);
    }
    // A direct call isn't held back by the limit of 3 set above: a test below expects more than 20
    // plants from it.
    SceneObject* Spawn(const SceneObject* awayFrom = nullptr, bool force = false) { return spawner->SpawnAtRandomPosition(spawner->grass, 1, awayFrom, force); }

    Ref<ConsumablesSpawnManager> spawner;
};

TEST_F(SpawnTest, LargeFlocksGetMoreFoodButNotWithoutEnd)
{
    const auto wait = [this] {
        // An empty timer makes the spawner act in the next step and draw a new delay. As the step
        // lasts no time, the value returned is the full delay.
        spawner->grass.timer = 0;
        Steps(1, 0);
        return spawner->grass.timer;
    };
    EXPECT_GE(wait(), 45);
    EXPECT_EQ(Pool().GetObjectCount(kConsumableGrass), 0);          // nobody eats it
    // Sheep are added and not removed between cases, so the numbers have to rise. From 25 sheep
    // on, the shortest delay of 30 seconds is the one left.
    struct
    {
        int sheep;
        float from;
        float to;
    } cases[] = { { 9, 45, 60 }, { 10, 30, 45 }, { 25, 30, 30 } };
    for (const auto& one : cases)
    {
        SetSheep(one.sheep);
        for (int i = 0; i < 5; ++i)
        {
            const float seconds = wait();
            EXPECT_GE(seconds, one.from) << one.sheep;
            EXPECT_LE(seconds, one.to) << one.sheep;
        }
    }
    EXPECT_EQ(Pool().GetObjectCount(kConsumableGrass), 3);
    spawner->PreventSpawnOfConsumables();
    EXPECT_GT(spawner->grass.timer, 1e9f);
    spawner->EnableSpawnOfConsumables();
    // The timer returns to the 1000 from the fixture, not to the 30 it had before the stop.
    EXPECT_EQ(spawner->grass.timer, 1000);
}

TEST_F(SpawnTest, PlantsComeUpEverywhereOnFreeGround)
{
    for (const float width : { 20.f, 31.f })
    {
        // The pasture starts at x -10, so this makes it 20 or 31 wide. Plants keep half a unit
        // from the edges: x runs from -9.5 to 9.5 or to 20.5.
        bounds->worldMax = { width - 10, 10 };
        std::vector<Vector3> places;
        for (SceneObject* plant = Spawn(); plant && places.size() < 60; plant = Spawn())
        {
            const Vector3 place = plant->transform()->position();
            EXPECT_GE(place.x, -9.5f);
            EXPECT_LE(place.x, width - 10.5f);
            EXPECT_FLOAT_EQ(place.y, ground->GetGroundHeight(place));
            for (const Vector3 other : places)
                EXPECT_GT(Distance(other, place), 0.5f);
            places.push_back(place);
            Steps(1, 0);
        }
        EXPECT_GT(places.size(), 20u);
        // The right third starts at x 3.3 for a width of 20 and at 10.7 for 31, so a spawner that
        // ignored the new bounds would fail the second round.
        const float third = width - 10 - width / 3;
        EXPECT_TRUE(std::any_of(places.begin(), places.end(), [&](Vector3 place) { return place.x > third; })) << width;
        Pool().PoolAllObjects();
    }
}

TEST_F(SpawnTest, NoRoomNoPlantUnlessForced)
{
    bounds->worldMax = { 10, 1.5f };
    EXPECT_FALSE(Spawn());
    bounds->worldMax = { -7, 10 };                                  // deeper than wide
    EXPECT_FALSE(Spawn());
    const SceneObject* forced = Spawn(nullptr, true);
    ASSERT_TRUE(forced);
    // The strip ends at x -7, so a forced plant comes up at 0 without regard to it.
    EXPECT_EQ(forced->transform()->position().x, 0);
}

TEST_F(SpawnTest, KeepsAwayFromAndInFrontOfAThing)
{
    // Thirds are counted from 0 on the left. Beside a thing in an outer third the plant takes the
    // middle, and beside one in the middle it goes to the right.
    const std::pair<float, int> cases[] = { { -8, 1 }, { 0, 2 }, { 8, 1 } };        // the third in which it comes up
    for (const auto& [x, third] : cases)
        for (int i = 0; i < 10; ++i)
        {
            const SceneObject* thing = Put<BoxCollider>("Thing", { x, 0, 8 })->object();
            const Vector3 place = Spawn(thing, true)->transform()->position();
            // The usable 19 units make thirds of about 6.33. A plant at x 2 gives 11.5 / 6.33,
            // about 1.8, which is cut to 1, the middle.
            EXPECT_EQ(static_cast<int>((place.x + 9.5f) / (19 / 3.f)), third) << x;
            EXPECT_LE(place.z, 4);
            Pool().PoolAllObjects();
        }
}
