/*
 * Drinking as in StateDrinking, with only the clip replaced; needs, tutorial and challenge
 * progress come from there.
 */
#include "Scripts/Sheep/States/StateDrinkFromWaterbucket.h"

#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Sheep/States/StateClass.h"

const ComponentClass<StateDrinkFromWaterbucket> StateDrinkFromWaterbucket::registered =
    StateClass<StateDrinkFromWaterbucket, StateDrinking>("StateDrinkFromWaterbucket");

const AnimationData& StateDrinkFromWaterbucket::GetAnimation() const { return Animations::FullWaterBucket; }
