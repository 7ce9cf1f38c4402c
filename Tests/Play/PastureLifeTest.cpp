// The pasture left to itself.
#include "Tests/Play/LivingPasture.h"

#include "Scripts/Sheep/States/StateDrinking.h"
#include "Scripts/Sheep/States/StateEating.h"
#include "Scripts/Sheep/States/StateSleeping.h"
#include "Scripts/World/WorldConstraints.h"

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
};
}

class PastureLifeTest : public LivingPastureTest
{
protected:
    // What was eaten up comes up again.
    void Grow()
    {
        for (size_t i = 0; i < meals.size(); ++i)
            if (!meals[i])
                meals[i] = &NewMeal({ -9 + 2 * static_cast<float>(i), 0, i % 2 ? 2.5f : 6 }, i % 2 ? 12.f : 0, i % 2 ? 0 : 12.f);
    }
    void Watch()
    {
        for (FlockSheep* sheep : Flock())
        {
            Deeds& life = lives[sheep];
            const SheepStateMachine& machine = StateOf(*sheep);
            const ClassInfo state = machine.GetCurrentState()->classInfo();
            if (state == std::exchange(life.last, state))
                continue;
            life.meals += machine.Is<StateEating>();
            life.drinks += machine.Is<StateDrinking>();
            if (machine.Is<StateSleeping>())
                ++(DayController::dayTimeValue() < 0.5f ? life.sleepsByNight : life.sleepsByDay);
        }
    }

    std::array<Ref<Consumable>, 10> meals;
    std::map<FlockSheep*, Deeds> lives;
};

TEST_F(PastureLifeTest, AnHourPassesByTheNumbers)
{
    for (int i = 0; i < 5; ++i)
        NewSheep(GlobalGameObjects::SheepSpawner()->GetRandomPositionInPasture());
    for (int second = 0; second < 3600; ++second)
    {
        if (second % 60 == 0)
            Grow();
        player.LookAway(1);
        Watch();
    }

    ASSERT_EQ(lives.size(), 5u);
    EXPECT_EQ(Flock().size(), 5u);
    for (const auto& [sheep, life] : lives)
    {
        EXPECT_GT(life.meals, 10);
        EXPECT_GT(life.drinks, 10);
        EXPECT_GT(life.sleepsByNight, 6);                   // of twelve nights
        EXPECT_GT(life.sleepsByNight, life.sleepsByDay);
        EXPECT_EQ(sheep->health.value(), 0);
        EXPECT_GT(sheep->GetWoolSize(), WoolSizeController::WoolSize::kSizeMinimum);
        const Vector3 place = sheep->transform()->position();
        EXPECT_EQ(GlobalGameObjects::WorldConstraints()->ClampToBounds(place), place);
    }
}
