// PoisonSheepValue.h
// Poison: the lower, the sicker. A sheep that was poisoned stays so until it is clearly better.
#pragma once

#include "Scripts/Sheep/Needs/SheepValue.h"

class PoisonSheepValue : public SheepValue
{
public:
    static constexpr float MAX_MOOD_CHANGE = -3;
    static constexpr float MAX_HEALTH_CHANGE = -1;
    static constexpr float MAX_WOOL_CHANGE = -1;
    static constexpr float LIMIT_LITTLE = -40;

    void setValue(float newValue) override;
    void Reset() override;
    ClassInfo tutorialType() const override;
    float ReduceValueLossDuringTutorial() const override { return 1; }
    bool isPoisoned();                                          // asking is what makes it so

private:
    static const RecordClass<PoisonSheepValue> registered;

    bool _isPoisoned = false;
};
