/*
 * Throws a lamb into the air in a random direction and holds the state for about as long as the
 * dodge clip lasts. BeginState sets up the jump, AfterUpdateState stops it on landing and keeps it
 * within the world, and EndState gives the mover its normal gravity back. A lamb that lands early
 * stays where it is until the timer runs out.
 */
#include "Scripts/Sheep/States/StateAvoidFlash.h"

#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Player/AchievementManager.h"
#include "Scripts/Sheep/SheepEventController.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/World/WorldConstraints.h"

const ComponentClass<StateAvoidFlash> StateAvoidFlash::registered = StateClass<StateAvoidFlash>("StateAvoidFlash");

void StateAvoidFlash::BeginState(ISheepState*)
{
    static constexpr float kSpeed = 5;
    static constexpr float kJump = 6;
    static constexpr float kHeaviness = 6;
    mMover = Get<SheepMover>();
    mMover->StopMovement();
    // Lifted a little first, because AfterUpdateState stops the mover as soon as it counts as
    // grounded.
    transform()->Translate({ 0, 0.05f, 0 });
    mSheepAnimationController->ForcePlayAnimation(Animations::BabyFullDodgeLightning);
    // Ends 0.1 seconds before the clip does: a clip of 1.2 seconds gives 1.1.
    mTimer = mSheepAnimationController->GetAnimationDuration(Animations::BabyFullDodgeLightning) - 0.1f;

    // Normalized before the upward part is added, so the speed along the ground is kSpeed whatever
    // the direction.
    const Vector3 away = Vector3(Random::Float(-1, 1), 0, Random::Float(-1, 1)).normalized();
    mMover->SetDirection(away * kSpeed + Vector3(0, kJump, 0));
    mMover->SetGravityModifier(kHeaviness);
    mSheepEventController->Throw("OnSheepFlashed");
    AchievementManager::AddProgress(Achievements::I_DONT_GIVE_A_LAMB, 1);
}

void StateAvoidFlash::AfterUpdateState()
{
    if (mMover->isGrounded())
        mMover->StopMovement();
    if (const WorldConstraints* world = GlobalGameObjects::WorldConstraints())
        mMover->Place(world->ClampToBounds(transform()->position()));           // in front of the pasture nobody sees it
    mTimer -= Time::DeltaTime();
    if (mTimer <= 0)
        mSheepStateMachine->EndState();
}

void StateAvoidFlash::EndState(ISheepState*)
{
    mMover->StopMovement();
    // The modifier belongs to the mover, which outlives this state; left at kHeaviness, it would
    // weigh on later movement too.
    mMover->SetGravityModifier(1);
    (mTimer <= 0 ? OnStateSucceded : OnStateFailed)();
}
