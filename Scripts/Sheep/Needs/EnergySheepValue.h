// EnergySheepValue.h
// Energy: spent by day, more so at night, and slept back. A tired sheep is only in a bad mood.
#pragma once

#include "Scripts/Sheep/Needs/SheepValue.h"

class EnergySheepValue : public SheepValue
{
public:
    static constexpr float MAX_MOOD_CHANGE = -3;

    void setValue(float newValue) override;
    bool isSleepy() const { return value() < LIMIT_LOW; }

private:
    static const RecordClass<EnergySheepValue> registered;
};
