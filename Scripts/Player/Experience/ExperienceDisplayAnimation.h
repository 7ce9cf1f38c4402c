// ExperienceDisplayAnimation.h
// The bubble with the player's level, on the bar of experience. Its clips play the bar, too: full until a new level is
// shown, then empty, and up to what the player has in it.
#pragma once

#include "Engine/Core/Behaviour.h"

#include <string>

class Animator;
class ExperienceDisplay;

class ExperienceDisplayAnimation : public Behaviour
{
public:
    void Init(ExperienceDisplay* display);
    void SetTrigger(const std::string& name);
    void SetFloat(const std::string& name, float value);

    // ---- set in the template
    Ref<SceneObject> bubbleFront;
    Ref<SceneObject> bubbleBack;
    Ref<SceneObject> boostBubbles;

protected:
    void AfterUpdate() override;

private:
    static const ComponentClass<ExperienceDisplayAnimation> registered;

    // By the clips. -1 and less: the bar is left alone; above that, and below 0: that part of the progress; else the bar's value.
    float progressBarValue = -2;
    Ref<ExperienceDisplay> mExperienceDisplay;
    Ref<Animator> mAnimator;
};
