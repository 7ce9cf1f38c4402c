/*
 * Keeps the amount of rain in a thing and whether it is drenched, with two limits so that the
 * state doesn't flicker: with a maximum of 100 it is drenched above 50 and stays so until it has
 * fallen to 25.
 */
#include "Scripts/Clouds/RainTarget.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Maths/Maths.h"

const ComponentClass<RainTarget> RainTarget::registered = ComponentClass<RainTarget>("RainTarget")
    .Field("maxRainAmount", &RainTarget::mMaxRainAmount)
    .Field("rainLostPerSecond", &RainTarget::mRainLostPerSecond);

static constexpr float kDrenched = 0.5f;                // parts of what it can hold
static constexpr float kDry = 0.25f;

void RainTarget::setRainAmount(float amount)
{
    mRainAmount = Clamp(amount, 0.f, mMaxRainAmount);
    // Can only clear the state; becoming drenched, with its call of OnDrench, is left to
    // HitByRain.
    mIsDrenched &= mRainAmount > mMaxRainAmount * kDry;
}

float RainTarget::HitByRain(float amount)
{
    if (mRainAmount >= mMaxRainAmount)
        return 0;
    const float before = mRainAmount;
    mRainAmount += amount;
    // The exchange lets OnDrench run once per soaking, not at every hit.
    if (mRainAmount > mMaxRainAmount * kDrenched && !std::exchange(mIsDrenched, true))
        OnDrench();
    if (mRainAmount > mMaxRainAmount)
    {
        OnMaxRainAmountReached();
        mRainAmount = mMaxRainAmount;
    }
    return mRainAmount - before;
}

void RainTarget::ReduceRainAmount(float seconds)
{
    if (mRainAmount <= 0)
        return;
    mRainAmount = std::max(mRainAmount - mRainLostPerSecond * seconds, 0.f);
    if (mRainAmount <= mMaxRainAmount * kDry)
        mIsDrenched = false;
}
