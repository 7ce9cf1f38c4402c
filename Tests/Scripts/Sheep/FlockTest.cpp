/*
 * Checks how a sheep's needs move with time and what they do to its mood and health, and how the
 * flock shares out slots, genders and names. A test sets the SheepValues of a sheep by hand, lets
 * frames pass and reads the numbers again. The fixture makes the managers in its constructor,
 * before the first sheep. Slots join sheep and flock: a need that gets low takes one from the
 * FlockManager, and attentionValue then points to the need that is shown. A step of length 0 lets
 * this happen without any need moving on.
 */
#include "Engine/Core/Log.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/SheepEventController.h"
#include "Scripts/Sheep/SheepNameDisplay.h"
#include "Scripts/World/DayController.h"
#include "Tests/Engine/Core/TestScene.h"

#include <set>

using Needs = FlockSheep::Needs;
using Gender = FlockSheep::SheepGender;

namespace
{
// Wool as the test wants it: the test writes size, and the sheep gets it through GetWoolSize.
class TestWool : public WoolSizeController
{
public:
    WoolSize GetWoolSize() const override { return size; }
    WoolSize size = WoolSize::kSizeNone;
};

// Noon on an empty pasture.
class FlockTest : public EngineTest
{
protected:
    FlockTest()
    {
        Logging::SetQuiet(true);                        // there is no content
        GlobalGameObjects::ResetAllGameObjects();
        SceneObject* managers = SceneObject::Create("Managers");
        flock = managers->Add<FlockManager>();
        player = managers->Add<PlayerStats>();
        player->SetLevel(8);                            // no easing any more
        day = managers->Add<DayController>();
        day->setTimeValue(0.5f);
        Steps(1);
    }

    // Quiet holds for the whole program, so it would outlast this test and swallow the messages of
    // others.
    ~FlockTest() override { Logging::SetQuiet(false); }

    FlockSheep& NewSheep(Gender gender = Gender::Female)
    {
        SceneObject* object = SceneObject::Create("Sheep");
        object->Add<SheepNameDisplay>();
        object->Add<TestWool>();
        object->Add<SheepEventController>();
        auto* sheep = object->Add<FlockSheep>();
        sheep->setGender(gender);
        // A frame without time: the sheep starts and joins the flock while its needs stay where
        // they are.
        Steps(1, 0);
        return *sheep;
    }
    // Steps takes 0.1 seconds at a time unless told otherwise.
    static void Seconds(int seconds) { Steps(seconds * 10); }
    // Rate and target together, so that the rate has nothing to move towards and a test can
    // multiply it by the seconds.
    static void SetRate(SheepValue& value, float perSecond) { value.valueChangeOverTime = value.valueChangeOverTimeTarget = perSecond; }

    FlockManager* flock;
    PlayerStats* player;
    DayController* day;
};
}

TEST_F(FlockTest, NeedsFallSlowerForNewPlayers)
{
    player->SetLevel(1);
    FlockSheep& sheep = NewSheep();
    for (SheepValue* value : { static_cast<SheepValue*>(&sheep.food), static_cast<SheepValue*>(&sheep.playValue) })
    {
        value->setValue(20);
        SetRate(*value, -1);
    }
    Seconds(10);
    // At level 1 the rate of -1 is eased: food loses 6.5 in ten seconds instead of 10, and play
    // 8.25.
    EXPECT_NEAR(sheep.food.value(), 13.5f, 0.01f);
    EXPECT_NEAR(sheep.playValue.value(), 11.75f, 0.01f);
}

