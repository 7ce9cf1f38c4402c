/*
 * Stores the value first, then rewards a rise that began below LIMIT_LOW, unless the constraint
 * still holds the value down.
 */
#include "Scripts/Sheep/Needs/PlaySheepValue.h"

#include "Engine/Core/ComponentClass.h"

const RecordClass<PlaySheepValue> PlaySheepValue::registered = RecordClass<PlaySheepValue>("PlaySheepValue").Base<SheepValue>();

void PlaySheepValue::setValue(float newValue)
{
    const float old = value();
    Store(newValue, LIMIT_VERY_LOW, LIMIT_MAX);
    const bool heldUp = constrainValue && value() <= LIMIT_CONSTRAINED;
    moodChange = newValue > old && old < LIMIT_LOW && !heldUp ? MAX_MOOD_CHANGE : 0;
}
