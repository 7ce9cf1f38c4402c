/*
 * Turns each new value into a state and into changes of mood, wool and health. A value above 0
 * goes to Thrive, any other to Suffer, and the result is then corrected for the direction of the
 * change and for a constrained value.
 */
#include "Scripts/Sheep/Needs/CriticalSheepValue.h"

#include "Engine/Core/ComponentClass.h"

#include <algorithm>

const RecordClass<CriticalSheepValue> CriticalSheepValue::registered =
    RecordClass<CriticalSheepValue>("CriticalSheepValue").Base<SheepValue>();

static int Direction(float change) { return (change > 0) - (change < 0); }

void CriticalSheepValue::setValue(float newValue)
{
    const float old = value();
    ClearChanges();
    // Thrive judges the new value, Suffer the one before it.
    if (newValue > 0)
        Thrive(newValue);
    else
        Suffer(old);

    // A running change ends once the value stands still or moves against it: a fall from 10 to 8
    // stops a positive one.
    if (Direction(newValue - old) != Direction(valueChangeOverTime))
        valueChangeOverTime = 0;
    if (newValue > old)
        healthChange = std::max(healthChange, 0.f);             // who eats doesn't starve

    Store(newValue, LIMIT_MIN, LIMIT_MAX);
    // Only the state is overridden here; the changes stay.
    if (constrainValue && value() <= LIMIT_CONSTRAINED)
        state = State::Normal;
}

void CriticalSheepValue::Thrive(float amount)
{
    // An amount of 40 gives 0.1.
    healthChange = amount * 0.25f / 100;
    state = amount > LIMIT_SATISFIED ? State::Satisfied : State::Normal;
    if (state == State::Satisfied)
    {
        moodChange = 1;
        woolChange = 0.05f;
    }
}

void CriticalSheepValue::Suffer(float amount)
{
    if (amount < LIMIT_LETHAL)
    {
        state = State::Lethal;
        moodChange = MAX_MOOD_CHANGE;
        woolChange = MAX_WOOL_CHANGE;
        healthChange = MAX_HEALTH_CHANGE;
    }
    else if (amount < LIMIT_VERY_LOW)
    {
        // Runs from 0 at LIMIT_VERY_LOW to 1 at LIMIT_LETHAL. Halfway, wool changes by -2 and
        // health by -0.5.
        const float part = (amount - LIMIT_VERY_LOW) / (LIMIT_LETHAL - LIMIT_VERY_LOW);
        state = State::VeryLow;
        moodChange = -5 + 2 * part;
        woolChange = -1 - 2 * part;
        healthChange = -part;
    }
    else if (amount < LIMIT_LOW)
    {
        state = State::Low;
        moodChange = -1.5f;
        woolChange = -1;
    }
    else
        state = State::Normal;
}

void CriticalSheepValue::Reset()
{
    SheepValue::Reset();
    state = State::Normal;
}
