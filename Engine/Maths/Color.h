// Color.h
#pragma once

#include "Engine/Maths/Maths.h"

#include <cstdint>
#include <string_view>

// A colour of four floats, opaque white by default. The operators treat alpha like the other
// channels and clamp nothing, so sums and differences can leave the range from 0 to 1.
struct Color
{
    float r = 1;
    float g = 1;
    float b = 1;
    float a = 1;

    constexpr Color() = default;
    constexpr Color(float r, float g, float b, float a = 1) : r(r), g(g), b(b), a(a) {}

    // "#fff6e0" or "#fff6e080"; anything else is magenta, so that it is seen.
    static Color Hex(std::string_view text);

    constexpr Color operator+(Color o) const { return { r + o.r, g + o.g, b + o.b, a + o.a }; }
    constexpr Color operator-(Color o) const { return { r - o.r, g - o.g, b - o.b, a - o.a }; }
    constexpr Color operator*(Color o) const { return { r * o.r, g * o.g, b * o.b, a * o.a }; }
    // Fades alpha as well: white times 0.5 is a half transparent gray. WithAlpha changes alpha
    // alone.
    constexpr Color operator*(float f) const { return { r * f, g * f, b * f, a * f }; }
    // Equal means closer than 0.00001 over all four channels together, which absorbs rounding; one
    // step of 1/255 in a single channel, about 0.004, still counts as different.
    constexpr bool operator==(Color o) const
    {
        const Color d = *this - o;
        return d.r * d.r + d.g * d.g + d.b * d.b + d.a * d.a < 1e-10f;
    }
    constexpr Color WithAlpha(float alpha) const { return { r, g, b, alpha }; }
    float grayscale() const { return 0.299f * r + 0.587f * g + 0.114f * b; }

    static constexpr Color white() { return {}; }
    static constexpr Color black() { return { 0, 0, 0 }; }
    static constexpr Color gray() { return { 0.5f, 0.5f, 0.5f }; }
    static constexpr Color red() { return { 1, 0, 0 }; }
    static constexpr Color green() { return { 0, 1, 0 }; }
    static constexpr Color blue() { return { 0, 0, 1 }; }
    static constexpr Color yellow() { return { 1, 0.92f, 0.016f }; }
    static constexpr Color clear() { return { 0, 0, 0, 0 }; }
};

// Outside 0 to 1, t gives the nearer end.
constexpr Color Lerp(Color a, Color b, float t) { return a + (b - a) * Clamp01(t); }
