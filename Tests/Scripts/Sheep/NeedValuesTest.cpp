/*
 * Checks the arithmetic of a sheep's needs without a pasture. Setting a value clamps it to the
 * range of its kind and works out the state and what mood, wool and health gain or lose. As the
 * outcome depends on the value before as well as on the new one, the tests first bring a need to a
 * start with At and then set it again. Update moves the value by a drift that approaches its
 * target gradually. The last tests turn needs and a whole sheep into text and back.
 */
#include "Scripts/SaveGame/SaveGameValueSerializer.h"
#include "Scripts/Sheep/Needs/CriticalSheepValue.h"
#include "Scripts/Sheep/Needs/EnergySheepValue.h"
#include "Scripts/Sheep/Needs/HealthSheepValue.h"
#include "Scripts/Sheep/Needs/HeatSheepValue.h"
#include "Scripts/Sheep/Needs/PlaySheepValue.h"
#include "Scripts/Sheep/Needs/PoisonSheepValue.h"
#include "Scripts/Sheep/SheepSaveData.h"

#include <gtest/gtest.h>

using State = SheepValue::State;

// The start goes through setValue too, so it is clamped like any other value, and the next
// setValue counts as a change from there.
template <class T> static T At(float value)
{
    T need;
    need.setValue(value);
    return need;
}

TEST(NeedValues, KeepToTheRangeOfTheirKind)
{
    // Each line tries one end of a range: -150 stops at -100, health can't rise above 0, heat ends
    // at 25 and play at -60.
    EXPECT_EQ(At<CriticalSheepValue>(-150).value(), -100);
    EXPECT_EQ(At<HealthSheepValue>(10).value(), 0);
    EXPECT_EQ(At<HeatSheepValue>(40).value(), 25);
    EXPECT_EQ(At<PlaySheepValue>(-80).value(), -60);
}

TEST(NeedValues, AreHeldUpByTutorials)
{
    CriticalSheepValue food = At<CriticalSheepValue>(-90);
    PlaySheepValue play = At<PlaySheepValue>(-60);
    // Both needs start below the floor of -49, and the next setValue has to lift them to it,
    // whether the new value is lower (-90 to -150) or higher (-60 to -55).
    food.constrainValue = play.constrainValue = true;
    food.setValue(-150);
    play.setValue(-55);
    EXPECT_EQ(food.value(), -49);
    EXPECT_EQ(food.state, State::Normal);
    EXPECT_EQ(play.value(), -49);
    // Play rose from -60 to -49, but being held up earns no mood, unlike a rise from -55 to -30,
    // which gives 3.
    EXPECT_EQ(play.moodChange, 0);
}

// What a need does depends on where it stood before.
TEST(NeedValues, HungerCostsAndPlentyGives)
{
    // State and costs follow from, not to: the last row goes from -70 to -20 and is still VeryLow,
    // with the mood and wool of -70. Only the loss of health also asks for the direction and
    // disappears when the value rises.
    struct
    {
        float from, to;
        float mood, wool, health;
        State state;
    } cases[] = {
        { 70, 69, 1, 0.05f, 0.1725f, State::Satisfied },
        { 30, 20, 0, 0, 0.05f, State::Normal },
        { -20, -21, 0, 0, 0, State::Normal },
        { -55, -56, -1.5f, -1, 0, State::Low },
        { -60, -61, -1.5f, -1, 0, State::Low },
        { -70, -71, -4, -2, -0.5f, State::VeryLow },
        { -80, -81, -3, -3, -1, State::VeryLow },
        { -90, -91, -3, -3, -1, State::Lethal },
        { -70, -20, -4, -2, 0, State::VeryLow },            // eats: it doesn't starve any more
    };
    for (const auto& c : cases)
    {
        CriticalSheepValue food = At<CriticalSheepValue>(c.from);
        food.setValue(c.to);
        EXPECT_FLOAT_EQ(food.moodChange, c.mood) << c.from;
        EXPECT_FLOAT_EQ(food.woolChange, c.wool) << c.from;
        EXPECT_FLOAT_EQ(food.healthChange, c.health) << c.from;
        EXPECT_EQ(food.state, c.state) << c.from;
    }
}

