/*
 * Stores health with 0 as its upper bound, so that healing ends there.
 */
#include "Scripts/Sheep/Needs/HealthSheepValue.h"

#include "Engine/Core/ComponentClass.h"

const RecordClass<HealthSheepValue> HealthSheepValue::registered = RecordClass<HealthSheepValue>("HealthSheepValue").Base<SheepValue>();

void HealthSheepValue::setValue(float newValue)
{
    Store(newValue, LIMIT_MIN, 0);
}
