// AssetBundleConfiguration.h
// The sets of bundle variants that the game ships, and what a device needs for each.
#pragma once

#include "Engine/Assets/Asset.h"
#include "Scripts/General/AssetBundleDefinition.h"

class AssetBundleConfiguration final : public DataAsset
{
public:
    std::vector<AssetBundleDefinition> definitions;

    std::vector<const AssetBundleDefinition*> GetSupportedDefinitions(RuntimePlatform platform) const;
    const AssetBundleDefinition* GetDefinition(const std::string& name) const;      // none when there is none

private:
    static const AssetClass<AssetBundleConfiguration> registered;
};
