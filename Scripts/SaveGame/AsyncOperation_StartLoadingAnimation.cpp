/*
 * Starts the screen's animation on construction and lets progress follow its duration in real
 * time.
 */
#include "Scripts/SaveGame/AsyncOperation_StartLoadingAnimation.h"

#include "Scripts/General/LoadingScreen.h"
#include "Scripts/General/RealTimesystem.h"

AsyncOperation_StartLoadingAnimation::AsyncOperation_StartLoadingAnimation(LoadingScreen& screen) : mDuration(screen.StartAnimation()) {}

Routine AsyncOperation_StartLoadingAnimation::Update()
{
    while (progress < 1)
    {
        // Capped at the duration, so the quotient ends at exactly 1 and the loop stops.
        mTimer = std::min(mTimer + RealTimesystem::RealDeltaTime(), mDuration);
        // A duration of 0 is finished at once, without a division by zero.
        progress = mDuration > 0 ? mTimer / mDuration : 1;
        co_await NextFrame();
    }
}
