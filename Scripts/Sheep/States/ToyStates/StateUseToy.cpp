/*
 * Holds what the toy rides share: getting on and off, blending, and ending the ride. The two
 * update functions call the ride's own hooks only while the toy is there; otherwise the sheep
 * drops without any force. A derived state calls GetOn once it has a seat and GetOff when it ends,
 * since gravity stays off and the tap module active until then.
 */
#include "Scripts/Sheep/States/ToyStates/StateUseToy.h"

#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/Interact/InputHandlers/InputModules/Sheep/SheepToyModule.h"
#include "Scripts/Sheep/AI/PlanTarget.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/Needs/SheepNeedHandler.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/Sheep/States/StateFalling.h"

const ComponentClass<StateUseToy> StateUseToy::registered = StateClass<StateUseToy, TargetState>("StateUseToy");

void StateUseToy::EndState(ISheepState*) { mFlockSheep->playValue += PLAY_VALUE_CHANGE; }

// ---------------------------------------------------------------- The ride

void StateUseToy::UpdateState() { IsTargetThere() ? UpdateRide() : FallOff({}); }

// Tested again, because the toy may have gone since UpdateState ran in this frame.
void StateUseToy::AfterUpdateState() { IsTargetThere() ? AfterUpdateRide() : FallOff({}); }

void StateUseToy::BlendToy(float value) const { mSheepAnimationController->SetFloat(BaseAnimationController::animatorParameterHashToyBlending, value); }

SceneObject* StateUseToy::GetWholeBody() const
{
    // For a lamb this is the body's parent, which holds the legs too. It is null if there is no
    // body part, so callers have to check.
    SceneObject* body = GetSheepPart<SheepPartBody>();
    return body && mSheepAnimationController->isBaby() ? body->parent() : body;
}

// ---------------------------------------------------------------- On and off

void StateUseToy::GetOn()
{
    mSheepMover = Get<SheepMover>();
    mSheepMover->ResetVelocity();
    mSheepMover->useGravity = false;
    if (auto* taps = Get<SheepToyModule>())
        taps->Activate(this);
}

void StateUseToy::GetOff()
{
    // Relies on GetOn, which fetched the mover.
    mSheepMover->useGravity = true;
    if (auto* taps = Get<SheepToyModule>())
        taps->Deactivate(false);
}

void StateUseToy::StepOff()
{
    constexpr float toTheFront = 0.5f;
    if (SceneObject* body = GetWholeBody())
        Extensions::SetEulerRotation(*body, 12, 0, 0);
    transform()->setLocalRotation({});
    transform()->setLocalPosition(transform()->localPosition() - Vector3(0, 0, toTheFront));
}

void StateUseToy::SolveNeed(SheepNeedSolution::Solution solution) const
{
    if (auto* needs = Get<SheepNeedHandler>())
        needs->OnNeedSolved(solution);
}

void StateUseToy::Report(bool success, SheepNeedSolution::Solution solution)
{
    SolveNeed(solution);
    success ? OnStateSucceded() : OnStateFailed();
}

void StateUseToy::FallOff(Vector3 force)
{
    // The callback puts the force into the falling state, which this one has no other hold of.
    mSheepStateMachine->Force<StateFalling>([&](StateFalling& fall) { fall.force = force; });
}
