/*
 * Decides whether the device meets one requirement, by reading its text value as a number and
 * comparing that with the memory the framework reports.
 */
#include "Scripts/General/AssetBundleRequirement.h"

#include "CoreFramework/Framework.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Numbers.h"

static const EnumNames<AssetBundleRequirement::RequirementType> names(AssetBundleRequirement::RequirementTypeMembers);
static const RecordClass<AssetBundleRequirement> registered = RecordClass<AssetBundleRequirement>("AssetBundleRequirement")
    .Field("type", &AssetBundleRequirement::type)
    .Field("value", &AssetBundleRequirement::value);

// A requirement whose value is no number is always met.
bool AssetBundleRequirement::IsSupported() const
{
    const int64_t mebibytes = Numbers::ReadInt(value).value_or(0);
    // The shift turns MiB into bytes: "512" becomes 536870912, and a device that reports exactly
    // that passes.
    return type != RequirementType::kMinRAM || kzutil::Framework::GetMemorySize() >= mebibytes << 20;
}
