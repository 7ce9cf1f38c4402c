/*
 * Runs a sheep's watching and blinking as a loop on one countdown, mTimer: watch for a random 2 to
 * 5 seconds, blink, watch again. BeginState picks the entry point, and Smiles() is asked anew at
 * every clip change.
 */
#include "Scripts/Sheep/States/LookingState.h"

#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Sheep/States/StateClass.h"
#include "Scripts/Sheep/States/StateUserInputMove.h"

const ComponentClass<LookingState> LookingState::registered = StateClass<LookingState>("LookingState");

void LookingState::BeginState(ISheepState* previousState)
{
    if (dynamic_cast<StateUserInputMove*>(previousState))
        return Watch(true);
    mSheepAnimationController->ForcePlayAnimation(Smiles() ? Animations::FullSelectedTouchSmile : Animations::FullSelectedTouch);
    mTimer = TOUCHED_DURATION;
}

void LookingState::Watch(bool atOnce)
{
    mBlinking = false;
    mSheepAnimationController->SetAnimation(Smiles() ? Animations::FullSelectedWatchingSmile : Animations::FullSelectedWatching, atOnce);
    mTimer = Random::Float(2, 5);
}

void LookingState::UpdateState()
{
    mTimer -= Time::DeltaTime();
    if (mTimer > 0)
        return;
    if (mBlinking)
        return Watch(false);
    // Reached when a watching spell runs out, but also after the touch clip, because mBlinking is
    // still false then: a touched sheep blinks first and watches afterwards.
    mBlinking = true;
    mSheepAnimationController->PlayAnimation(Smiles() ? Animations::FullSelectedBlinkingSmile : Animations::FullSelectedBlinking);
    mTimer = BLINKING_DURATION;
}
