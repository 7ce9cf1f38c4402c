// CriticalSheepValue.h
// Food and water: without them a sheep loses mood and wool, and in the end its life. With plenty it thrives.
#pragma once

#include "Scripts/Sheep/Needs/SheepValue.h"

class CriticalSheepValue : public SheepValue
{
public:
    static constexpr float MAX_MOOD_CHANGE = -3;
    static constexpr float MAX_HEALTH_CHANGE = -1;
    static constexpr float MAX_WOOL_CHANGE = -3;

    void setValue(float newValue) override;
    void Reset() override;
    bool IsImportant() const override { return value() < -25; }
    float ReduceValueLossDuringTutorial() const override { return 1; }

    State state = State::Normal;

private:
    void Thrive(float amount);
    void Suffer(float amount);
    static const RecordClass<CriticalSheepValue> registered;
};
