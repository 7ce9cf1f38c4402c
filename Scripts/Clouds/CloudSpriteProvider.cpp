/*
 * Finds the pictures of a cloud or a puff in the rows of an asset: size and frame type become one
 * category, and the first row with that category is taken. The result points into cloudTypes
 * itself, so it is valid only as long as that list isn't changed.
 */
#include "Scripts/Clouds/CloudSpriteProvider.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Sprite.h"

#include <algorithm>

namespace Cloud
{
static const RecordClass<CloudType> record = RecordClass<CloudType>("Cloud.CloudType")
    .Field("Category", &CloudType::Category)
    .Field("Variations", &CloudType::Variations)
    .Field("AdditionalCloudFor", &CloudType::AdditionalCloudFor);

const AssetClass<CloudSpriteProvider> CloudSpriteProvider::registered =
    AssetClass<CloudSpriteProvider>("Cloud.CloudSpriteProvider").Field("cloudTypes", &CloudSpriteProvider::cloudTypes);

// Puffs look like small and medium clouds, those of a rain cloud have pictures of their own.
static SizeCategory KeyFor(SizeCategory size, CloudSpriteProvider::FrameType frameType)
{
    using enum CloudSpriteProvider::FrameType;
    // For a puff only rain or no rain counts: a medium puff of a thunder cloud gets the kMedium
    // row.
    const bool isRain = size == SizeCategory::kRain;
    if (frameType == kCloudAdditionMedium)
        return isRain ? SizeCategory::kAdditionalBigRainClouds : SizeCategory::kMedium;
    if (frameType == kCloudAdditionSmall)
        return isRain ? SizeCategory::kAdditionalSmallRainClouds : SizeCategory::kSmall;
    return size;
}

const std::vector<Ref<Sprite>>* CloudSpriteProvider::GetSpritesForCloud(SizeCategory size, FrameType frameType) const
{
    const auto row = std::ranges::find(cloudTypes, KeyFor(size, frameType), &CloudType::Category);
    return row == cloudTypes.end() ? nullptr : &row->Variations;
}
}
