/*
 * Adds up real time frame by frame, capped at mDelay so that progress never passes 1.
 */
#include "Scripts/Tween/TweenDelay.h"

#include "Scripts/General/RealTimesystem.h"

#include <algorithm>

Routine TweenDelay::Run()
{
    // Keeps the tween alive while it waits, even if its list is replaced.
    const std::shared_ptr<Tween> self = weak_from_this().lock();
    mTimer = 0;
    while (mDelay > mTimer)
    {
        mTimer = std::min(mTimer + RealTimesystem::RealDeltaTime(), mDelay);
        co_await NextFrame();
    }
}
