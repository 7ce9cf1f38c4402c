/*
 * Has the sheep sniff at its target with a random clip, after turning round if the target lies
 * behind it. BeginState decides on the turn, the first update starts it, and the clip's time runs
 * down while IsTurning is false. A sheep that is off the ground at the start gets no clip, so its
 * timer is still zero and the first update ends the state.
 */
#include "Scripts/Sheep/States/StateInvestigateObject.h"

#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Sheep/AI/PlanTarget.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"

const ComponentClass<StateInvestigateObject> StateInvestigateObject::registered =
    StateClass<StateInvestigateObject, TargetState>("StateInvestigateObject");

void StateInvestigateObject::BeginState(ISheepState*)
{
    mSheepMover = Get<SheepMover>();
    if (!mSheepMover->isGrounded())
        return;
    const float toTarget = target ? target->transform()->position().x - transform()->position().x : 0;
    // A positive x scale faces left, so equal signs mean that the target is behind: with a scale
    // of 1, a target 2 units to the right needs a turn.
    mShouldFlip = Sign(toTarget) == Sign(transform()->localScale().x);
    if (!mShouldFlip)
        mSheepAnimationController->PlayAnimation(ChooseRandomSniffAnimation());
}

const AnimationData& StateInvestigateObject::ChooseRandomSniffAnimation()
{
    const AnimationData* clip =
        Helper::Choose(&Animations::FullSniff, &Animations::FullSniffShort, &Animations::FullInvestigate1, &Animations::FullInvestigate2);
    mTimer = mSheepAnimationController->GetAnimationDuration(*clip);
    return *clip;
}

void StateInvestigateObject::UpdateState()
{
    // Choosing the clip also sets mTimer, though here it is TurnAround that receives the clip.
    if (mShouldFlip)
        mSheepMover->TurnAround(transform()->localScale().x > 0, false, &ChooseRandomSniffAnimation());
    mShouldFlip = false;
    if (mSheepMover->IsTurning())
        return;
    mTimer -= Time::DeltaTime();
    if (mTimer <= 0)
        mSheepStateMachine->EndState();
}

void StateInvestigateObject::EndState(ISheepState*)
{
    (mTimer <= 0 && mSheepMover->isGrounded() ? OnStateSucceded : OnStateFailed)();
}
