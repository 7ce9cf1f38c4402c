// AssetBundleDefinition.h
// A set of bundle variants, such as small pictures for small devices.
#pragma once

#include "Scripts/General/AssetBundleSettings.h"

struct AssetBundleDefinition
{
    std::string name = "New Configuration";
    int order = 0;                                      // the highest one that the device supports is used
    std::vector<AssetBundleSettings> settings = { {} };

    // The first settings that name the platform decide; when none does, it is supported.
    bool IsSupportOnPlatform(RuntimePlatform platform) const;
};
