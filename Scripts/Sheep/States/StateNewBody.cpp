/*
 * Plays the clip that GetClip of a derived class names and ends 0.1 seconds before the clip does,
 * with success only if that time has run out. GetClip is asked twice, so it must give the same
 * clip both times.
 */
#include "Scripts/Sheep/States/StateNewBody.h"

#include "Engine/Core/Time.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"

const ComponentClass<StateNewBody> StateNewBody::registered = StateClass<StateNewBody>("StateNewBody");

void StateNewBody::BeginState(ISheepState*)
{
    mSheepAnimationController->ForcePlayAnimation(GetClip());
    mTimer = mSheepAnimationController->GetAnimationDuration(GetClip()) - 0.1f;
    if (auto* shadow = Get<ShadowMeshGenerator>())
        shadow->UpdatePosition();
}

void StateNewBody::UpdateState()
{
    mTimer -= Time::DeltaTime();
    if (mTimer <= 0)
        mSheepStateMachine->EndState();
}

void StateNewBody::EndState(ISheepState*) { (mTimer <= 0 ? OnStateSucceded : OnStateFailed)(); }
