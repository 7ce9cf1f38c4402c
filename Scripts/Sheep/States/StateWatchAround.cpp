/*
 * Picks a head clip, blinking for a lamb, and leaves the countdown and the end to TimedState.
 */
#include "Scripts/Sheep/States/StateWatchAround.h"

#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Sheep/States/StateClass.h"

const ComponentClass<StateWatchAround> StateWatchAround::registered = StateClass<StateWatchAround, TimedState>("StateWatchAround");

void StateWatchAround::BeginState(ISheepState*)
{
    PlayHead(mSheepAnimationController->isBaby() ? Animations::BabyHeadBlinking : Animations::HeadWatchingAround);
}
