/*
 * Plays a clip on the whole sheep or on its head and counts down its length. The state ends when
 * the time is up or when another clip replaces this one, and EndState tells the two apart by the
 * time left. animationToEnd must be set before BeginState, which dereferences it.
 */
#include "Scripts/Sheep/States/StateWaitForEndOfAnimation.h"

#include "Engine/Core/Time.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/Shop/NoItem.h"

const ComponentClass<StateWaitForEndOfAnimation> StateWaitForEndOfAnimation::registered =
    StateClass<StateWaitForEndOfAnimation>("StateWaitForEndOfAnimation");

void StateWaitForEndOfAnimation::BeginState(ISheepState*)
{
    mSheepAnimationController->animationChangedCallback.Add(this, &StateWaitForEndOfAnimation::OnAnimationChanged);
    if (isHeadAnimation)
    {
        mSheepAnimationController->PlayAnimation(Animations::BodyIdleSeparated);
        mSheepAnimationController->PlayHeadAnimation(*animationToEnd);
    }
    else
        mSheepAnimationController->PlayAnimation(*animationToEnd);
    // Ends 0.1 seconds early, before the clip is quite through.
    mLength = mSheepAnimationController->GetAnimationDuration(*animationToEnd) - 0.1f;
}

void StateWaitForEndOfAnimation::EndState(ISheepState*)
{
    // Time left means it was cut short, and that is reported as a failure.
    mSheepAnimationController->animationChangedCallback.Remove(this, &StateWaitForEndOfAnimation::OnAnimationChanged);
    (mLength <= 0 ? OnStateSucceded : OnStateFailed)();
}

bool StateWaitForEndOfAnimation::CanBeAborted(AbortType abortType) const
{
    if (abortableByOtherState || abortType == AbortType::kAbortByInput || abortType == AbortType::kAbortForced)
        return true;
    // A shop item may still interrupt when no item caused the clip, even if other states may not.
    return abortType == AbortType::kAbortByShopItem && sourceItem == NO_ITEM;
}

void StateWaitForEndOfAnimation::UpdateState()
{
    mLength -= Time::DeltaTime();
    if (mLength <= 0)
        mSheepStateMachine->EndState();
}

// Something else is played instead.
void StateWaitForEndOfAnimation::OnAnimationChanged(const AnimationData* oldData, const AnimationData& newData)
{
    // Reacts just to the change away from the awaited clip; starting it or replaying it passes.
    if (IsRunning() && oldData && *oldData == *animationToEnd && newData != *animationToEnd)
        mSheepStateMachine->EndState();
}
