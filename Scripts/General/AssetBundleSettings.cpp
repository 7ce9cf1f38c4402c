/*
 * Answers two questions about a settings record by searching its lists: whether it covers a
 * platform, and whether the device meets its requirements.
 */
#include "Scripts/General/AssetBundleSettings.h"

#include "Engine/Core/ComponentClass.h"

#include <algorithm>

static const EnumNames<RuntimePlatform> names(RuntimePlatformMembers);
static const RecordClass<AssetBundleSettings> registered = RecordClass<AssetBundleSettings>("AssetBundleSettings")
    .Field("platforms", &AssetBundleSettings::platforms)
    .Field("requirements", &AssetBundleSettings::requirements);

bool AssetBundleSettings::Names(RuntimePlatform platform) const
{
    return std::find(platforms.begin(), platforms.end(), platform) != platforms.end();
}

bool AssetBundleSettings::AreMet() const
{
    // An empty list counts as met; otherwise the first requirement that fails decides.
    return std::all_of(requirements.begin(), requirements.end(), [](const AssetBundleRequirement& one) { return one.IsSupported(); });
}
