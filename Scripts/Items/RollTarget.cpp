/*
 * Plays a swing animation on a hit and then fades back to defaultAnimation. Bounce picks the state
 * by side and runs Swing as a routine, of which mSwing holds the latest.
 */
#include "Scripts/Items/RollTarget.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"

const ComponentClass<RollTarget> RollTarget::registered = ComponentClass<RollTarget>("RollTarget")
    .Field("bounceFromRightAnimation", &RollTarget::bounceFromRightAnimation)
    .Field("bounceFromLeftAnimation", &RollTarget::bounceFromLeftAnimation)
    .Field("defaultAnimation", &RollTarget::defaultAnimation);

void RollTarget::Bounce(bool fromRight)
{
    // Otherwise the older routine would fade to the default state in the middle of the new swing.
    StopRoutine(mSwing);
    mSwing = StartRoutine(Swing(fromRight ? bounceFromRightAnimation : bounceFromLeftAnimation));
}

Routine RollTarget::Swing(std::string state)
{
    static constexpr float kFade = 0.25f;
    Animator* animator = Get<Animator>();
    if (!animator)
        co_return;
    animator->CrossFadeSeconds(state, kFade);
    co_await NextFrame();                               // it tells the new state only then
    // The way back starts half a fade before the end: a state of 1 second is left after 0.875.
    // Very short states give 0, not a negative wait.
    co_await Seconds(std::max(0.f, animator->Current().length - kFade / 2));
    animator->CrossFadeSeconds(defaultAnimation, kFade);
}
