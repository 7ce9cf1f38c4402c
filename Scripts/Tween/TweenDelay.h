// TweenDelay.h
// Lets real seconds pass.
#pragma once

#include "Scripts/Tween/Tween.h"

// Progress is the share of the delay that has passed, 0.25 after 0.5 of 2 seconds; no delay counts
// as done.
class TweenDelay : public Tween
{
public:
    explicit TweenDelay(float delay) : mDelay(delay) {}

    void Skip() override {}
    Routine Run() override;
    float GetProgress() const override { return mDelay > 0 ? mTimer / mDelay : 1; }

private:
    float mDelay;
    float mTimer = 0;
};
