/*
 * Drives one sheep's half of a shared interaction: it walks to its side of the meeting place,
 * turns to its partner and then calls Advance. From there the connector decides what comes next,
 * and the states it asks for run through Perform. A state that fails, or a plan destroyed before
 * it succeeded, is reported to the connector by OnFail.
 */
#include "Scripts/Sheep/AI/PlanInteraction.h"

#include "Engine/Core/SceneObject.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateMove.h"
#include "Scripts/Sheep/States/StateTurnAround.h"
#include "Scripts/Sheep/States/StateWaiting.h"

SceneObject* PlanInteraction::GetOtherPartner() const
{
    const PlanInteraction* partner = connector ? connector->GetOtherPartner(*this) : nullptr;
    return partner ? partner->object() : nullptr;
}

// A saved game may bring back one half alone.
void PlanInteraction::ExecutePlan()
{
    if (connector)
        MoveToPartner(GetDistanceToTarget());
    else
        Destroy(this);
}

// Whatever cut it short, the partner doesn't wait for this sheep any more.
void PlanInteraction::DestroyPlan()
{
    Plan::DestroyPlan();
    StopAllRoutines();
    if (connector && !mSucceeded)
        OnFail();
}

// ---------------------------------------------------------------- Meeting

void PlanInteraction::MoveToPartner(float distance)
{
    const Vector3 place = connector->target;
    // With side -1 and distance 1 the sheep stops one unit to the left of the place.
    StateMove* walk = AddWalk(place + Vector3(side * distance, 0), SheepMover::MOVEMENT_SPEED_DEFAULT);
    walk->lookTarget = place;
    Perform(walk, [this] { OnMovedToTarget(); });
}

void PlanInteraction::OnMovedToTarget()
{
    const bool partnerIsRight = connector->target.x >= transform()->position().x;
    // A flipped sheep looks right, so equal values mean that it already faces its partner.
    // Otherwise it turns first, and the end of the turn calls Advance.
    if (Get<SheepMover>()->IsFlipped() == partnerIsRight)
        Advance();
    else
        Perform(object()->Add<StateTurnAround>());
}

// ---------------------------------------------------------------- Waiting and ending

void PlanInteraction::StartWaiting()
{
    // The empty callback replaces the usual Advance, so the end of waiting doesn't push the
    // interaction on.
    Perform(object()->Add<StateWaiting>(), [] {});
}

void PlanInteraction::EndWaiting() const
{
    if (auto* waiting = As<StateWaiting>(mState.get()))
        waiting->SetSuccessful();
}

void PlanInteraction::OnSuccess()
{
    // Must be set before the plan ends, or DestroyPlan would report a failure to the connector.
    mSucceeded = true;
    Succeed();
}

void PlanInteraction::AbortPlan()
{
    // Held here across Fail, so that the state can still be checked and ended afterwards.
    const Ref<ISheepState> state = mState;
    Fail();
    if (state && state->IsRunning())
        mSheepStateMachine->EndState();
}
