/*
 * Starts a clip, takes its length as the state's time and ends the state when that has passed. A
 * derived state calls PlayWhole or PlayHead in its BeginState; without either the timer stays 0
 * and the first update ends it as a success.
 */
#include "Scripts/Sheep/States/TimedState.h"

#include "Engine/Core/Time.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"

const ComponentClass<TimedState> TimedState::registered = StateClass<TimedState>("TimedState");

void TimedState::PlayWhole(const AnimationData& body)
{
    mSheepAnimationController->PlayAnimation(body);
    mTimer = mSheepAnimationController->GetAnimationDuration(body);
}

void TimedState::PlayHead(const AnimationData& head)
{
    mSheepAnimationController->PlayAnimation(Animations::BodyIdleSeparated);
    mSheepAnimationController->PlayHeadAnimation(head);
    // The head's clip sets the time, not the body's.
    mTimer = mSheepAnimationController->GetAnimationDuration(head);
}

void TimedState::UpdateState()
{
    mTimer -= Time::DeltaTime();
    if (IsOver())
        mSheepStateMachine->EndState();
}
