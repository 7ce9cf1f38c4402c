// Ticker.h
// Some rules take a small step in each frame, and their numbers were made for 60 frames a second. A ticker gives them
// as many steps at every other rate: a frame of a fast display may bring none, one of a slow machine brings several.
#pragma once

class Ticker
{
public:
    static constexpr float kTick = 1 / 60.f;            // seconds from one step to the next

    // Through the frame: a step, then the time for which it holds, and so on.
    template <class Step, class Pass> void Run(float seconds, const Step& step, const Pass& pass)
    {
        constexpr float kHair = kTick / 10;             // nothing is passed in shorter pieces
        while (seconds > 0)
        {
            if (mLeft < kHair)
            {
                step();
                mLeft += kTick;
            }
            const float part = seconds < mLeft + kHair ? seconds : mLeft;
            pass(part);
            seconds -= part;
            mLeft -= part;
        }
    }
    void StepAtOnce() { mLeft = 0; }                    // in the next frame

private:
    float mLeft = 0;
};
