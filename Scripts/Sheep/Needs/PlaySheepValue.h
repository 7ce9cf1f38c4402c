// PlaySheepValue.h
// Play: a bored sheep that gets to play is in a good mood at once.
#pragma once

#include "Scripts/Sheep/Needs/SheepValue.h"

class PlaySheepValue : public SheepValue
{
public:
    static constexpr float MAX_MOOD_CHANGE = 3;

    void setValue(float newValue) override;
    bool IsImportant() const override { return value() < 0; }
    float ReduceValueLossDuringTutorial() const override { return 0.5f; }

private:
    static const RecordClass<PlaySheepValue> registered;
};
