#include "Scripts/Sheep/States/StateGrowUpBaby.h"

#include "Engine/Core/Time.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/SheepSpawner.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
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
    SheepSpawner* spawner = GlobalGameObjects::SheepSpawner();
    if (mStartedSpawning || !spawner)
        return;
    mStartedSpawning = true;

    const bool facesRight = transform()->localScale().x < 0;
    const Vector3 place = transform()->position() + Vector3(facesRight ? -0.1f : 0.1f, 0, 0);
    SceneObject* adult = spawner->SpawnSheep(place, false);
    if (!adult)
        return;
    if (auto* particles = AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("particles", "prefabGrowUpParticle"))
        Copy(particles, place + Vector3(0, 1, -0.05f), Quaternion());
    GiveEverythingTo(*adult);
    adult->transform()->setPosition(place);
    adult->Get<SheepMover>()->TurnAround(facesRight, true);
    adult->Get<SheepStateMachine>()->Force<StateGrowUpAdult>();

    TutorialSystem::OnObjectRemoved(object(), adult);
    ObjectPool::GetInstance().PoolObject(object(), ObjectPool::ObjectType::kSheepBaby, 0, true);
}

void StateGrowUpBaby::GiveEverythingTo(SceneObject& adult) const
{
    auto* look = adult.Get<BaseAnimationController>();
    look->SetSheepColor(mSheepAnimationController->GetWoolColorType(), true);
    look->SetHatSprite(mSheepAnimationController->GetHatSprite(), mSheepAnimationController->GetHatType());

    auto* sheep = adult.Get<FlockSheep>();
    sheep->SetName(mFlockSheep->Name());
    sheep->setGender(mFlockSheep->gender());
    for (size_t i = 0; i < sheep->GetSheepValues().size(); ++i)
        sheep->GetSheepValues()[i]->setValue(mFlockSheep->GetSheepValues()[i]->value());
    sheep->mood = mFlockSheep->mood;
    sheep->statisticsLifeTime = mFlockSheep->statisticsLifeTime;
}
