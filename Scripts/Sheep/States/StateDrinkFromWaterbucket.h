// StateDrinkFromWaterbucket.h
// The sheep drinks with its head in a bucket.
#pragma once

#include "Scripts/Sheep/States/StateDrinking.h"

class StateDrinkFromWaterbucket : public StateDrinking
{
protected:
    const AnimationData& GetAnimation() const override;

private:
    static const ComponentClass<StateDrinkFromWaterbucket> registered;
};
