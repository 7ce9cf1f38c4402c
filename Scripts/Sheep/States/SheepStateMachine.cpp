/*
 * Keeps one current state per sheep and carries out the change from one to the next: stop the old,
 * start the new, destroy the old, then tell the listeners and apply waiting items. Force and
 * ForceState lead into ReplaceState, and so does EndState when it falls back to StateIdle.
 * Stopping or starting a state can force another one in the middle of this, so mState is read
 * afresh after such calls.
 */
#include "Scripts/Sheep/States/SheepStateMachine.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/StateIdle.h"

const ComponentClass<SheepStateMachine> SheepStateMachine::registered = ComponentClass<SheepStateMachine>("SheepStateMachine");

void SheepStateMachine::Created()
{
    mSheepMover = Get<SheepMover>();
    mFlockSheep = Get<FlockSheep>();
}

// Unless whoever brought it into the pasture wants something else of it.
void SheepStateMachine::Start()
{
    if (!mState)
        Force<StateIdle>();
}

void SheepStateMachine::ForceState(ISheepState* state)
{
    if (mSheepDying)
        Destroy(state);
    else
        ReplaceState(state);
}

// The end of the old state may force yet another one. Then that one counts, and this change only tidies up.
void SheepStateMachine::ReplaceState(ISheepState* newState)
{
    if (!newState || mSheepDying)
        return;
    if (mSheepMover)
        mSheepMover->StopMovement();

    // The new state is already current while the old one stops, so a state forced from there
    // replaces the new one, not the old.
    const Ref<ISheepState> previous = std::exchange(mState, newState);
    if (previous)
        previous->StopState(newState);
    if (!mState)
        return;
    mState->InitializeState();
    mState->StartState(previous);
    // Only now, because the starting state gets the previous one to look at, as LookingState does
    // with its cast.
    Destroy(previous);

    // Tested again, since a state may end itself while it starts.
    if (mState && mFlockSheep)
        mFlockSheep->SetThoughtBubbleVisibilty(mState->AllowThoughtBubble());
    OnStateChanged();
    UseWaitingItems();
}

void SheepStateMachine::UseWaitingItems()
{
    if (mWaitingItems.empty() || !mState || !mState->CanBeAborted(ISheepState::AbortType::kAbortByShopItem))
        return;
    // The list is emptied before the first item runs. An item that forces a state comes back here
    // through ReplaceState, and would otherwise be used twice.
    for (const UseItem& use : std::exchange(mWaitingItems, {}))
        use(Get<InputHandler>());
}

void SheepStateMachine::EndState()
{
    const Ref<ISheepState> ending = mState;
    if (!ending)
        return;
    ending->StopState(nullptr);
    DestroyNow(ending);
    // mState isn't cleared by hand: it reads null once the ended state is destroyed, unless a
    // listener has forced a successor. A dying sheep gets no StateIdle, because ForceState
    // destroys it.
    if (!mState)
        Force<StateIdle>();
}

void SheepStateMachine::Reset()
{
    // Must come before ReplaceState, which does nothing for a dying sheep.
    mSheepDying = false;
    mWaitingItems.clear();
    for (ISheepState* state : object()->GetAll<ISheepState>())
        Destroy(state);
    // With no current state, ReplaceState has no previous one to stop.
    mState = nullptr;
    ReplaceState(object()->Add<StateIdle>());
}
