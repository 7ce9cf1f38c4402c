#include "Scripts/General/AssetBundleSettings.h"

#include "Engine/Core/ComponentClass.h"

#include <algorithm>

static const EnumNames<RuntimePlatform> names = {
    { RuntimePlatform::kAndroid, "kAndroid" },
    { RuntimePlatform::kIOS, "kIOS" },
    { RuntimePlatform::kLinux, "kLinux" },
    { RuntimePlatform::kOSX, "kOSX" },
    { RuntimePlatform::kWindows, "kWindows" },
};
static const RecordClass<AssetBundleSettings> registered = RecordClass<AssetBundleSettings>("AssetBundleSettings")
    .Field("platforms", &AssetBundleSettings::platforms)
    .Field("requirements", &AssetBundleSettings::requirements);

bool AssetBundleSettings::Names(RuntimePlatform platform) const
{
    return std::find(platforms.begin(), platforms.end(), platform) != platforms.end();
}

bool AssetBundleSettings::AreMet() const
{
    return std::all_of(requirements.begin(), requirements.end(), [](const AssetBundleRequirement& one) { return one.IsSupported(); });
}
