/*
 * Steps, wraps, blends and rounds single numbers. The angle functions rest on Repeat: DeltaAngle
 * wraps a difference and LerpAngle walks along it, so blends take the shorter way round. The
 * conversions to int share ToInt, which keeps them within range.
 */
#include "Engine/Maths/Maths.h"

#include <climits>

float MoveTowards(float from, float to, float step)
{
    return std::abs(to - from) <= step ? to : from + Sign(to - from) * step;
}

float Repeat(float value, float length)
{
    if (length <= 0)
        return 0;
    const float rest = value - std::floor(value / length) * length;
    // Just below a multiple, rounding can reach the length itself.
    return rest < 0 || rest >= length ? 0 : rest;
}

float DeltaAngle(float from, float to)
{
    // From 350 to 10 the difference -340 wraps to 20; from 10 to 350 it is 340, which becomes -20.
    const float delta = Repeat(to - from, 360);
    return delta > 180 ? delta - 360 : delta;
}

float LerpAngle(float from, float to, float t)
{
    return from + DeltaAngle(from, to) * Clamp01(t);
}

float SmoothStep(float a, float b, float t)
{
    t = Clamp01(t);
    return a + (b - a) * (t * t * (3 - 2 * t));
}

bool Approximately(float a, float b)
{
    const float larger = std::fmax(std::abs(a), std::abs(b));
    return a == b || std::abs(a - b) < 1e-6f * larger;
}

// Whole numbers end at the limits of int; not-a-number becomes 0.
static int ToInt(float whole)
{
    // INT_MAX has no exact float, so the test uses 2 to the power 31; casting a float beyond int
    // is undefined.
    if (whole >= 2147483648.f)
        return INT_MAX;
    if (whole < -2147483648.f)
        return INT_MIN;
    return std::isnan(whole) ? 0 : static_cast<int>(whole);
}

int RoundEven(float value)
{
    return ToInt(std::nearbyint(value));
}

int FloorToInt(float value)
{
    return ToInt(std::floor(value));
}

int CeilToInt(float value)
{
    return ToInt(std::ceil(value));
}
