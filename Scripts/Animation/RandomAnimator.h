// RandomAnimator.h
// Lets decoration do something every now and then.
#pragma once

#include "Engine/Core/Behaviour.h"

class Animator;

class RandomAnimator : public Behaviour
{
public:
    struct RandomAnimation
    {
        std::string animationName;              // of a state
        float animationChance = 1;              // compared with the others
    };
    // Which one a number from 0 to 1 stands for; none when there is nothing to choose from.
    const RandomAnimation* Choose(float number) const;

protected:
    void Start() override;

private:
    Routine Animate();
    static const ComponentClass<RandomAnimator> registered;

    Ref<Animator> mAnimator;                    // set in the template, or that of the object
    float minDelay = 0;                         // real seconds between two of them
    float maxDelay = 0;
    std::string defaultAnimation;
    std::vector<RandomAnimation> animations;
};
