/*
 * Keeps the sheep on default idle clips and ends the state once more than duration seconds have
 * been counted, so a duration left at zero ends it in the first frame that takes any time.
 */
#include "Scripts/Sheep/States/StateIdleForSeconds.h"

#include "Engine/Core/Time.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"

const ComponentClass<StateIdleForSeconds> StateIdleForSeconds::registered = StateClass<StateIdleForSeconds>("StateIdleForSeconds");

void StateIdleForSeconds::BeginState(ISheepState*)
{
    mSheepAnimationController->PlayAnimation(Animations::BodyIdleSeparated);
    mSheepAnimationController->PlayHeadAnimation(mSheepAnimationController->isBaby() ? Animations::BabyHeadDefault : Animations::HeadDefault);
}

bool StateIdleForSeconds::CanBeAborted(AbortType abortType) const
{
    // Input and force get through even when abortableByOtherState is off.
    return abortType == AbortType::kAbortByInput || abortType == AbortType::kAbortForced || abortableByOtherState;
}

void StateIdleForSeconds::UpdateState()
{
    mTimer += Time::DeltaTime();
    if (mTimer > duration)
        mSheepStateMachine->EndState();
}
