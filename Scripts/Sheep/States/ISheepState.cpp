/*
 * Runs the life of a state on two flags: StartState sets mStarted, StopState sets mEnded, and the
 * frame calls reach the derived state only in between. InitializeState fetches the sheep's
 * components and has to come before ListenToCollisions, which needs the event controller.
 */
#include "Scripts/Sheep/States/ISheepState.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/Sheep/AI/PlanInteraction.h"
#include "Scripts/Sheep/CollisionInformation.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/SheepEventController.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"

const ComponentClass<ISheepState> ISheepState::registered = ComponentClass<ISheepState>("ISheepState");

void ISheepState::InitializeState()
{
    mSheepStateMachine = Get<SheepStateMachine>();
    mSheepAnimationController = Get<BaseAnimationController>();
    mSheepEventController = Get<SheepEventController>();
    mFlockSheep = Get<FlockSheep>();
}

void ISheepState::BeginState(ISheepState*) {}
void ISheepState::EndState(ISheepState*) {}

void ISheepState::StartState(ISheepState* previousState)
{
    if (mStarted)
        return;
    // Both flags are set before BeginState, so a state that stops itself in there counts as
    // running and gets its EndState.
    mStarted = true;
    mEnded = false;
    BeginState(previousState);
    if (!mEnded)                                                // some have nothing to do and end at once
        SetEnergyFactor();
}

void ISheepState::StopState(ISheepState* nextState)
{
    // A state that never began or has already ended gets no EndState.
    if (!IsRunning())
        return;
    // Set before EndState, so that a StopState called from in there returns at once instead of
    // ending the state twice.
    mEnded = true;
    StopListening();
    EndState(nextState);
}

// For a state destroyed while it still listens; EndState isn't called here.
void ISheepState::Destroyed() { StopListening(); }

void ISheepState::SetEnergyFactor()
{
    if (mFlockSheep)
        mFlockSheep->energyFactor = GetEnergyFactor();
}

void ISheepState::Update()
{
    if (IsRunning())
        UpdateState();
}

void ISheepState::AfterUpdate()
{
    if (IsRunning())
        AfterUpdateState();
}

void ISheepState::ListenToCollisions()
{
    mSheepEventController->OnCollisionUpdate.Add(this, &ISheepState::HandleCollisions);
}

void ISheepState::StopListening()
{
    if (mSheepEventController)
        mSheepEventController->OnCollisionUpdate.Remove(this, &ISheepState::HandleCollisions);
}

Vector3 ISheepState::DirectionOrAny(Vector3 direction)
{
    // Height is dropped first: (3, 5, 4) becomes (0.6, 0, 0.8). The test against 0.5 tells a
    // length of 1 from one of 0, as when the direction points straight up, and then a random angle
    // is taken.
    direction = Vector3(direction.x, 0, direction.z).normalized();
    if (direction.sqrMagnitude() >= 0.5f)
        return direction;
    const float angle = Random::Float(0, 2 * Maths::kPi);
    return { std::cos(angle), 0, std::sin(angle) };
}

SceneObject* ISheepState::GetOtherPartner() const
{
    const PlanInteraction* plan = Get<PlanInteraction>();
    return plan ? plan->GetOtherPartner() : nullptr;
}

void ISheepState::MissingPart(ClassInfo part) const
{
    Extensions::Log(*this, true, "Cannot find {0}", part.name());
}
