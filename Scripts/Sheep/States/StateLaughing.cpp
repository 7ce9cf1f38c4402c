#include "Scripts/Sheep/States/StateLaughing.h"

#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"

const ComponentClass<StateLaughing> StateLaughing::registered = StateClass<StateLaughing>("StateLaughing");

void StateLaughing::BeginState(ISheepState*)
{
    const bool isLong = Random::Chance(0.5f);
    const AnimationData& laugh = mSheepAnimationController->isBaby()
        ? (isLong ? Animations::BabyHeadBahLong : Animations::BabyHeadBahShort)
        : (isLong ? Animations::HeadBahLong : Animations::HeadBahShort);
    mSheepAnimationController->ForcePlayAnimation(Animations::BodyIdleSeparated);
    mSheepAnimationController->PlayHeadAnimation(laugh);
    mTimer = mSheepAnimationController->GetAnimationDuration(laugh);
}

void StateLaughing::EndState(ISheepState*) { (mTimer <= 0 ? OnStateSucceded : OnStateFailed)(); }

void StateLaughing::UpdateState()
{
    mTimer -= Time::DeltaTime();
    if (mTimer <= 0)
        mSheepStateMachine->EndState();
}
