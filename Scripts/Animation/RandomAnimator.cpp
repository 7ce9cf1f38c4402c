/*
 * Interrupts an object's default animation at random intervals. Start launches one routine that
 * waits, lets Choose draw an entry by weight, plays it, waits for its length and returns to the
 * default. The routine ends once the animator is gone.
 */
#include "Scripts/Animation/RandomAnimator.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/General/Helper.h"

using RandomAnimation = RandomAnimator::RandomAnimation;

static const RecordClass<RandomAnimation> record = RecordClass<RandomAnimation>("RandomAnimator.RandomAnimation")
    .Field("animationName", &RandomAnimation::animationName)
    .Field("animationChance", &RandomAnimation::animationChance);

const ComponentClass<RandomAnimator> RandomAnimator::registered = ComponentClass<RandomAnimator>("RandomAnimator")
    .Field("mAnimator", &RandomAnimator::mAnimator)
    .Field("minDelay", &RandomAnimator::minDelay)
    .Field("maxDelay", &RandomAnimator::maxDelay)
    .Field("defaultAnimation", &RandomAnimator::defaultAnimation)
    .Field("animations", &RandomAnimator::animations);

void RandomAnimator::Start()
{
    if (!mAnimator)
        mAnimator = Get<Animator>();
    StartRoutine(Animate());
}

Routine RandomAnimator::Animate()
{
    while (mAnimator)
    {
        co_await Helper::WaitForRealSeconds(Random::HalfOpen(minDelay, maxDelay));
        // The animator is tested again after the waits, since it can vanish while the routine
        // sleeps. With nothing to choose, the wait below takes the length of whatever is current.
        if (const RandomAnimation* animation = Choose(Random::HalfOpen(0, 1)); animation && mAnimator)
            mAnimator->Play(animation->animationName);
        co_await NextFrame();                   // when the animator has begun it
        if (!mAnimator)
            co_return;
        co_await Helper::WaitForRealSeconds(mAnimator->Current().length);
        if (mAnimator)
            mAnimator->Play(defaultAnimation);
    }
}

const RandomAnimation* RandomAnimator::Choose(float number) const
{
    // Chances are weights and need not add up to 1. With chances 1 and 3, the number 0.5 becomes 2
    // out of 4: the first sum, 1, falls short, and the second, 4, reaches it.
    float all = 0;
    for (const RandomAnimation& animation : animations)
        all += animation.animationChance;
    float sum = 0;
    for (const RandomAnimation& animation : animations)
        if ((sum += animation.animationChance) >= number * all)
            return &animation;
    return nullptr;
}
