#include "Scripts/Sheep/States/StateDying.h"

#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Challenge/SheepChallengeHandler.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/Player/AchievementManager.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/SheepDied.h"
#include "Scripts/Sheep/SheepEventController.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/Tutorial/TutorialSystem.h"

const ComponentClass<StateDying> StateDying::registered = StateClass<StateDying>("StateDying");

void StateDying::BeginState(ISheepState*)
{
    TutorialSystem::OnObjectRemoved(object());
    mSheepEventController->Throw("OnSheepDied");
    mSheepStateMachine->SheepDies();
    mFlockSheep->OnSheepDied();
    if (ModularInputHandler* input = mFlockSheep->GetInputHandler())
    {
        input->ReleaseAllInputs(false);
        input->BlockInput(true);
    }
    if (auto* challenge = Get<SheepChallengeHandler>())
        challenge->RemoveExclamationMark();
    AchievementManager::AddProgress("grp.com.kz.pellmoor2.sheephappens", 1);
    StartRoutine(Dying());
}

Routine StateDying::Dying()
{
    static constexpr float kUntilCloud = 0.2f;                  // of the clip
    const float length = Animations::FullSheepDie.GetDuration(100);
    mSheepAnimationController->ForcePlayAnimation(Animations::FullSheepDie);
    co_await Seconds(kUntilCloud * length);

    ObjectPool& pool = ObjectPool::GetInstance();
    const Color wool = mSheepAnimationController->GetWoolColor();
    Ref<SheepDied> cloud;
    if (SceneObject* object = pool.GetObject(ObjectPool::ObjectType::kSheepDying, 0, false, false, transform()->position()))
    {
        object->transform()->setLocalScale(2 * transform()->localScale());
        cloud = object->Get<SheepDied>();
        cloud->SetColor(wool.WithAlpha(0));
    }
    co_await Seconds((1 - kUntilCloud) * length);

    if (cloud)
        cloud->RiseToSky(wool);
    if (ModularInputHandler* input = mFlockSheep->GetInputHandler())
        input->BlockInput(false);
    const auto type = mFlockSheep->IsBaby() ? ObjectPool::ObjectType::kSheepBaby : ObjectPool::ObjectType::kSheepAdult;
    pool.PoolObject(object(), type, 0, true);
}
