/*
 * Derives the losses from how deep the poisoning is, with a flag that makes it end later than it
 * begins.
 */
#include "Scripts/Sheep/Needs/PoisonSheepValue.h"

#include "Engine/Core/ComponentClass.h"

#include <algorithm>

class TutorialPoison;

const RecordClass<PoisonSheepValue> PoisonSheepValue::registered = RecordClass<PoisonSheepValue>("PoisonSheepValue").Base<SheepValue>();

void PoisonSheepValue::setValue(float newValue)
{
    ClearChanges();
    if (value() < LIMIT_LOW || (value() < LIMIT_LITTLE && _isPoisoned))
    {
        // Measured from LIMIT_LITTLE, so the losses fade to 0 where the poisoning ends.
        const float part = std::min((value() - LIMIT_LITTLE) / (LIMIT_LETHAL - LIMIT_LITTLE), 1.f);
        moodChange = MAX_MOOD_CHANGE * part;
        woolChange = MAX_WOOL_CHANGE * part;
        healthChange = MAX_HEALTH_CHANGE * part;
    }
    else if (value() >= LIMIT_LITTLE)
        StopChangeWhenTurning(newValue);
    Store(newValue, LIMIT_MIN, LIMIT_MAX);
}

bool PoisonSheepValue::isPoisoned()
{
    // Begins below LIMIT_LOW and lasts until the value is above LIMIT_LITTLE. The call also
    // updates the flag that setValue reads.
    _isPoisoned = value() < LIMIT_LOW || (_isPoisoned && value() <= LIMIT_LITTLE);
    return _isPoisoned;
}

void PoisonSheepValue::Reset()
{
    SheepValue::Reset();
    _isPoisoned = false;
}

ClassInfo PoisonSheepValue::tutorialType() const
{
    return ClassInfo::OfDeclared<TutorialPoison>();
}
