// AssetBundleSettings.h
// What a definition needs on some platforms.
#pragma once

#include "Scripts/General/AssetBundleRequirement.h"
#include "Scripts/General/RuntimePlatform.h"

#include <vector>

struct AssetBundleSettings
{
    std::vector<RuntimePlatform> platforms = { RuntimePlatform::kAndroid };
    std::vector<AssetBundleRequirement> requirements = { {} };

    bool Names(RuntimePlatform platform) const;
    bool AreMet() const;
};
