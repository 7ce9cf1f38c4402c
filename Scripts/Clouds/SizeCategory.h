// SizeCategory.h
// What a cloud is: its size decides how it looks, whether it rains and whether it throws lightning.
#pragma once

#include "Engine/Core/NamedEnum.h"

namespace Cloud
{
NAMED_ENUM(SizeCategory,
    // Only pictures, never a cloud's own category.
    kAdditionalSmallRainClouds = -99,
    kAdditionalBigRainClouds = -98,
    kThunderBottomPart = -97,

    kNone = 0,
    kSmall = 1,                 // from that size on
    kMedium = 2,
    kBig = 4,
    kLarge = 8,
    kRain = 16,
    kThunder = 32,
);
}
