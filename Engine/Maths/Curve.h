// Curve.h
// A value that changes along one axis, drawn by the designers with a few keys,
// and the same for colours.
#pragma once

#include "Engine/Maths/Color.h"

#include <initializer_list>
#include <vector>

class Curve
{
public:
    struct Key
    {
        float time = 0;
        float value = 0;
        float in = 0;           // slopes
        float out = 0;
    };

    Curve() = default;
    // Straight lines between the points.
    static Curve Linear(const std::vector<Vector2>& points);
    // Soft bends through the points, without overshoot.
    static Curve Smooth(const std::vector<Vector2>& points);

    void AddKey(Key key);                       // keeps the keys sorted by time
    float Evaluate(float time) const;           // before the first and after the last key: their values
    const std::vector<Key>& keys() const { return mKeys; }
    float length() const { return mKeys.empty() ? 0 : mKeys.back().time; }

private:
    std::vector<Key> mKeys;
};

class Gradient
{
public:
    struct Key
    {
        float time = 0;
        Color color;
    };

    Gradient() = default;
    Gradient(std::initializer_list<Key> keys);
    void AddKey(Key key);
    Color Evaluate(float time) const;
    const std::vector<Key>& keys() const { return mKeys; }

private:
    std::vector<Key> mKeys;
};
