/*
 * Takes a sheep through the change of environment in four steps: wait its turn, rise, wait above
 * the picture, and fall. The first and the last step run on the sheep's own countdowns, while the
 * two fade events of EnvironmentsManager bring the middle wait and the start of the last
 * countdown. Time is real time throughout, and StateFalling takes over at the end.
 */
#include "Scripts/Sheep/States/StateChangeEnvironment.h"

#include "Engine/Core/Random.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/Sheep/States/StateFalling.h"
#include "Scripts/Sheep/States/StateSexChange.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

const ComponentClass<StateChangeEnvironment> StateChangeEnvironment::registered = StateClass<StateChangeEnvironment>("StateChangeEnvironment");

static constexpr float kAbovePicture = 8;

void StateChangeEnvironment::BeginState(ISheepState*)
{
    mSheepMover = Get<SheepMover>();
    mSpeed = Random::Float(1.5f, 3.5f);
    if (EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager())
    {
        // These handlers point at this state, so EndState has to remove them before it is
        // destroyed.
        environments->FadeInFinished.Add(this, &StateChangeEnvironment::SetWaitingState);
        environments->FadeOutFinished.Add(this, &StateChangeEnvironment::SetFallingState);
    }
}

void StateChangeEnvironment::UpdateState()
{
    const float delta = RealTimesystem::RealDeltaTime();
    switch (mState)
    {
    case State::kBegin:
        // Different values stagger the flock: with 0.3 and 0.6 the second sheep leaves the ground
        // 0.3 seconds after the first.
        timeToMoveUp -= delta;
        if (timeToMoveUp <= 0)
            MoveUp();
        break;
    case State::kMoveUp:
        transform()->Translate({ 0, mSpeed * delta, 0 });
        break;
    // Nothing moves here; SetFallingState leads out of it.
    case State::kWait:
        break;
    case State::kInitiateFalling:
        timeUntilFalling -= delta;
        if (timeUntilFalling <= 0)
            mSheepStateMachine->Force<StateFalling>();
        break;
    }
}

void StateChangeEnvironment::MoveUp()
{
    StateSexChange::PlayLifted(*mSheepAnimationController);
    // Gravity would pull against the rise, which UpdateState does itself with Translate at mSpeed.
    mSheepMover->useGravity = false;
    mSheepMover->SetDirection(Vector3(0, 0.01f, 0));
    mState = State::kMoveUp;
}

// Waits above the picture, also a sheep that hasn't finished rising.
void StateChangeEnvironment::SetWaitingState()
{
    // Repeated from MoveUp, because the fade may finish while a sheep is still in kBegin and has
    // never been lifted.
    mSheepMover->useGravity = false;
    const Vector3 position = transform()->position();
    transform()->setPosition({ position.x, kAbovePicture, position.z });
    mState = State::kWait;
}

void StateChangeEnvironment::EndState(ISheepState*)
{
    // Gravity is a setting of the mover and would stay off for the states that follow, so the
    // sheep couldn't drop.
    mSheepMover->useGravity = true;
    if (EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager())
    {
        environments->FadeInFinished.RemoveAll(this);
        environments->FadeOutFinished.RemoveAll(this);
    }
    OnStateSucceded();
}
