/*
 * Counts a duration down in real time, eases the resulting progress and raises it through
 * UpdateValue once a frame. What comes of it is up to the listeners of that event: the constructor
 * with a callback adds one that interpolates between start and end, and derived classes add their
 * own.
 */
#include "Scripts/Tween/TweenValue.h"

#include "Engine/Maths/Maths.h"
#include "Scripts/General/RealTimesystem.h"

#include <cmath>

namespace
{
float PastTheEndAndBack(float p)
{
    // The factors add up to 1, so it ends at 1; at p = 0.5 it is already at about 1.056.
    return ((((2.3025f * p - 2.4575f) * p - 0.69f) * p - 1.205f) * p + 3.05f) * p;
}

// The last piece starts at 1/3, where the middle one ends at 2/3: a small bounce.
float ThereAndBack(float p)
{
    // Climbs to 2/3 at p = 1/6, peaks at 1 in the middle and is back at 0 at the end.
    if (p < 1 / 6.f)
        return 24 * p * p;
    if (p < 5 / 6.f)
        return (3 - std::pow(3 * p - 1.5f, 4.f)) / 3;
    return 4 * (3 * p - 3) * (3 * p - 3) / 3;
}
}

float TweenValue::CalculateProgress(float p, TweenType type)
{
    // The exact ends bypass the polynomial, so rounding cannot leave the last step slightly off.
    const bool isAtAnEnd = p == 0 || p == 1;
    switch (type)
    {
    case TweenType::kTweenSineIn:
        return 1 - std::cos(p * Maths::kPi * 0.5f);
    case TweenType::kTweenSineOut:
        return std::sin(p * Maths::kPi * 0.5f);
    case TweenType::kTweenSineInOut:
        return (1 - std::cos(p * Maths::kPi)) * 0.5f;
    case TweenType::kTweenElasticOut:
        return isAtAnEnd ? p : PastTheEndAndBack(p);
    case TweenType::kTweenElasticIn:
        return isAtAnEnd ? p : 1 - PastTheEndAndBack(1 - p);
    case TweenType::kTweenQuartic:
        return ThereAndBack(p);
    default:
        return p;
    }
}

TweenValue::TweenValue(float duration, TweenType type) : mDuration(duration), mCurrentDuration(duration), mType(type) {}

TweenValue::TweenValue(float start, float end, float duration, TweenType type, Callback callback) : TweenValue(duration, type)
{
    mStart = start;
    mEnd = end;
    mCallback = std::move(callback);
    UpdateValue.Add([this](float progress) { ValueUpdate(progress); });
}

void TweenValue::ValueUpdate(float progress)
{
    if (mCallback)
        mCallback(Lerp(mStart, mEnd, progress));
    ChangeValue(progress);
}

// The quartic curve ends where it began, so skipping it raises 0 instead of 1. Run() is not
// stopped by this.
void TweenValue::Skip() { UpdateValue.Raise(mType == TweenType::kTweenQuartic ? 0.f : 1.f); }

Routine TweenValue::Run()
{
    // Keeps the tween alive while the coroutine is suspended, even if its other owners let go.
    const std::shared_ptr<Tween> self = weak_from_this().lock();
    for (bool running = true; running;)
    {
        mCurrentDuration -= RealTimesystem::RealDeltaTime();
        mProgress = mDuration > 0 ? 1 - mCurrentDuration / mDuration : 1;
        if (mProgress > 1)
        {
            mProgress = 1;
            running = false;
        }
        UpdateValue.Raise(CalculateProgress(mProgress, mType));
        co_await NextFrame();
    }
    // Winds the clock back so that the same tween can run again.
    mCurrentDuration = mDuration;
    co_await NextFrame();
}
