/*
 * Draws all numbers from one generator, which starts with a random seed until Seed sets one. The
 * same seed repeats the same results only if the calls come in the same order too.
 */
#include "Engine/Core/Random.h"

#include <cmath>
#include <random>

static std::mt19937_64& Generator()
{
    static std::mt19937_64 generator(std::random_device{}());
    return generator;
}

// 24 random bits: as many as a float holds exactly.
static double Bits()
{
    return static_cast<double>(Generator()() >> 40);
}

void Random::Seed(uint64_t seed)
{
    Generator().seed(seed);
}

int Random::Int(int low, int high)
{
    if (high <= low)
        return low;
    // In 64 bits, as the distance between two ints can exceed an int.
    const auto range = static_cast<uint64_t>(static_cast<int64_t>(high) - low);
    return static_cast<int>(low + static_cast<int64_t>(Generator()() % range));
}

float Random::Float(float low, float high)
{
    // Divided by the largest value of Bits, so high itself can come up; HalfOpen divides by one
    // more.
    return static_cast<float>(low + (static_cast<double>(high) - low) * (Bits() / 0xffffff));
}

float Random::HalfOpen(float low, float high)
{
    const auto value = static_cast<float>(low + (static_cast<double>(high) - low) * (Bits() / 0x1000000));
    // Rounding to a float can reach the end that is left out.
    return value == high ? std::nextafter(high, low) : value;
}

Vector3 Random::InsideSphere(float radius)
{
    for (;;)
    {
        const float x = Float(-1, 1);
        const float y = Float(-1, 1);
        const float z = Float(-1, 1);
        // Points outside are thrown away and drawn again, which spreads the rest evenly; the
        // number of draws varies.
        if (x * x + y * y + z * z <= 1)
            return Vector3(x, y, z) * radius;
    }
}

Vector2 Random::InsideCircle(float radius)
{
    for (;;)
    {
        const float x = Float(-1, 1);
        const float y = Float(-1, 1);
        if (x * x + y * y <= 1)
            return Vector2(x, y) * radius;
    }
}
