#include "Scripts/Sheep/States/StateDying.h"

#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/Player/AchievementManager.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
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
    AchievementManager::AddProgress("grp.com.kz.pellmoor2.sheephappens", 1);
    StartRoutine(Dying());
}

Routine StateDying::Dying()
{
    mSheepAnimationController->ForcePlayAnimation(Animations::FullSheepDie);
    co_await Seconds(Animations::FullSheepDie.GetDuration(100));
    if (ModularInputHandler* input = mFlockSheep->GetInputHandler())
        input->BlockInput(false);
    const auto type = mFlockSheep->IsBaby() ? ObjectPool::ObjectType::kSheepBaby : ObjectPool::ObjectType::kSheepAdult;
    ObjectPool::GetInstance().PoolObject(object(), type, 0, true);
}
