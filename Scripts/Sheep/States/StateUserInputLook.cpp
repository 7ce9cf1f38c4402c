#include "Scripts/Sheep/States/StateUserInputLook.h"

#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/Sheep/States/StateUserInputMove.h"

const ComponentClass<StateUserInputLook> StateUserInputLook::registered = StateClass<StateUserInputLook>("StateUserInputLook");

void StateUserInputLook::BeginState(ISheepState* previousState)
{
    if (dynamic_cast<StateUserInputMove*>(previousState))
        return Watch(true);
    mSheepAnimationController->ForcePlayAnimation(Animations::FullSelectedTouch);
    mTimer = TOUCHED_DURATION;
}

void StateUserInputLook::EndState(ISheepState*) { OnStateSucceded(); }

void StateUserInputLook::Watch(bool atOnce)
{
    mBlinking = false;
    mSheepAnimationController->SetAnimation(Animations::FullSelectedWatching, atOnce);
    mTimer = Random::Float(2, 5);
}

void StateUserInputLook::UpdateState()
{
    mTimer -= Time::DeltaTime();
    if (mTimer > 0)
        return;
    if (mBlinking)
        return Watch(false);
    mBlinking = true;
    mSheepAnimationController->PlayAnimation(Animations::FullSelectedBlinking);
    mTimer = BLINKING_DURATION;
}
