/*
 * Puts a sheep on a sledge and takes it off again. BeginState claims a free sledge, hands it this
 * state as its user and plays the riding clip. From then on the sledge steers the ride through
 * SetAnimationBlending and ends it with StopState. That forces the falling state, and EndState
 * tells a success by this next state.
 */
#include "Scripts/Sheep/States/ToyStates/StateUseSledge.h"

#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/Items/Toys/SledgeController.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/Sheep/States/StateFalling.h"
#include "Scripts/Sheep/WoolSizeController.h"

class ChallengeSled;

const ComponentClass<StateUseSledge> StateUseSledge::registered = StateClass<StateUseSledge, StateUseToy>("StateUseSledge");

void StateUseSledge::BeginState(ISheepState*)
{
    mSledge = FreeToy<SledgeController>();
    if (!mSledge)
        return mSheepStateMachine->EndState();
    GetOn();
    mSledge->SetUser(this);
    mSheepMover->TurnAround(mSledge->transform()->localScale().x < 0, true);
    const auto* wool = Get<WoolSizeController>();
    // A lamb never counts as naked, nor does a sheep without a wool controller.
    const bool isNaked = !mSheepAnimationController->isBaby() && wool && wool->GetWoolSize() == WoolSizeController::WoolSize::kSizeNone;
    mSheepAnimationController->PlayAnimation(isNaked ? Animations::FullSledgeNaked : Animations::FullSledgeWool);
    ChallengeController::OnChallengeProgress<ChallengeSled>(transform()->position() + Checkmark::OFFSET_SHEEP);
    SolveNeed(SheepNeedSolution::Solution::kSled);
}

void StateUseSledge::EndState(ISheepState* nextState)
{
    // Without a free seat BeginState got no sledge: no play value is due, and there is nothing to
    // undo.
    if (!mSledge)
        return OnStateFailed();
    StateUseToy::EndState(nextState);
    mSledge->SetUser(nullptr);
    GetOff();
    (dynamic_cast<const StateFalling*>(nextState) ? OnStateSucceded : OnStateFailed)();
}

void StateUseSledge::StopState(Vector3 force)
{
    constexpr float lift = 0.25f;
    transform()->Translate({ 0, lift });
    FallOff(force);
}
