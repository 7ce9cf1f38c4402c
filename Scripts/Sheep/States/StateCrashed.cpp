/*
 * Lays a sheep down when another hits it. KnockOver is the way in: it finds the state machine
 * above the object that was hit, turns down a sheep whose state forbids it or that has user input,
 * and forces this state. From then on a timer taken from the clip decides when the state ends.
 */
#include "Scripts/Sheep/States/StateCrashed.h"

#include "Engine/Core/Time.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"

const ComponentClass<StateCrashed> StateCrashed::registered = StateClass<StateCrashed>("StateCrashed");

bool StateCrashed::KnockOver(const SceneObject* other)
{
    auto* machine = other ? other->InParents<SheepStateMachine>() : nullptr;
    if (!machine || (machine->GetCurrentState() && !machine->GetCurrentState()->CanBeCrashed()))
        return false;
    const auto* handler = machine->Get<ModularInputHandler>();
    if (handler && handler->HasUserInput())
        return false;
    machine->Force<StateCrashed>();
    return true;
}

void StateCrashed::BeginState(ISheepState*)
{
    // A sheep that is knocked over again falls again.
    const AnimationData* current = mSheepAnimationController->currentAnim();
    // Another clip goes in between, so that the crash clip isn't the current one when it is asked
    // for again.
    if (current && mSheepAnimationController->GetAnimationName(*current) == mSheepAnimationController->GetAnimationName(Animations::FullSheepCrash))
        mSheepAnimationController->PlayAnimation(Animations::FullBahShort);
    mSheepAnimationController->PlayAnimation(Animations::FullSheepCrash);
    // Ends 0.1 seconds before the clip: one of 2 seconds gives 1.9, and another state may take
    // over after 0.4, when 1.5 are left.
    mTimer = mSheepAnimationController->GetAnimationDuration(Animations::FullSheepCrash) - 0.1f;
    Sound::Play("HitOtherSheep", { .position = transform()->position() });
    mFlockSheep->mood -= 10;
}

// Time left on the timer means that something cut the fall short.
void StateCrashed::EndState(ISheepState*) { (mTimer > 0 ? OnStateFailed : OnStateSucceded)(); }

void StateCrashed::UpdateState()
{
    mTimer -= Time::DeltaTime();
    if (mTimer < 0)
        mSheepStateMachine->EndState();
}
