#include "Scripts/Sheep/States/StateGrowUpAdult.h"

#include "Engine/Core/Time.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"

const ComponentClass<StateGrowUpAdult> StateGrowUpAdult::registered = StateClass<StateGrowUpAdult>("StateGrowUpAdult");

void StateGrowUpAdult::BeginState(ISheepState*)
{
    mSheepAnimationController->ForcePlayAnimation(Animations::FullSheepGrowUp);
    mTimer = mSheepAnimationController->GetAnimationDuration(Animations::FullSheepGrowUp) - 0.1f;
    if (auto* shadow = Get<ShadowMeshGenerator>())
        shadow->UpdatePosition();
}

void StateGrowUpAdult::UpdateState()
{
    mTimer -= Time::DeltaTime();
    if (mTimer <= 0)
        mSheepStateMachine->EndState();
}

void StateGrowUpAdult::EndState(ISheepState*)
{
    (mTimer <= 0 ? OnStateSucceded : OnStateFailed)();
}
