/*
 * Derives the losses of a cold sheep from its warmth before the new value is stored.
 */
#include "Scripts/Sheep/Needs/HeatSheepValue.h"

#include "Engine/Core/ComponentClass.h"

#include <algorithm>

class TutorialHeat;

const RecordClass<HeatSheepValue> HeatSheepValue::registered = RecordClass<HeatSheepValue>("HeatSheepValue").Base<SheepValue>();

void HeatSheepValue::setValue(float newValue)
{
    ClearChanges();
    if (value() < LIMIT_LOW)
    {
        // 0 at LIMIT_LOW, 1 at LIMIT_LETHAL and capped below it; 0.5 costs 1.5 mood.
        const float part = std::min((value() - LIMIT_LOW) / (LIMIT_LETHAL - LIMIT_LOW), 1.f);
        moodChange = MAX_MOOD_CHANGE * part;
        woolChange = MAX_WOOL_CHANGE * part;
        // A sheep that is warming up loses no health, however cold it still is.
        healthChange = newValue > value() ? 0 : MAX_HEALTH_CHANGE * part;
    }
    else
        StopChangeWhenTurning(newValue);
    Store(newValue, LIMIT_MIN, MAX_HEAT);
}

ClassInfo HeatSheepValue::tutorialType() const
{
    return ClassInfo::OfDeclared<TutorialHeat>();
}
