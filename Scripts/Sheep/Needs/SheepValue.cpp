/*
 * Holds one need as a clamped number and lets it drift over time. Changes to the number go through
 * the virtual setValue, so a kind of need can add its own rules, and end in Store, which enforces
 * the limits. Update first applies the current drift and then brings the drift itself closer to
 * its target. Defaults, copies and saved texts carry the value together with its rates of change.
 */
#include "Scripts/Sheep/Needs/SheepValue.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Numbers.h"

#include <algorithm>

const RecordClass<SheepValue> SheepValue::registered = RecordClass<SheepValue>("SheepValue")
    .Field("value", &SheepValue::_value)
    .Field("moodChange", &SheepValue::moodChange)
    .Field("woolChange", &SheepValue::woolChange)
    .Field("healthChange", &SheepValue::healthChange)
    .Field("valueChangeOverTime", &SheepValue::valueChangeOverTime)
    .Field("valueChangeOverTimeTarget", &SheepValue::valueChangeOverTimeTarget)
    .Field("speed", &SheepValue::speed);

void SheepValue::setValue(float newValue)
{
    Store(newValue, LIMIT_MIN, LIMIT_MAX);
}

void SheepValue::Store(float newValue, float min, float max)
{
    _value = std::clamp(newValue, min, max);
    // Comes after the clamp, so it wins over the limits passed in: -70 becomes -49, just above
    // LIMIT_LOW, where the plain IsImportant stays false.
    if (constrainValue)
        _value = std::max(_value, LIMIT_CONSTRAINED);
}

void SheepValue::ClearChanges()
{
    moodChange = 0;
    woolChange = 0;
    healthChange = 0;
}

// Compares with the stored value, so a kind has to call it before Store. At value 20 with a drift
// of -2, a new value of 30 stops the drift, and so does 20 again.
void SheepValue::StopChangeWhenTurning(float newValue)
{
    if ((newValue >= _value) != (valueChangeOverTime >= 0))
        valueChangeOverTime = 0;
}

// The caller can see from the result what went over the limit: 90 plus 25 stores 100 but returns
// 115.
float SheepValue::operator+=(float change)
{
    const float sum = _value + change;
    setValue(sum);
    return sum;
}

void SheepValue::Update(float seconds, bool decreaseValues)
{
    // Whatever gets better by itself only gets back to normal.
    if (valueChangeOverTime > 0 && _value < 0)
        Drift(valueChangeOverTime * seconds, LIMIT_MIN, 0);
    else if (valueChangeOverTime < 0 && _value > LIMIT_MIN && decreaseValues)
        Drift(valueChangeOverTime * seconds, LIMIT_MIN, LIMIT_MAX);

    // The drift builds up evenly: from 0 towards a target of -2 it changes by 0.4 a second and
    // gets there after five. The min and max keep a long frame from overshooting.
    const float target = valueChangeOverTimeTarget;
    const float next = valueChangeOverTime + target * seconds / VALUE_CHANGE_OVER_TIME_TARGET_DELAY;
    if (valueChangeOverTime < target)
        valueChangeOverTime = std::min(next, target);
    else if (valueChangeOverTime > target)
        valueChangeOverTime = std::max(next, target);
}

// The change of one frame can be too small for the value to take it. It waits for those of the next frames: setting
// the same value again would stop the drift.
void SheepValue::Drift(float change, float min, float max)
{
    const float old = _value;
    mPendingDrift += change;
    // Near 90 a float can't take a change of 0.000001, but four of them added up are enough to
    // move it.
    const float next = std::clamp(old + mPendingDrift, min, max);
    if (next == old)
        return;
    // Only what the value has taken is subtracted; the rest, including the rounding, counts
    // towards the next frame.
    mPendingDrift -= next - old;
    setValue(next);
}

void SheepValue::KeepAsDefaults()
{
    defaultValue = _value;
    defaultMoodChange = moodChange;
    defaultWoolChange = woolChange;
    defaultHealthChange = healthChange;
    defaultValueChangeOverTime = valueChangeOverTime;
    defaultValueChangeOverTimeTarget = valueChangeOverTimeTarget;
    defaultSpeed = speed;
}

void SheepValue::Reset()
{
    // Comes first because setValue of a kind may alter the changes; the defaults assigned
    // afterwards then stand. While constrainValue is set, a default below -49 comes back as -49.
    setValue(defaultValue);
    moodChange = defaultMoodChange;
    woolChange = defaultWoolChange;
    healthChange = defaultHealthChange;
    valueChangeOverTime = defaultValueChangeOverTime;
    valueChangeOverTimeTarget = defaultValueChangeOverTimeTarget;
    speed = defaultSpeed;
    hasAttentionSlot = false;
}

void SheepValue::CopyChangesTo(SheepValue& other) const
{
    other.valueChangeOverTimeTarget = valueChangeOverTimeTarget;
    other.moodChange = moodChange;
    other.woolChange = woolChange;
    other.healthChange = healthChange;
    other.valueChangeOverTime = valueChangeOverTime;
}

std::string SheepValue::ToString() const
{
    return Format("[SheepValue: value={0}]", _value);
}

std::string SheepValue::ToSavedText() const
{
    // ReadSavedText picks these six by position, so the order has to stay the same in both.
    return Format("SheepValue({0}, {1}, {2}, {3}, {4}, {5})", _value, valueChangeOverTime, valueChangeOverTimeTarget, moodChange,
        woolChange, healthChange);
}

void SheepValue::ReadSavedText(const std::string& text)
{
    const std::vector<float> numbers = ReadSavedNumbers(text, "SheepValue", ",", 6);
    // Set before the changes, so that rules triggered by the value can't overwrite the saved ones.
    setValue(numbers[0]);
    valueChangeOverTime = numbers[1];
    valueChangeOverTimeTarget = numbers[2];
    moodChange = numbers[3];
    woolChange = numbers[4];
    healthChange = numbers[5];
}