// All three changes are compared in each call, so a zero in the arguments says that this need must
// leave that one alone.
template <class T> static void Costs(float from, float to, float mood, float wool, float health)
{
    T need = At<T>(from);
    need.setValue(to);
    EXPECT_FLOAT_EQ(need.moodChange, mood) << from << " to " << to;
    EXPECT_FLOAT_EQ(need.woolChange, wool) << from << " to " << to;
    EXPECT_FLOAT_EQ(need.healthChange, health) << from << " to " << to;
}

TEST(NeedValues, ColdPoisonTirednessAndBoredomCost)
{
    Costs<HeatSheepValue>(-65, -66, -1.5f, -0.5f, -0.5f);
    // Getting warmer spares the health but still costs mood and wool. Poison is different: it
    // takes health even while it rises from -60 to -59.
    Costs<HeatSheepValue>(-65, -64, -1.5f, -0.5f, 0);
    Costs<HeatSheepValue>(-90, -91, -3, -1, -1);
    Costs<HeatSheepValue>(-50, -51, 0, 0, 0);
    Costs<PoisonSheepValue>(-60, -59, -1.5f, -0.5f, -0.5f);
    Costs<PoisonSheepValue>(-45, -46, 0, 0, 0);
    Costs<EnergySheepValue>(-80, -81, -1.5f, 0, 0);
    Costs<EnergySheepValue>(-55, -56, 0, 0, 0);
    Costs<PlaySheepValue>(-55, -30, 3, 0, 0);
    Costs<PlaySheepValue>(-55, -56, 0, 0, 0);
}

TEST(NeedValues, PoisonWearsOffLaterThanItCame)
{
    PoisonSheepValue poison = At<PoisonSheepValue>(-45);
    EXPECT_FALSE(poison.isPoisoned());
    // The two limits differ: -45 isn't poisoned on the way down, -51 is, and on the way back -45
    // still counts while -39 no longer does.
    poison.setValue(-51);
    EXPECT_TRUE(poison.isPoisoned());
    poison.setValue(-45);
    EXPECT_TRUE(poison.isPoisoned());
    // Set twice so that the value before is -45 as well. A sheep that isn't poisoned loses nothing
    // there, so the loss must come from the poisoning and not from the number.
    poison.setValue(-45);
    EXPECT_LT(poison.healthChange, 0);
    poison.setValue(-39);
    EXPECT_FALSE(poison.isPoisoned());
}

TEST(NeedValues, DriftGathersSpeedAndStartsAnewWhenTheValueTurns)
{
    CriticalSheepValue food = At<CriticalSheepValue>(20);
    food.valueChangeOverTimeTarget = -2;
    // 50 updates of 0.1 are five seconds. The drift grows evenly from 0 to -2, which is -1 on
    // average, so the value falls by 5 and not by 10.
    for (int i = 0; i < 50; ++i)
        food.Update(0.1f, true);
    EXPECT_NEAR(food.valueChangeOverTime, -2, 0.05f);           // after five seconds
    EXPECT_NEAR(food.value(), 15, 0.2f);

    food.setValue(food.value());                                // neither more nor less
    EXPECT_EQ(food.valueChangeOverTime, 0);

    EnergySheepValue energy = At<EnergySheepValue>(20);
    energy.valueChangeOverTime = -1;
    // Going from 20 to 19 agrees with a drift of -1, which is therefore kept. Setting 19 again is
    // no longer a loss and stops it.
    energy.setValue(19);
    EXPECT_EQ(energy.valueChangeOverTime, -1);
    energy.setValue(19);
    EXPECT_EQ(energy.valueChangeOverTime, 0);
}

