// CloudSpriteProvider.h
// The pictures of the clouds: several for each size, and those of their puffs.
#pragma once

#include "Engine/Assets/Asset.h"
#include "Scripts/Clouds/SizeCategory.h"

#include <vector>

class Sprite;

namespace Cloud
{
struct CloudType
{
    SizeCategory Category = SizeCategory::kNone;
    std::vector<Ref<Sprite>> Variations;
    SizeCategory AdditionalCloudFor = SizeCategory::kNone;
};

class CloudSpriteProvider : public DataAsset
{
public:
    enum class FrameType
    {
        kNone = 0,
        kNormal = 1,                        // a cloud's own picture
        kCloudAdditionSmall = 2,            // puffs
        kCloudAdditionMedium = 3,
    };
    std::vector<CloudType> cloudTypes;

    const std::vector<Ref<Sprite>>* GetSpritesForCloud(SizeCategory size, FrameType frameType) const;      // none when there are none

private:
    static const AssetClass<CloudSpriteProvider> registered;
};
}
