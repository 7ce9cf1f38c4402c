// WholeNumber.h
// A whole number of a file that anybody may have edited: 1e99 becomes the largest.
#pragma once

#include "Engine/Files/Data.h"

#include <algorithm>
#include <cstdint>
#include <limits>

template <class T = int64_t> T WholeNumber(const Data& number, double otherwise = 0)
{
    constexpr double kLargest = std::min(9e15, static_cast<double>(std::numeric_limits<T>::max()));     // up to 9e15 none is skipped
    return static_cast<T>(std::clamp(number.number(otherwise), -kLargest, kLargest));
}
