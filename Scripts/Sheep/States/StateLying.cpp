/*
 * Lays the sheep down, keeps time for its clips and carries waiting callbacks over to the state
 * that follows. LieDown has to run first, since it sets up the wool and the duration that
 * AfterUpdateState reads; a derived state then asks IsClipOver and starts the next clip or calls
 * GetUp.
 */
#include "Scripts/Sheep/States/StateLying.h"

#include "Engine/Core/Time.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"

const ComponentClass<StateLying> StateLying::registered = StateClass<StateLying>("StateLying");

void StateLying::WakeUpWhenReady(StateWakeUp::WokeUp callback)
{
    mShouldWakeUp = true;
    if (callback)
        mWakeUpCallbacks.push_back(std::move(callback));
}

// A touch would end the sleep, and with it the item that waits for the sheep to stand.
bool StateLying::CanBeAborted(AbortType abortType) const
{
    return abortType != AbortType::kAbortByState && (abortType != AbortType::kAbortByInput || mWakeUpCallbacks.empty());
}

void StateLying::LieDown(const AnimationData& withWool, const AnimationData& naked)
{
    mWool.Init(*object());
    mLeg = GetSheepPart<SheepPartLegLeftBack>();
    const AnimationData& animation = mWool.HasWool() ? withWool : naked;
    mDuration = mSheepAnimationController->GetAnimationDuration(animation);
    timer = mDuration - 0.1f;
    mSheepAnimationController->PlayAnimation(animation);
}

bool StateLying::IsClipOver()
{
    timer -= Time::DeltaTime();
    return mWool.TakeSizeChange() || timer < 0;
}

void StateLying::PlayClip(const AnimationData& animation)
{
    mSheepAnimationController->PlayAnimation(animation);
    timer = mSheepAnimationController->GetAnimationDuration(animation);
}

void StateLying::GetUp(const AnimationData& animation)
{
    // Hands over the address, so the animation must outlive this call.
    mSheepStateMachine->Force<StateWakeUp>([&](StateWakeUp& wakeUp) { wakeUp.wakeUpAnimation = &animation; });
}

void StateLying::AfterUpdateState()
{
    const bool isDown = mIsLying || (mLeg && !mLeg->activeInTree());
    // LieDown starts the timer 0.1 short, so this waits for 12% of the clip: with 2 seconds, the
    // timer falls from 1.9 to 1.66 after 0.24.
    if (isDown && timer + 0.1f < 0.88f * mDuration)
        mWool.ShowLying();
}

void StateLying::EndState(ISheepState* nextState)
{
    // StateWakeUp takes over the callbacks and the wool as it lies. With any other state the wool
    // stands at once, and the items go to UseItemLater.
    auto* wakeUp = dynamic_cast<StateWakeUp*>(nextState);
    for (StateWakeUp::WokeUp& callback : mWakeUpCallbacks)
        if (wakeUp)
            wakeUp->OnWokeUp.Add(std::move(callback));
        else
            mSheepStateMachine->UseItemLater(std::move(callback));
    if (wakeUp)
        return;
    mWool.ShowStanding();
    mWool.ShowOverlays(true);
}