TEST_F(FlockTest, WhileANeedShowsTheOthersWait)
{
    FlockSheep& sheep = NewSheep();
    sheep.water.setValue(-55);
    sheep.love.setValue(-95);
    Steps(1, 0);
    ASSERT_EQ(sheep.attentionValue, &sheep.love);       // the worst one
    sheep.love.setValue(0);
    Steps(1, 0);
    ASSERT_EQ(sheep.attentionValue, &sheep.water);

    sheep.playValue.setValue(-10);
    sheep.poison.setValue(-90);
    SetRate(sheep.water, -1);
    SetRate(sheep.playValue, -1);
    Seconds(4);
    // The shown need, water, falls at its full rate of 1 per second. Play falls half as fast, from
    // -10 to -12, and poison is held at -60 or above.
    EXPECT_NEAR(sheep.water.value(), -59, 0.1f);
    EXPECT_NEAR(sheep.playValue.value(), -12, 0.1f);
    EXPECT_GE(sheep.poison.value(), -60);               // a thirsty sheep has no other worries
}

TEST_F(FlockTest, AShownNeedIsReleasedWhenItIsMet)
{
    FlockSheep& sheep = NewSheep();
    sheep.food.setValue(-55);
    Steps(1, 0);
    ASSERT_TRUE(sheep.food.hasAttentionSlot);
    sheep.food.setValue(-20);
    Steps(1, 0);
    EXPECT_FALSE(sheep.food.hasAttentionSlot);
    EXPECT_EQ(sheep.attentionValue, nullptr);
    EXPECT_EQ(sheep.mood, 0);

    // A wish that opens in the same frame takes it first, and that cheers the sheep up.
    sheep.food.setValue(-55);
    Steps(1, 0);
    sheep.food.setValue(-20);
    // No frame may pass between these two lines; it would release the slot first, without a bonus,
    // as above.
    sheep.SetThoughtBubbleForbidden(true);
    EXPECT_EQ(sheep.mood, FlockSheep::MOOD_BONUS_NEEDRESOLVED);
    sheep.food.setValue(-70);
    Steps(1, 0);
    EXPECT_EQ(sheep.attentionValue, nullptr);
}

TEST_F(FlockTest, MoodRisesOnlyWhenNothingSpoilsIt)
{
    FlockSheep& sheep = NewSheep();
    sheep.mood = -0.5f;
    Seconds(10);
    EXPECT_EQ(sheep.mood, 0);

    sheep.water.setValue(80);
    // Hardly any change, 0.1 in ten seconds, so the water stays near 80 while the mood rises by
    // 0.5 per second.
    SetRate(sheep.water, -0.01f);
    Seconds(10);
    EXPECT_NEAR(sheep.mood, 5, 0.2f);                   // half as fast once it is in a good mood

    sheep.food.setValue(-55);
    SetRate(sheep.food, -0.1f);
    Seconds(10);
    EXPECT_LT(sheep.mood, 0);
}

TEST_F(FlockTest, HealthLosesByTheTwoWorstNeedsAndHealsAlone)
{
    FlockSheep& sheep = NewSheep();
    sheep.health.setValue(-60);
    Seconds(4);
    EXPECT_NEAR(sheep.health.value(), -58, 0.1f);

    // Food, water and cold at their worst: 2 a second, not 3.
    for (SheepValue* value : { static_cast<SheepValue*>(&sheep.food), static_cast<SheepValue*>(&sheep.water), static_cast<SheepValue*>(&sheep.heat) })
    {
        value->setValue(-90);
        SetRate(*value, -0.01f);
    }
    sheep.health.setValue(0);
    sheep.SetThoughtBubbleForbidden(true);              // else the others wait
    Seconds(5);
    EXPECT_NEAR(sheep.health.value(), -10, 0.5f);
}

