#include "Scripts/Sheep/States/StateUseFountainFinish.h"

#include "Engine/Core/Time.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"

const ComponentClass<StateUseFountainFinish> StateUseFountainFinish::registered = StateClass<StateUseFountainFinish>("StateUseFountainFinish");

void StateUseFountainFinish::BeginState(ISheepState*)
{
    const AnimationData& clip = mFlockSheep->IsBaby() ? Animations::BabyFullFountainRejuvenate : Animations::FullSheepFountainGrowUp;
    mSheepAnimationController->ForcePlayAnimation(clip);
    mTimer = mSheepAnimationController->GetAnimationDuration(clip) - 0.1f;
    if (auto* shadow = Get<ShadowMeshGenerator>())
        shadow->UpdatePosition();
}

void StateUseFountainFinish::UpdateState()
{
    mTimer -= Time::DeltaTime();
    if (mTimer <= 0)
        mSheepStateMachine->EndState();
}

void StateUseFountainFinish::EndState(ISheepState*) { (mTimer <= 0 ? OnStateSucceded : OnStateFailed)(); }
