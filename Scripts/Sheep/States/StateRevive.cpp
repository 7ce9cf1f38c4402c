/*
 * Parks the sheep 10 above groundPosition with gravity off, until StopState or the limit of 3
 * seconds puts it 5 above and forces StateFalling. groundPosition has to be set before the state
 * begins.
 */
#include "Scripts/Sheep/States/StateRevive.h"

#include "Engine/Core/Time.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/Sheep/States/StateFalling.h"

const ComponentClass<StateRevive> StateRevive::registered = StateClass<StateRevive>("StateRevive");

static constexpr float kWaitsAbove = 10;                        // out of the picture
static constexpr float kDropsFrom = 5;
static constexpr float kLongest = 3;                            // seconds; tombstones take less

void StateRevive::BeginState(ISheepState*)
{
    mSheepMover = Get<SheepMover>();
    mSheepMover->SetDirection(Vector3(0, 0.01f, 0));
    mSheepMover->useGravity = false;
    transform()->setPosition(groundPosition + Vector3(0, kWaitsAbove, 0));
    mSheepAnimationController->PlayAnimation(Animations::BodyIdleSeparated);
}

// The flock may have left the land with the tombstone.
void StateRevive::UpdateState()
{
    mTimer += Time::DeltaTime();
    if (mTimer > kLongest)
        StopState();
}

void StateRevive::StopState()
{
    // Moved before the change of state, so that the fall starts from here.
    transform()->setPosition(groundPosition + Vector3(0, kDropsFrom, 0));
    mSheepStateMachine->Force<StateFalling>();
}

void StateRevive::EndState(ISheepState*)
{
    // Given back here and not in StopState, so that the sheep has its weight again however the
    // state ends.
    mSheepMover->useGravity = true;
    OnStateSucceded();
}