TEST_F(FlockTest, NightsAreColdAndTiring)
{
    struct
    {
        float timeOfDay;
        int woolSize;
        float energyFactor;
        float heat, energy;                             // change in ten seconds
    } cases[] = {
        { 0.9f, 0, 1, -15, -5 },
        { 0.9f, 5, 1, 7.5f, -5 },
        { 0.5f, 0, 1, 0, -1 },
        { 0.5f, 1, 2, 7.5f, -2 },
        { 0.9f, 0, 0, -15, 0 },
    };
    for (const auto& c : cases)
    {
        FlockSheep& sheep = NewSheep();
        day->setTimeValue(c.timeOfDay);
        // Lets the new time of day reach the sheep. What this tiny step changes in heat and energy
        // is wiped out by the zeros below.
        Steps(1, 0.001);
        sheep.Get<TestWool>()->size = static_cast<WoolSizeController::WoolSize>(c.woolSize);
        sheep.energyFactor = c.energyFactor;
        sheep.heat.setValue(0);
        sheep.energy.setValue(0);
        // Per second that is -1.5 heat at night without wool, and -0.5 energy at night against
        // -0.1 at noon. energyFactor multiplies the loss of energy: at noon 2 makes it -2 in ten
        // seconds, and 0 stops it even at night.
        Seconds(10);
        EXPECT_NEAR(sheep.heat.value(), c.heat, 0.1f) << c.timeOfDay << " " << c.woolSize;
        EXPECT_NEAR(sheep.energy.value(), c.energy, 0.1f) << c.timeOfDay << " " << c.energyFactor;
    }
}

TEST_F(FlockTest, FallingIsFunForAWhile)
{
    FlockSheep& sheep = NewSheep();
    for (int i = 0; i < 300; ++i)
    {
        sheep.Get<SheepEventController>()->Throw("OnSheepFalling");
        Steps(1);
    }
    EXPECT_NEAR(sheep.mood, 55, 5);                     // 10 a second at first, nothing much after ten seconds
    sheep.food.setValue(-60);
    sheep.food.setValue(-61);
    // No frame passes between the two readings, so only the event itself could change the mood.
    const float before = sheep.mood;
    sheep.Get<SheepEventController>()->Throw("OnSheepFalling");
    EXPECT_EQ(sheep.mood, before);
}

TEST_F(FlockTest, TheMostUrgentNeedComesFirst)
{
    FlockSheep& sheep = NewSheep();
    EXPECT_TRUE(sheep.GetNeedsByImportance(0).empty());
    sheep.food.setValue(-30);
    sheep.energy.setValue(-70);
    sheep.playValue.setValue(-5);
    sheep.love.setValue(-40);                           // not important yet
    sheep.Get<TestWool>()->size = WoolSizeController::WoolSize::kSizeBig;
    // Sorted from the lowest value up. Big wool ranks between -30 and -5. Needs that are not below
    // the limit are left out, which is why -50 leaves only the energy at -70.
    EXPECT_EQ(sheep.GetNeedsByImportance(0), (std::vector{ Needs::kEnergy, Needs::kEat, Needs::kWool, Needs::kPlay }));
    EXPECT_EQ(sheep.GetNeedsByImportance(-50), (std::vector{ Needs::kEnergy }));
}

TEST_F(FlockTest, TheLowestNeedIsTheCauseOfDeath)
{
    FlockSheep& sheep = NewSheep();
    sheep.food.setValue(-90);
    sheep.water.setValue(-90);
    // A tie between these two gives 0. Further down, the flash wins even over the lowest value,
    // the -91 of the heat.
    EXPECT_EQ(sheep.GetCauseOfDeath(), 0);
    sheep.heat.setValue(-91);
    EXPECT_EQ(sheep.GetCauseOfDeath(), 4);
    sheep.wasKilledByFlash = true;
    EXPECT_EQ(sheep.GetCauseOfDeath(), 2);
}

