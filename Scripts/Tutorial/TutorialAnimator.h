// TutorialAnimator.h
// Something that moves only before or after a certain tutorial: the wheel of a mill that the player has set going.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/Tutorial/Tutorial.h"

class Animator;

class TutorialAnimator : public Behaviour
{
protected:
    void Start() override;

private:
    static const ComponentClass<TutorialAnimator> registered;

    // Set in the template.
    Ref<Animator> animator;                             // none: the object's own
    std::string tutorial;                               // the name of its class
    Tutorial::TutorialState tutorialState = Tutorial::TutorialState::kStateLocked;
    bool animateIfInState = true;                       // false: only outside of that state
};
