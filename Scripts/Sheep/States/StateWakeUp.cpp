/*
 * Plays the clip of getting up, shows the wool as on a standing sheep and counts down. Whoever
 * waits in OnWokeUp is called if the time runs out; if the state is cut short, the waiting items
 * are handed to the state machine for later.
 */
#include "Scripts/Sheep/States/StateWakeUp.h"

#include "Engine/Core/Time.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/World/ColorZones/ColorizableSheep.h"

const ComponentClass<StateWakeUp> StateWakeUp::registered = StateClass<StateWakeUp>("StateWakeUp");

void StateWakeUp::BeginState(ISheepState*)
{
    const AnimationData& animation = wakeUpAnimation ? *wakeUpAnimation : Animations::FullWakeUp;
    mSheepAnimationController->PlayAnimation(animation);
    mTimer = mSheepAnimationController->GetAnimationDuration(animation) - 0.1f;
    mWool.Init(*object());
    EnableSheepParts();
}

bool StateWakeUp::CanBeAborted(AbortType abortType) const
{
    // Input and shop items are the two things that may interrupt, and they too are refused once
    // anyone waits in OnWokeUp.
    return (abortType == AbortType::kAbortByInput || abortType == AbortType::kAbortByShopItem) && !OnWokeUp.Any();
}

void StateWakeUp::AfterUpdateState()
{
    mTimer -= Time::DeltaTime();
    mWool.ShowOverlays(true);
    if (mTimer <= 0)
        mSheepStateMachine->EndState();
}

void StateWakeUp::EndState(ISheepState*)
{
    EnableSheepParts();
    mWool.ShowOverlays(true);
    // The timer decides: up means awake, and success is reported before the waiting items get
    // their turn.
    if (mTimer <= 0)
    {
        OnStateSucceded();
        OnWokeUp(Get<InputHandler>());
        return;
    }
    OnStateFailed();
    // The sheep isn't up yet, so the items are kept for later instead of being lost.
    for (const auto& waiting : OnWokeUp.Snapshot())
        mSheepStateMachine->UseItemLater(waiting->handler);
}

void StateWakeUp::EnableSheepParts()
{
    mWool.ShowStanding();
    if (auto* colors = Get<ColorizableSheep>())
        colors->UpdateColor(true);
}
