/*
 * Answers which bundle definitions suit a platform and finds one by its name, both from the list
 * held by the asset.
 */
#include "Scripts/General/AssetBundleConfiguration.h"

#include "Engine/Core/ComponentClass.h"

const AssetClass<AssetBundleConfiguration> AssetBundleConfiguration::registered =
    AssetClass<AssetBundleConfiguration>("AssetBundleConfiguration").Field("definitions", &AssetBundleConfiguration::definitions);

std::vector<const AssetBundleDefinition*> AssetBundleConfiguration::GetSupportedDefinitions(RuntimePlatform platform) const
{
    // Points into definitions, so the results hold only while that list is unchanged. Its order is
    // kept; AssetBundleManager starts with the first.
    std::vector<const AssetBundleDefinition*> supported;
    for (const AssetBundleDefinition& definition : definitions)
        if (definition.IsSupportOnPlatform(platform))
            supported.push_back(&definition);
    return supported;
}

const AssetBundleDefinition* AssetBundleConfiguration::GetDefinition(const std::string& name) const
{
    // Of two with the same name, the first is found.
    for (const AssetBundleDefinition& definition : definitions)
        if (definition.name == name)
            return &definition;
    return nullptr;
}