TEST_F(FlockTest, FewSheepShowTheirNeedsAtOnce)
{
    const std::pair<int, int> slots[] = { { 0, 0 }, { 1, 1 }, { 3, 2 }, { 7, 4 }, { 15, 4 }, { 16, 5 }, { 55, 6 } };
    for (const auto& [count, slotCount] : slots)
    {
        while (flock->GetSheepCount() < count)
            flock->RegisterSheepObject();
        EXPECT_EQ(flock->maxFlockSlots(), slotCount) << count;
    }
    // Back to none, or the four real sheep would be counted on top of the 55 and get more than 3
    // slots.
    while (flock->GetSheepCount() > 0)
        flock->UnRegisterSheepObject();

    FlockSheep* sheep[] = { &NewSheep(), &NewSheep(), &NewSheep(), &NewSheep() };       // 3 slots
    for (int i = 0; i < 3; ++i)
        EXPECT_TRUE(flock->RequestSlot(*sheep[i], false));
    EXPECT_FALSE(flock->RequestSlot(*sheep[3], false));
    EXPECT_TRUE(flock->RequestSlot(*sheep[3], true));
    EXPECT_FALSE(flock->RequestSlot(*sheep[3], true));  // it has one
    // Forced, the fourth slot went beyond the limit. One given back leaves three in use, which is
    // still full.
    flock->ReleaseSlot(*sheep[0]);
    EXPECT_FALSE(flock->RequestSlot(*sheep[0], false));
}

TEST_F(FlockTest, ASheepThatGoesLeavesNothingBehind)
{
    FlockSheep& sheep = NewSheep();
    int changes = 0;
    // Added after the sheep has joined, so only its leaving is counted.
    flock->OnSheepAmountChanged.Add([&] { ++changes; });
    sheep.food.setValue(-95);
    sheep.reviveCount = 3;
    sheep.health.setValue(-85);                         // about to die
    Steps(1, 0);
    ASSERT_TRUE(sheep.food.hasAttentionSlot);
    ASSERT_TRUE(sheep.IsAboutToDie());
    sheep.SetThoughtBubbleForbidden(true);
    sheep.food.constrainValue = true;                   // by a lesson that has ended since

    sheep.OnDeactivated();
    EXPECT_EQ(flock->GetSheepCount(), 0);
    EXPECT_EQ(changes, 1);
    EXPECT_FALSE(sheep.IsAboutToDie());
    EXPECT_EQ(sheep.food.value(), 0);
    EXPECT_EQ(sheep.reviveCount, 0);

    sheep.OnActivated();
    EXPECT_EQ(flock->GetSheepCount(), 1);
    // Being shown takes a free slot, no ban on thought bubbles and a value that isn't constrained,
    // so leaving has to undo all three.
    sheep.food.setValue(-70);
    Steps(1, 0);
    EXPECT_TRUE(sheep.food.hasAttentionSlot);
}

TEST_F(FlockTest, NewSheepBalanceTheFlockAndHaveTheirOwnNames)
{
    for (int i = 0; i < 4; ++i)
        NewSheep(i == 0 ? Gender::Male : Gender::Female);
    int males = 0;
    for (int i = 0; i < 1000; ++i)
        males += flock->DecideGender() == Gender::Male;
    // One male and three females make a male three times as likely, 750 in 1000. Chance strays by
    // about 14, so 60 is wide enough.
    EXPECT_NEAR(males, 750, 60);

    std::set<std::string> names;
    for (int i = 0; i < 50; ++i)
    {
        FlockSheep& sheep = NewSheep();
        // The name has to be set before the next one is asked for, as it's the names in use that
        // are avoided.
        sheep.SetName(flock->GetUniqueSheepName(Gender::Female));
        names.insert(sheep.Name());
    }
    EXPECT_EQ(names.size(), 50u);
    EXPECT_EQ(*names.begin(), "T_NAME_FEMALE_01");
    EXPECT_TRUE(names.contains(flock->GetUniqueSheepName(Gender::Female)));             // one more than there are names
}

TEST_F(FlockTest, EventsGoByTheirExactNames)
{
    auto* events = NewSheep().Get<SheepEventController>();
    int taps = 0;
    events->OnSheepTapped.Add([&] { ++taps; });
    events->Throw("OnSheepTapped");
    events->Throw("OnSheepDied");
    EXPECT_EQ(taps, 1);
    // A name that fits no event, here by one small letter, throws instead of being ignored.
    EXPECT_THROW(events->Throw("onSheepTapped"), std::invalid_argument);
}
