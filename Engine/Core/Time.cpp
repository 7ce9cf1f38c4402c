/*
 * Measures real time and derives from it the step of a frame and the scaled clock. Advance moves
 * the frame count, the deltas and the scaled time together; between two calls the getters read
 * stored values, except for the real clock, which asks the source each time. The state is in
 * sClocks, which Reset renews, and in the source function, which Reset leaves in place.
 */
#include "Engine/Core/Time.h"

#include "Engine/Core/TimeHold.h"
#include "Engine/Maths/Maths.h"

#include <algorithm>
#include <chrono>

static double MonotonicSeconds()
{
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

namespace
{
constexpr float kMaximumStep = 1.f / 3;
constexpr float kFixedStep = 0.02f;
constexpr float kMaximumScale = 15;

// Sums are kept in double: a float would lose whole milliseconds after a few hours of play.
struct Clocks
{
    int frame = 0;
    float delta = 0;
    float unscaledDelta = 0;
    double now = 0;
    double sceneLoad = 0;
    float scale = 1;
    int targetFrameRate = 60;
    double realStart = 0;           // on the source's scale
    double realLastFrame = 0;       // since the start
};

Time::Source sSource = nullptr;

double ReadSource()
{
    return sSource ? sSource() : MonotonicSeconds();
}

Clocks sClocks{ .realStart = MonotonicSeconds() };
}

float Time::DeltaTime()
{
    return sClocks.delta;
}

float Time::UnscaledDelta()
{
    return sClocks.unscaledDelta;
}

float Time::Now()
{
    return static_cast<float>(sClocks.now);
}

float Time::SinceSceneLoad()
{
    return static_cast<float>(sClocks.now - sClocks.sceneLoad);
}

float Time::RealNow()
{
    return static_cast<float>(RealNowExact());
}

double Time::RealNowExact()
{
    return ReadSource() - sClocks.realStart;
}

int Time::Frame()
{
    return sClocks.frame;
}

float Time::Scale()
{
    // A hold hides the scale without altering it, so the set value applies again when the last
    // hold ends.
    return TimeHold::IsHeld() ? 0 : sClocks.scale;
}

void Time::SetScale(float scale)
{
    sClocks.scale = Clamp(scale, 0.f, kMaximumScale);
}

float Time::MaximumStep()
{
    return kMaximumStep;
}

float Time::FixedStep()
{
    return kFixedStep;
}

int Time::TargetFrameRate()
{
    return sClocks.targetFrameRate;
}

void Time::SetTargetFrameRate(int framesPerSecond)
{
    sClocks.targetFrameRate = framesPerSecond;
}

void Time::SetSource(Source source)
{
    sSource = source;
    sClocks.realStart = source ? 0 : MonotonicSeconds();
    sClocks.realLastFrame = RealNowExact();
}

void Time::Advance(double seconds)
{
    // A given step also pushes the real clock on if that lags behind. With the last frame at 10, a
    // step of 0.5 and a real time of 10.1, realStart goes back by 0.4 and RealNow gives 10.5.
    if (seconds >= 0)
        sClocks.realStart -= std::max(0., sClocks.realLastFrame + seconds - RealNowExact());
    const double real = RealNowExact();
    const double measured = seconds >= 0 ? seconds : std::max(0., real - sClocks.realLastFrame);
    sClocks.realLastFrame = real;

    ++sClocks.frame;
    // The cap comes before the scale: a stall of 2 s counts as 1/3 s, which at scale 15 moves Now
    // by 5 s.
    sClocks.unscaledDelta = std::min(static_cast<float>(measured), kMaximumStep);
    sClocks.delta = sClocks.unscaledDelta * Scale();
    sClocks.now += sClocks.delta;
}

void Time::MarkSceneLoad()
{
    sClocks.sceneLoad = sClocks.now;
}

void Time::Reset()
{
    sClocks = {};
    // The line above leaves realStart at 0, so it is taken anew for real time to begin at 0 again.
    sClocks.realStart = ReadSource();
}
