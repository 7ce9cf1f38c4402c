// TestSeed.h
// What chance begins with in tests: 1, or SEED in the environment.
#pragma once

#include <cstdint>
#include <cstdlib>

inline uint64_t TestSeed()
{
    const char* seed = std::getenv("SEED");
    return seed ? std::strtoull(seed, nullptr, 10) : 1;
}