// Whether the sheep looks after itself or shows another need, which slows it down.
TEST(NeedValues, DriftAlikeAtEveryFrameRate)
{
    for (const int framesPerSecond : { 10, 60, 240 })
        for (const float start : { 95.f, 80.f, 20.f })
            for (const float factor : { 1.f, 0.3f })
            {
                // At factor 1 the value loses nearly 72 in the 600 seconds, so a start of 20 ends
                // near -52 and passes through several states, none of which may bend the drift.
                CriticalSheepValue food = At<CriticalSheepValue>(start);
                food.valueChangeOverTimeTarget = -0.12f;
                const float seconds = 1 / static_cast<float>(framesPerSecond);
                for (int i = 0; i < 600 * framesPerSecond; ++i)
                    food.Update(factor * seconds, true);
                // While the drift builds up evenly it covers half the way it would at full speed,
                // so half of the delay is taken off. The factor shortens the time passed to
                // Update, hence 600 or 180 seconds.
                const float secondsOfFullSpeed = 600 * factor - SheepValue::VALUE_CHANGE_OVER_TIME_TARGET_DELAY / 2;
                EXPECT_NEAR(food.value(), start - 0.12f * secondsOfFullSpeed, 0.15f) << start << " at " << framesPerSecond;
            }
}

TEST(NeedValues, SleepStopsTheLossAndRecoveryEndsAtNormal)
{
    SheepValue love = At<SheepValue>(-10);
    love.valueChangeOverTime = -1;
    love.valueChangeOverTimeTarget = -1;
    love.Update(1, false);
    EXPECT_EQ(love.value(), -10);
    // A drift of 30 for one second would carry -10 to 20, but with false as the second argument
    // the rise ends at 0, and another second doesn't move it.
    love.valueChangeOverTime = love.valueChangeOverTimeTarget = 30;
    love.Update(1, false);
    EXPECT_EQ(love.value(), 0);
    love.Update(1, false);
    EXPECT_EQ(love.value(), 0);
}

TEST(NeedValues, AreSavedWithTheirChanges)
{
    // The first number is the value, the second its drift and the fourth the change of mood.
    // Writing must give the same text again, down to the form of the numbers.
    const std::string text = "SheepValue(-55, -2, -2, -1.5, -1, 0)";
    const auto food = SavedText<CriticalSheepValue>::Read(text);
    EXPECT_EQ(food.value(), -55);
    EXPECT_EQ(food.valueChangeOverTime, -2);
    EXPECT_EQ(food.moodChange, -1.5f);
    EXPECT_EQ(SavedText<CriticalSheepValue>::Write(food), text);

    // Reading keeps to the range as well, so 90 becomes the highest heat. Too few numbers,
    // infinity, NaN and an empty text are refused instead of being replaced by something.
    EXPECT_EQ(SavedText<HeatSheepValue>::Read("SheepValue(90, 0, 0, 0, 0, 0)").value(), HeatSheepValue::MAX_HEAT);
    for (const char* wrong : { "SheepValue(1, 2, 3)", "SheepValue(Infinity, 0, 0, 0, 0, 0)", "SheepValue(0, 0, 0, 0, 0, NaN)", "" })
        EXPECT_THROW(SavedText<HeatSheepValue>::Read(wrong), SavedTextError) << wrong;
}

TEST(SheepRecord, KeepsItsFieldsInTheirPlacesWithoutAName)
{
    SheepSaveData sheep;
    sheep.sheepAge = 12.5f;
    sheep.gender = FlockSheep::SheepGender::Female;
    sheep.woolSize = WoolSizeController::WoolSize::kSizeMedium;
    sheep.foodValue.setValue(-40);
    sheep.reviveCount = 2;
    const std::string text = SavedText<SheepSaveData>::Write(sheep);
    // The name comes first, so an empty one leaves an empty line at the start. If it were left
    // out, each later field would be read from the line of another.
    EXPECT_TRUE(text.starts_with("\n12.5000\nFemale\nFalse\nkSizeMedium\n")) << text;

    const auto back = SavedText<SheepSaveData>::Read(text);
    EXPECT_EQ(back.name, "");
    EXPECT_EQ(back.gender, FlockSheep::SheepGender::Female);
    EXPECT_EQ(back.foodValue.value(), -40);
    EXPECT_EQ(back.reviveCount, 2);

    // Others may hold less, or lines of nothing.
    const auto old = SavedText<SheepSaveData>::Read("T_NAME_MALE_04\n\n3\nMale");
    // The empty line after the name is passed over, so 3 is read as the age. Fields for which the
    // text has no lines don't make the reading fail.
    EXPECT_EQ(old.name, "T_NAME_MALE_04");
    EXPECT_EQ(old.sheepAge, 3);
}
