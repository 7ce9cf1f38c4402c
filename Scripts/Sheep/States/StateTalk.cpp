/*
 * Plays one of two bleating clips, picked evenly, and leaves the timing to TimedState, whose timer
 * it shortens a little.
 */
#include "Scripts/Sheep/States/StateTalk.h"

#include "Engine/Core/Random.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Sheep/Needs/SheepNeedHandler.h"
#include "Scripts/Sheep/States/StateClass.h"

const ComponentClass<StateTalk> StateTalk::registered = StateClass<StateTalk, TimedState>("StateTalk");

void StateTalk::BeginState(ISheepState*)
{
    PlayWhole(Random::Chance(0.5f) ? Animations::FullBahLong : Animations::FullBahShort);
    mTimer -= 0.1f;                                             // the other one answers before it falls silent
}

void StateTalk::EndState(ISheepState* nextState)
{
    // Talking counts for the need even if the state ends before the clip does.
    if (auto* needs = Get<SheepNeedHandler>())
        needs->OnNeedSolved(SheepNeedSolution::Solution::kTalk);
    TimedState::EndState(nextState);
}
