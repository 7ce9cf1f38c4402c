/*
 * Plays the lamb's growing clip, counts it down and then swaps the lamb for a grown sheep spawned
 * from it. Both the countdown and the end of the state ask for the swap, so a lamb whose growing
 * is cut short is still replaced. mStartedSpawning lets just the first request through.
 */
#include "Scripts/Sheep/States/StateGrowUpBaby.h"

#include "Engine/Core/Time.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/SheepSuccessor.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/Sheep/States/StateGrowUpAdult.h"
#include "Scripts/Tutorial/TutorialSystem.h"

const ComponentClass<StateGrowUpBaby> StateGrowUpBaby::registered = StateClass<StateGrowUpBaby>("StateGrowUpBaby");

void StateGrowUpBaby::BeginState(ISheepState*)
{
    mSheepAnimationController->PlayAnimation(Animations::BabyFullGrowUp);
    mTimer = mSheepAnimationController->GetAnimationDuration(Animations::BabyFullGrowUp) - 0.1f;
    Sound::Play("SheepGrowing", { .variation = "sfx_baby_grow_up", .position = transform()->position() });
}

void StateGrowUpBaby::UpdateState()
{
    mTimer -= Time::DeltaTime();
    if (mTimer <= 0)
        CreateAdultSheep();
}

void StateGrowUpBaby::EndState(ISheepState*)
{
    (mTimer <= 0 ? OnStateSucceded : OnStateFailed)();
    CreateAdultSheep();
}

void StateGrowUpBaby::CreateAdultSheep()
{
    if (std::exchange(mStartedSpawning, true))
        return;
    SceneObject* adult = SheepSuccessor::Spawn(*object());
    if (!adult)
        return;
    adult->Get<SheepStateMachine>()->Force<StateGrowUpAdult>();
    // The tutorials are handed the adult while the lamb is still in use; pooling comes last, as it
    // gives up the object that this state runs on.
    TutorialSystem::OnObjectRemoved(object(), adult);
    ObjectPool::GetInstance().PoolObject(object(), ObjectPool::ObjectType::kSheepBaby, 0, true);
}
