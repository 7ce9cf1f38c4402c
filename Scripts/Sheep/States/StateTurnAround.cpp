/*
 * Starts a turn in the mover and then watches the clip names to learn when it is over.
 */
#include "Scripts/Sheep/States/StateTurnAround.h"

#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"

const ComponentClass<StateTurnAround> StateTurnAround::registered = StateClass<StateTurnAround>("StateTurnAround");

void StateTurnAround::BeginState(ISheepState*)
{
    mSheepAnimationController->ForcePlayAnimation(Animations::BodyIdleSeparated);
    Get<SheepMover>()->TurnAround(transform()->localScale().x > 0, false, &Animations::BodyIdleSeparated);
}

// Whatever else it plays after its turning clips, it has turned.
void StateTurnAround::UpdateState()
{
    const AnimationData* clip = mSheepAnimationController->currentAnim();
    // Only the name tells that the turn is still going on; having no clip at all counts as turned.
    if (clip && clip->GetName(0).find("turn") != std::string::npos)
        return;
    // Set before EndState, which reads it to choose between success and failure.
    mFinishedTurn = true;
    mSheepStateMachine->EndState();
}

void StateTurnAround::EndState(ISheepState*) { (mFinishedTurn ? OnStateSucceded : OnStateFailed)(); }
