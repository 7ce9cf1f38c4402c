/*
 * Makes smooth gradient noise on a grid of whole numbers. PerlinNoise finds the cell around the
 * point, gets a unit direction for each of its four corners from Slope, and blends the heights
 * these give. Slope hashes the coordinates, so no table is kept.
 */
#include "Engine/Maths/Noise.h"

#include "Engine/Maths/Maths.h"

// A direction for each crossing of the grid, spread evenly and without a visible order.
static Vector2 Slope(int x, int y)
{
    uint32_t mixed = static_cast<uint32_t>(x) * 0x9e3779b1u ^ static_cast<uint32_t>(y) * 0x85ebca77u;
    mixed = (mixed ^ mixed >> 15) * 0x2c1b3c6du;
    mixed = (mixed ^ mixed >> 12) * 0x297a2d39u;
    const float angle = static_cast<float>((mixed ^ mixed >> 15) & 0xffff) / 65536 * 2 * Maths::kPi;
    return { std::cos(angle), std::sin(angle) };
}

float PerlinNoise(float x, float y)
{
    const int left = FloorToInt(x);
    const int low = FloorToInt(y);
    const Vector2 inside(x - static_cast<float>(left), y - static_cast<float>(low));
    const auto from = [&](int dx, int dy) {
        return Dot(Slope(left + dx, low + dy), inside - Vector2(static_cast<float>(dx), static_cast<float>(dy)));
    };
    // Slope and curvature of this curve are 0 at both ends, so neighbouring cells join without a
    // crease.
    const auto ease = [](float t) { return t * t * t * (t * (t * 6 - 15) + 10); };
    const float below = Lerp(from(0, 0), from(1, 0), ease(inside.x));
    const float above = Lerp(from(0, 1), from(1, 1), ease(inside.x));
    // The blend reaches about 0.707 either way; times 0.707 that is 0.5.
    return 0.5f + Lerp(below, above, ease(inside.y)) * 0.707f;
}
