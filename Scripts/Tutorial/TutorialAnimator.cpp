/*
 * Switches an animator on or off once, in Start, by the state that a named tutorial has at that
 * moment.
 */
#include "Scripts/Tutorial/TutorialAnimator.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Scripts/Tutorial/TutorialSystem.h"

const ComponentClass<TutorialAnimator> TutorialAnimator::registered = ComponentClass<TutorialAnimator>("TutorialAnimator")
    .Field("animator", &TutorialAnimator::animator)
    .Field("tutorial", &TutorialAnimator::tutorial)
    .Field("tutorialState", &TutorialAnimator::tutorialState)
    .Field("animateIfInState", &TutorialAnimator::animateIfInState);

void TutorialAnimator::Start()
{
    if (!animator)
        animator = Get<Animator>();
    const ClassInfo type = ClassInfo::Find<Tutorial>(tutorial);
    // With kStateDone wanted and animateIfInState false, it runs while the tutorial is in another
    // state. An unknown name switches it off.
    if (animator)
        animator->setEnabled(type && (TutorialSystem::GetTutorialState(type) == tutorialState) == animateIfInState);
}
