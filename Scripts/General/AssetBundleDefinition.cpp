/*
 * Decides from a definition's settings whether it suits a platform.
 */
#include "Scripts/General/AssetBundleDefinition.h"

#include "Engine/Core/ComponentClass.h"

static const RecordClass<AssetBundleDefinition> registered = RecordClass<AssetBundleDefinition>("AssetBundleDefinition")
    .Field("name", &AssetBundleDefinition::name)
    .Field("order", &AssetBundleDefinition::order)
    .Field("settings", &AssetBundleDefinition::settings);

bool AssetBundleDefinition::IsSupportOnPlatform(RuntimePlatform platform) const
{
    // The search ends at the first match even if its demands aren't met: a later entry for the
    // same platform can't rescue it.
    for (const AssetBundleSettings& some : settings)
        if (some.Names(platform))
            return some.AreMet();
    return true;
}
