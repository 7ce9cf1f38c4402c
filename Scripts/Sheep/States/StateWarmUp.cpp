/*
 * Lays the sheep down, then plays lying clips one after another while the flock's heat value is
 * watched. It gets up after a minimum time once it is warm, gains no more heat or is asked to
 * wake.
 */
#include "Scripts/Sheep/States/StateWarmUp.h"

#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/States/StateClass.h"

const ComponentClass<StateWarmUp> StateWarmUp::registered = StateClass<StateWarmUp, StateLying>("StateWarmUp");

void StateWarmUp::BeginState(ISheepState*)
{
    heatUpMinTime = static_cast<float>(Random::Int(5, 10));
    lastHeat = mFlockSheep->heat.value();
    LieDown(Animations::FullGotoWarmWool, Animations::FullGotoWarmNaked);
}

void StateWarmUp::EndState(ISheepState* nextState)
{
    (mFlockSheep->heat.value() > 0 ? OnStateSucceded : OnStateFailed)();
    StateLying::EndState(nextState);
}

void StateWarmUp::UpdateState()
{
    if (IsClipOver())
    {
        mIsLying = true;
        PlayLyingClip();
    }
    // Without time passing the heat can't rise, and the comparison below would take a pause for a
    // fire gone out.
    if (!mIsLying || Time::DeltaTime() == 0)
        return;
    mLieTimer += Time::DeltaTime();
    const float heat = mFlockSheep->heat.value();
    // With -20 after -21 it stays; with -20 after -20 it has had enough.
    const bool isWarmEnough = heat > 0 || heat <= lastHeat;     // it gets no warmer: the fire is out
    lastHeat = heat;
    // Even a wish to wake it waits for the minimum time.
    if (mLieTimer > heatUpMinTime && (isWarmEnough || mShouldWakeUp))
        GetUp(Animations::FullWarmStandUp);
}

void StateWarmUp::PlayLyingClip()
{
    // Three times in four it moves, otherwise it lies still.
    const bool moves = Random::Chance(0.75f);
    if (mWool.HasWool())
        PlayClip(moves ? Animations::FullWarmWoolIdle() : Animations::FullWarmWoolDefault);
    else
        PlayClip(moves ? Animations::FullWarmNakedIdle() : Animations::FullWarmNakedDefault);
}
