/*
 * Derives the mood from the energy before the new value is stored.
 */
#include "Scripts/Sheep/Needs/EnergySheepValue.h"

#include "Engine/Core/ComponentClass.h"

const RecordClass<EnergySheepValue> EnergySheepValue::registered = RecordClass<EnergySheepValue>("EnergySheepValue").Base<SheepValue>();

void EnergySheepValue::setValue(float newValue)
{
    ClearChanges();
    // Grows evenly from 0 at LIMIT_VERY_LOW to -3 at LIMIT_MIN.
    if (value() < LIMIT_VERY_LOW)
        moodChange = MAX_MOOD_CHANGE * (LIMIT_VERY_LOW - value()) / (LIMIT_VERY_LOW - LIMIT_MIN);
    else if (value() >= LIMIT_LOW)
        StopChangeWhenTurning(newValue);
    Store(newValue, LIMIT_MIN, LIMIT_MAX);
}
