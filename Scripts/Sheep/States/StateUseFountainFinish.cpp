/*
 * Picks the clip with which the new body shows itself; StateNewBody does the rest.
 */
#include "Scripts/Sheep/States/StateUseFountainFinish.h"

#include "Scripts/Animation/Animations.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/States/StateClass.h"

const ComponentClass<StateUseFountainFinish> StateUseFountainFinish::registered = StateClass<StateUseFountainFinish, StateNewBody>("StateUseFountainFinish");

const AnimationData& StateUseFountainFinish::GetClip() const
{
    // Asks the new body: a lamb here was an adult before.
    return mFlockSheep->IsBaby() ? Animations::BabyFullFountainRejuvenate : Animations::FullSheepFountainGrowUp;
}
