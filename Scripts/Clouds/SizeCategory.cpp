#include "Scripts/Clouds/SizeCategory.h"

#include "Engine/Core/EnumNames.h"

using Cloud::SizeCategory;

static const EnumNames<SizeCategory> names = {
    { SizeCategory::kAdditionalSmallRainClouds, "kAdditionalSmallRainClouds" },
    { SizeCategory::kAdditionalBigRainClouds, "kAdditionalBigRainClouds" },
    { SizeCategory::kThunderBottomPart, "kThunderBottomPart" },
    { SizeCategory::kNone, "kNone" },
    { SizeCategory::kSmall, "kSmall" },
    { SizeCategory::kMedium, "kMedium" },
    { SizeCategory::kBig, "kBig" },
    { SizeCategory::kLarge, "kLarge" },
    { SizeCategory::kRain, "kRain" },
    { SizeCategory::kThunder, "kThunder" },
};
