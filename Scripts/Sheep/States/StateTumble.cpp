/*
 * Plays the body's tumble clip and ends the state when a countdown of the clip's length drops
 * below zero, moving the head separately until then.
 */
#include "Scripts/Sheep/States/StateTumble.h"

#include "Engine/Core/Time.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"

const ComponentClass<StateTumble> StateTumble::registered = StateClass<StateTumble>("StateTumble");

void StateTumble::BeginState(ISheepState*)
{
    mSheepAnimationController->PlayAnimation(Animations::BodyTumble);
    mAnimationTimer = Animations::BodyTumble.GetDuration(100);
}

// Counts as success even when it is broken off.
void StateTumble::EndState(ISheepState*) { OnStateSucceded(); }

void StateTumble::UpdateState()
{
    mAnimationTimer -= Time::DeltaTime();
    if (mAnimationTimer < 0)
        return mSheepStateMachine->EndState();
    UpdateHeadAnimation();
}
