// HealthSheepValue.h
// Health: 0 is a healthy sheep, and at LIMIT_LETHAL it dies.
#pragma once

#include "Scripts/Sheep/Needs/SheepValue.h"

class HealthSheepValue : public SheepValue
{
public:
    void setValue(float newValue) override;

private:
    static const RecordClass<HealthSheepValue> registered;
};
