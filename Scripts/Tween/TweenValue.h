// TweenValue.h
// A number that goes from a start to an end along an easing curve. The curve itself serves others too.
#pragma once

#include "Engine/Core/Event.h"
#include "Scripts/Tween/Tween.h"

class TweenValue : public Tween
{
public:
    using Callback = std::function<void(float)>;

    TweenValue(float duration, TweenType type);
    // The callback's value never leaves the range between start and end.
    TweenValue(float start, float end, float duration, TweenType type, Callback callback);

    static float CalculateProgress(float progress, TweenType type);

    void Skip() override;
    Routine Run() override;                             // with a duration of 0 it holds the end and never ends by itself
    float GetProgress() const override { return mProgress; }        // before the easing
    virtual void ChangeValue(float) {}
    void ValueUpdate(float progress);

    Event<float> UpdateValue;                           // each step, with the eased progress

private:
    float mStart = 0;
    float mEnd = 0;
    float mDuration;
    float mCurrentDuration;                             // still to run
    float mProgress = 0;
    TweenType mType;
    Callback mCallback;
};
