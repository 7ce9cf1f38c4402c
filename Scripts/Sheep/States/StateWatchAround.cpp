#include "Scripts/Sheep/States/StateWatchAround.h"

#include "Engine/Core/Time.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"

const ComponentClass<StateWatchAround> StateWatchAround::registered = StateClass<StateWatchAround>("StateWatchAround");

void StateWatchAround::BeginState(ISheepState*)
{
    const AnimationData& head = mSheepAnimationController->isBaby() ? Animations::BabyHeadBlinking : Animations::HeadWatchingAround;
    mSheepAnimationController->PlayAnimation(Animations::BodyIdleSeparated);
    mSheepAnimationController->PlayHeadAnimation(head);
    mTimer = mSheepAnimationController->GetAnimationDuration(head);
}

void StateWatchAround::UpdateState()
{
    mTimer -= Time::DeltaTime();
    if (mTimer <= 0)
        mSheepStateMachine->EndState();
}

void StateWatchAround::EndState(ISheepState*) { (mTimer <= 0 ? OnStateSucceded : OnStateFailed)(); }
