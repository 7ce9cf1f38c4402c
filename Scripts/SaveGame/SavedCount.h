// SavedCount.h
// For saved values that go on counting: whatever a damaged file says, one more can be added.
#pragma once

#include <algorithm>
#include <limits>

template <class T> T SavedCount(T value) { return std::clamp<T>(value, 0, std::numeric_limits<T>::max() / 2); }
