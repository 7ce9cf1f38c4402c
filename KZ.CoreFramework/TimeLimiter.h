// TimeLimiter.h
// How much of a frame something may take.
#pragma once

#include "Engine/Core/Time.h"

#include <cmath>

namespace KZ
{
class TimeLimiter final
{
public:
    explicit TimeLimiter(float limitMilliseconds) : limitMilliseconds(limitMilliseconds) {}

    void StartTimer(float limit)
    {
        limitMilliseconds = limit;
        StartTimer();
    }
    // The fraction is cut off: 2.9 ms count as 2, and 0.5 ms as 0, which is reached at once.
    void StartTimer() { mEnd = Time::RealNowExact() + std::trunc(limitMilliseconds) / 1000; }       // whole milliseconds
    void Reset() { mEnd = 0; }

    float LimitMilliseconds() const { return limitMilliseconds; }
    bool IsRunning() const { return Time::RealNowExact() < mEnd; }
    bool LimitReached() const { return !IsRunning(); }

private:
    float limitMilliseconds;
    // 0 is already past, so before StartTimer and after Reset the limit counts as reached.
    double mEnd = 0;
};
}
