/*
 * Builds curves and gradients from keys and evaluates them between the two keys around a time.
 * Both classes rely on keys sorted by time, which Sorted and AddKey ensure and After needs for its
 * binary search.
 */
#include "Engine/Maths/Curve.h"

#include <algorithm>
#include <cmath>

// The first key after the time; keys of one time keep the order in which they came.
template <class Key> static auto After(const std::vector<Key>& keys, float time)
{
    return std::upper_bound(keys.begin(), keys.end(), time, [](float t, const Key& key) { return t < key.time; });
}

static float Slope(const Curve::Key& a, const Curve::Key& b)
{
    // Two keys at one time make a jump; slope 0 avoids dividing by zero.
    return b.time > a.time ? (b.value - a.value) / (b.time - a.time) : 0;
}

static std::vector<Curve::Key> Sorted(const std::vector<Vector2>& points)
{
    std::vector<Curve::Key> keys;
    for (const Vector2 point : points)
        keys.push_back({ point.x, point.y });
    std::stable_sort(keys.begin(), keys.end(), [](const Curve::Key& a, const Curve::Key& b) { return a.time < b.time; });
    return keys;
}

Curve Curve::Linear(const std::vector<Vector2>& points)
{
    Curve curve;
    curve.mKeys = Sorted(points);
    // The first key's in and the last key's out stay 0; Evaluate never reads them.
    for (size_t i = 1; i < curve.mKeys.size(); ++i)
        curve.mKeys[i - 1].out = curve.mKeys[i].in = Slope(curve.mKeys[i - 1], curve.mKeys[i]);
    return curve;
}

Curve Curve::Smooth(const std::vector<Vector2>& points)
{
    Curve curve = Linear(points);
    for (size_t i = 1; i + 1 < curve.mKeys.size(); ++i)
    {
        // The harmonic mean of both slopes, and none at a peak, is what keeps the bend between the points.
        Key& key = curve.mKeys[i];
        // Slopes 1 and 3 give 2 * 3 / 4 = 1.5. Opposite signs or a flat side give 0, which also
        // avoids a zero divisor. The end keys keep their straight slopes.
        const float slope = key.in * key.out > 0 ? 2 * key.in * key.out / (key.in + key.out) : 0;
        key.in = key.out = slope;
    }
    return curve;
}

void Curve::AddKey(Key key)
{
    mKeys.insert(After(mKeys, key.time), key);
}

float Curve::Evaluate(float time) const
{
    if (mKeys.empty())
        return 0;
    const auto next = After(mKeys, time);
    if (next == mKeys.begin())
        return mKeys.front().value;
    if (next == mKeys.end())
        return mKeys.back().value;

    const Key& a = *(next - 1);
    const Key& b = *next;
    // An infinite slope marks a step: a's value holds until b's time. In the formula below it
    // would give no usable number.
    if (std::isinf(a.out) || std::isinf(b.in))
        return a.value;                                                 // a step
    // Never 0, since a.time <= time < b.time. The result is a cubic Hermite curve: from (0, 0) to
    // (2, 4) with both slopes 2, time 0.5 gives t = 0.25 and 0.625 + 0.375 = 1, on the straight
    // line.
    const float length = b.time - a.time;
    const float t = (time - a.time) / length;
    const float rest = 1 - t;
    // Between two equal keys it is exactly their value: full daylight is 1, not nearly 1.
    return a.value + (b.value - a.value) * t * t * (3 - 2 * t) + length * t * rest * (a.out * rest - b.in * t);
}

Gradient::Gradient(std::initializer_list<Key> keys)
{
    for (const Key& key : keys)
        AddKey(key);
}

void Gradient::AddKey(Key key)
{
    mKeys.insert(After(mKeys, key.time), key);
}

Color Gradient::Evaluate(float time) const
{
    if (mKeys.empty())
        return Color::white();
    const auto next = After(mKeys, time);
    if (next == mKeys.begin())
        return mKeys.front().color;
    if (next == mKeys.end())
        return mKeys.back().color;
    const Key& a = *(next - 1);
    // The divisor is above 0 here for the same reason as in Curve::Evaluate.
    return Lerp(a.color, next->color, (time - a.time) / (next->time - a.time));
}
