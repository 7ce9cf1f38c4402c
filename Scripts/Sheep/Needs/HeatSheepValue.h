// HeatSheepValue.h
// Warmth: nights take it, wool and fires give it back.
#pragma once

#include "Scripts/Sheep/Needs/SheepValue.h"

#include <array>

// Holds the limits and rates for warmth, while setValue works out what the cold costs. isFreezing
// reads the health change that setValue left.
class HeatSheepValue : public SheepValue
{
public:
    static constexpr float MAX_MOOD_CHANGE = -3;
    static constexpr float MAX_HEALTH_CHANGE = -1;
    static constexpr float MAX_WOOL_CHANGE = -1;
    static constexpr float MAX_HEAT = 25;
    // Six entries, so an index must lie between 0 and 5.
    static constexpr std::array<float, 6> heatByWoolsize{ 0, 0.75f, 1.5f, 1.75f, 2, 2.25f };     // per second

    void setValue(float newValue) override;
    bool IsImportant() const override { return value() < -25; }
    ClassInfo tutorialType() const override;
    float ReduceValueLossDuringTutorial() const override { return 1; }
    // False for a cold sheep whose warmth rises, as setValue then sets its health change to 0.
    bool isFreezing() const { return healthChange < 0; }

private:
    static const RecordClass<HeatSheepValue> registered;
};
