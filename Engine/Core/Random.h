// Random.h
// One seedable generator for the whole game.
#pragma once

#include "Engine/Maths/Vector.h"

#include <cstddef>
#include <cstdint>
#include <iterator>
#include <utility>

class Random
{
public:
    static void Seed(uint64_t seed);
    static int Int(int low, int high);                  // low <= result < high; low when the range is empty
    static float Float(float low, float high);          // both ends included
    static float HalfOpen(float low, float high);       // without the upper end
    static float Value() { return Float(0, 1); }
    static bool Chance(float probability) { return HalfOpen(0, 1) < probability; }
    static Vector3 InsideSphere(float radius);
    static Vector2 InsideCircle(float radius);

    template <class List> static auto& Pick(List& list) { return list[static_cast<size_t>(Int(0, static_cast<int>(std::size(list))))]; }
    template <class List> static void Shuffle(List& list)
    {
        for (size_t i = list.size(); i > 1; --i)
            std::swap(list[i - 1], list[static_cast<size_t>(Int(0, static_cast<int>(i)))]);
    }
};
