/*
 * Lays a long or a short bleat on the head over an idle body, for a lamb or a grown sheep, and
 * leaves the timing to TimedState.
 */
#include "Scripts/Sheep/States/StateLaughing.h"

#include "Engine/Core/Random.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Sheep/States/StateClass.h"

const ComponentClass<StateLaughing> StateLaughing::registered = StateClass<StateLaughing, TimedState>("StateLaughing");

void StateLaughing::BeginState(ISheepState*)
{
    // Drawn once for both ages, so long and short are equally likely.
    const bool isLong = Random::Chance(0.5f);
    mSheepAnimationController->ForcePlayAnimation(Animations::BodyIdleSeparated);
    PlayHead(mSheepAnimationController->isBaby() ? (isLong ? Animations::BabyHeadBahLong : Animations::BabyHeadBahShort)
                                                 : (isLong ? Animations::HeadBahLong : Animations::HeadBahShort));
}
