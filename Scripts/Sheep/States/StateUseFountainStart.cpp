/*
 * Lets a sheep drink at the fountain and then replaces it by a successor of the other age.
 * BeginState starts the clip and places the sheep; UpdateState counts the drinking and, when the
 * timer runs out, calls CreateNewSheep, which spawns the successor, sends it into
 * StateUseFountainFinish and returns the old sheep to its pool. EndState charges the fountain for
 * what was drunk, however the state ended.
 */
#include "Scripts/Sheep/States/StateUseFountainStart.h"

#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Items/DecayHandler.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/AI/PlanTarget.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/SheepSoundType.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/SheepSuccessor.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/Sheep/States/StateUseFountainFinish.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"

class TutorialLove;

const ComponentClass<StateUseFountainStart> StateUseFountainStart::registered =
    StateClass<StateUseFountainStart, TargetState>("StateUseFountainStart");

bool StateUseFountainStart::CanBeAborted(AbortType type) const
{
    // Once the successor is being made, an abort would leave the exchange half done. The player
    // also can't interrupt before the TutorialLove tutorial is finished.
    return (type == AbortType::kAbortByInput || type == AbortType::kAbortByShopItem) && !mStartedSpawning
        && TutorialSystem::IsTutorialFinished<TutorialLove>();
}

void StateUseFountainStart::BeginState(ISheepState*)
{
    const bool isBaby = mFlockSheep->IsBaby();
    const AnimationData& clip = isBaby ? Animations::BabyFullFountainGrowUp : Animations::FullSheepFountainRejuvenate;
    mSheepAnimationController->PlayAnimation(clip);
    // The exchange comes a tenth of a second before the clip is over, so the old body never plays
    // past its end.
    mTimer = mSheepAnimationController->GetAnimationDuration(clip) - 0.1f;
    mSoundTimer = isBaby ? 4.5f : 3.1f;
    if (IsTargetThere())
        StandAtFountain();
}

void StateUseFountainStart::StandAtFountain()
{
    const Vector3 fountain = target->transform()->position();
    const float reach = mFlockSheep->IsBaby() ? 0.8f : 1.1f;
    // Moves the sheep no further than needed: with the fountain at x = 10, an adult at 12 is put
    // at 11.1, while one at 9.5 keeps its x.
    const float x = Clamp(transform()->position().x, fountain.x - reach, fountain.x + reach);
    auto* mover = Get<SheepMover>();
    mover->Place({ x, mover->GetGroundHeight({ x, 0, fountain.z - 0.1f }), fountain.z - 0.1f });
    mover->TurnAround(fountain.x > x, true);
    if (auto* shadow = Get<ShadowMeshGenerator>())
        shadow->SetDirty();
}

void StateUseFountainStart::UpdateState()
{
    if (!IsTargetThere())
        return mSheepStateMachine->EndState();
    const float drunk = mFlockSheep->animationConsumeFactor * Time::DeltaTime();
    mTimer -= Time::DeltaTime();
    consumedValue += drunk;
    // With a factor of 1, three seconds of drinking give 30 water and cost the fountain 0.99 of
    // wear in EndState.
    mFlockSheep->water += 10 * drunk;
    mSoundTimer -= Time::DeltaTime();
    if (auto* sounds = Get<SheepSoundController>(); mSoundTimer <= 0 && sounds)
        sounds->PlaySound(mFlockSheep->IsBaby() ? SheepSoundController::SheepSoundType::kFountainGrowUp : SheepSoundController::SheepSoundType::kFountainShrink);
    if (mTimer <= 0)
        CreateNewSheep();
}

void StateUseFountainStart::CreateNewSheep()
{
    // The timer stays at or below zero, so another update would spawn a second successor.
    if (std::exchange(mStartedSpawning, true))
        return;
    SceneObject* sheep = SheepSuccessor::Spawn(*object());
    if (!sheep)
        return mSheepStateMachine->EndState();
    sheep->Get<SheepStateMachine>()->Force<StateUseFountainFinish>();
    // The tutorial learns of the successor while the old object is still out of the pool.
    TutorialSystem::OnObjectRemoved(object(), sheep);
    const bool wasBaby = mFlockSheep->IsBaby();
    // A new lamb gets between a quarter and three quarters of the time a lamb needs to grow up as
    // its life time. A grown one keeps what it was spawned with.
    if (!wasBaby)
        sheep->Get<FlockSheep>()->SetLifeTime(Random::Float(0.25f, 0.75f) * FlockSheep::BABY_TIME_UNTIL_GROW_UP);
    // The pool must match the old body, not that of the successor.
    ObjectPool::GetInstance().PoolObject(object(), wasBaby ? ObjectPool::ObjectType::kSheepBaby : ObjectPool::ObjectType::kSheepAdult, 0, true);
}

void StateUseFountainStart::EndState(ISheepState*)
{
    (mTimer <= 0 ? OnStateSucceded : OnStateFailed)();
    // The fountain may have vanished during the drinking.
    if (auto* wear = target ? target->Get<DecayHandler>() : nullptr)
        wear->OnObjectUse(consumedValue * 0.33f);
}
