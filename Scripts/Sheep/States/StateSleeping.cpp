/*
 * Lets the sheep lie down, sleep in a chain of clips and regain energy until IsDisturbed has it
 * get up. UpdateState drives it: when the clip of lying down is over, FallAsleep sets mIsLying,
 * and from then on the sleep and sound timers run. The flock sheep's values stop decreasing in
 * BeginState and must start again in EndState.
 */
#include "Scripts/Sheep/States/StateSleeping.h"

#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/ItemEffectController.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/SheepSoundType.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/World/DayController.h"

const ComponentClass<StateSleeping> StateSleeping::registered = StateClass<StateSleeping, StateLying>("StateSleeping");

void StateSleeping::BeginState(ISheepState*)
{
    LieDown(Animations::FullGotoSleepWool, Animations::FullGotoSleepNaked);
    mFlockSheep->StopDecreasingValues();
}

void StateSleeping::EndState(ISheepState* nextState)
{
    (mFlockSheep->energy.value() > 0 ? OnStateSucceded : OnStateFailed)();
    StateLying::EndState(nextState);
    mFlockSheep->StartDecreasingValues();
    if (auto* effects = Get<ItemEffectController>())
        effects->StopItemEffect();
}

void StateSleeping::UpdateState()
{
    if (IsClipOver())
    {
        if (!mIsLying)
            FallAsleep();
        PlaySleepingClip();
    }
    mFlockSheep->energy += 2 * Time::DeltaTime();
    if (mIsLying)
    {
        mAsleepTimer += Time::DeltaTime();
        mSoundTimer -= Time::DeltaTime();
        if (mSoundTimer <= 0)
            PlaySleepingSound();
    }
    if (IsDisturbed())
        GetUp(Animations::FullWakeUp);
}

bool StateSleeping::IsDisturbed() const
{
    // The limit falls as dayTimeValue rises: 0 gives 50, 0.4 gives 30, and at 1 any energy above
    // zero is enough.
    const float rested = 50 * (1 - DayController::dayTimeValue());
    // A wake-up call has to wait for a quarter second of sleep; losing the ground wakes it at
    // once.
    return mFlockSheep->energy.value() > rested || (mShouldWakeUp && mAsleepTimer > 0.25f) || !Get<SheepMover>()->isGrounded();
}

void StateSleeping::FallAsleep()
{
    mIsLying = true;
    const Vector3 mouth = mSheepAnimationController->isBaby() ? Vector3(-0.4f, 0.25f) : Vector3(-1, 0.5f);
    if (auto* effects = Get<ItemEffectController>())
        effects->PlayItemEffect(transform()->localScale().x > 0 ? "fx_zzz_left" : "fx_zzz_right", mouth, true);
}

void StateSleeping::PlaySleepingClip()
{
    // About one clip in three moves.
    const bool moves = !Random::Chance(0.67f);
    if (mWool.HasWool())
        PlayClip(moves ? Animations::FullSleepingWoolIdle : Animations::FullSleepingWoolDefault);
    else
        PlayClip(moves ? Animations::FullSleepingNakedIdle() : Animations::FullSleepingNakedDefault);
}

void StateSleeping::PlaySleepingSound()
{
    // The timer starts at zero, so the first sound comes right on falling asleep.
    mSoundTimer = Random::Float(4, 8);
    Get<SheepSoundController>()->PlaySound(SheepSoundController::SheepSoundType::kSleeping);
}
