// AssetBundleRequirement.h
#pragma once

#include <string>

struct AssetBundleRequirement
{
    enum class RequirementType
    {
        kMinRAM = 0,                                    // the value is MiB
    };

    RequirementType type = RequirementType::kMinRAM;
    std::string value = "0";

    bool IsSupported() const;
};
