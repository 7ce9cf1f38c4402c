/*
 * Runs one growing clip in three stretches: strain sounds, a short silence, then one step up in
 * wool size about a third of the way in, after which the rest of the clip plays out.
 * mChangedWoolSize keeps the step from being repeated in the updates. EndState makes up for a
 * missed step while the wool tutorial is available.
 */
#include "Scripts/Sheep/States/StateGrowWool.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/SheepSoundType.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/Tutorial/TutorialSystem.h"

class TutorialWool;

const ComponentClass<StateGrowWool> StateGrowWool::registered = StateClass<StateGrowWool>("StateGrowWool");

static constexpr float kGrowPercentage = 0.33f;                 // of the clip

void StateGrowWool::BeginState(ISheepState*)
{
    mWoolSizeController = Get<WoolSizeController>();
    mSound = Get<SheepSoundController>();
    mSheepAnimationController->PlayAnimation(Animations::FullBodySize);
    mDuration = mSheepAnimationController->GetAnimationDuration(Animations::FullBodySize);
    // Wool at its maximum leaves nothing to strain for, so the state is ended at once. The
    // controllers are fetched before this because EndState may still call GrowWool.
    if (mWoolSizeController->GetWoolSize() == WoolSizeController::WoolSize::kSizeMaximum)
        mSheepStateMachine->EndState();
}

void StateGrowWool::UpdateState()
{
    mTimer += Time::DeltaTime();
    if (mTimer >= mDuration)
        return mSheepStateMachine->EndState();
    if (mChangedWoolSize)
        return;
    // With a clip of 3 seconds the strain sounds stop at 0.84 and the wool grows after 0.99, so no
    // new strain sound starts right before the growing one.
    if (mTimer > kGrowPercentage * mDuration)
        GrowWool();
    else if (mTimer < (kGrowPercentage - 0.05f) * mDuration)
        StrainAudibly();
}

void StateGrowWool::StrainAudibly()
{
    mSoundTimer -= Time::DeltaTime();
    if (mSoundTimer > 0)
        return;
    mSoundTimer = Random::Float(0.5f, 1.5f);
    if (mSound)
        mSound->PlaySound(SheepSoundController::SheepSoundType::kGrowBetween);
}

void StateGrowWool::GrowWool()
{
    mChangedWoolSize = true;
    using WoolSize = WoolSizeController::WoolSize;
    // At the maximum the size stays as it is, yet the wool progress is still cleared and the
    // tutorial shown.
    const int size = std::min(static_cast<int>(mWoolSizeController->GetWoolSize()) + 1, static_cast<int>(WoolSize::kSizeMaximum));
    mWoolSizeController->SetWoolSize(static_cast<WoolSize>(size), false);
    ChallengeController::OnFlockSizeChange();
    mFlockSheep->wool = 0;
    TutorialSystem::ShowTutorial<TutorialWool>(object());
    if (mSound)
        mSound->PlaySound(SheepSoundController::SheepSoundType::kGrow, Format("sfx_growing_wool_phase_{0}", size));
}

void StateGrowWool::EndState(ISheepState*)
{
    if (!mChangedWoolSize && TutorialSystem::GetTutorialState<TutorialWool>() == Tutorial::TutorialState::kStateAvailable)
        GrowWool();
    OnStateSucceded();
}
