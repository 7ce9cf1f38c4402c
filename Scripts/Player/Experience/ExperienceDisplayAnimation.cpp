/*
 * Connects the clips of the level bubble with the experience bar. ExperienceDisplay passes
 * triggers and floats in, and AfterUpdate carries the animated progressBarValue back out to the
 * bar, the level text and the block on the bar.
 */
#include "Scripts/Player/Experience/ExperienceDisplayAnimation.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Player/Experience/ExperienceDisplay.h"
#include "Scripts/Player/PlayerStats.h"

const ComponentClass<ExperienceDisplayAnimation> ExperienceDisplayAnimation::registered =
    ComponentClass<ExperienceDisplayAnimation>("ExperienceDisplayAnimation")
        .Field("bubbleFront", &ExperienceDisplayAnimation::bubbleFront)
        .Field("bubbleBack", &ExperienceDisplayAnimation::bubbleBack)
        .Field("boostBubbles", &ExperienceDisplayAnimation::boostBubbles)
        .Field("progressBarValue", &ExperienceDisplayAnimation::progressBarValue);

void ExperienceDisplayAnimation::Init(ExperienceDisplay* display)
{
    // Until this has run, AfterUpdate does nothing and triggers and floats are dropped.
    mExperienceDisplay = display;
    mAnimator = Get<Animator>();
}

void ExperienceDisplayAnimation::SetTrigger(const std::string& name)
{
    if (mAnimator)
        mAnimator->SetTrigger(name);
}

void ExperienceDisplayAnimation::SetFloat(const std::string& name, float value)
{
    if (mAnimator)
        mAnimator->SetFloat(name, value);
}

void ExperienceDisplayAnimation::AfterUpdate()
{
    PlayerStats* player = GlobalGameObjects::PlayerStats();
    if (!mExperienceDisplay || !player || progressBarValue <= -1)
        return;
    // At -0.5 and a progress of 0.6 the bar shows 0.3, so a clip can fill it without knowing the
    // real value.
    mExperienceDisplay->SetProgressBarValue(progressBarValue >= 0 ? progressBarValue : player->GetLevelProgress() * -progressBarValue);
    // While the clip holds the bar full, the old level stays visible and the block remains.
    if (progressBarValue >= 1)
        return;
    mExperienceDisplay->UpdateLevelText();
    mExperienceDisplay->ReleaseProgressbar();
}
