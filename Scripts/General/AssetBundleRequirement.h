// AssetBundleRequirement.h
#pragma once

#include "Engine/Core/NamedEnum.h"

#include <string>

struct AssetBundleRequirement
{
    NAMED_ENUM(RequirementType,
        kMinRAM = 0,                                    // the value is MiB
    );

    RequirementType type = RequirementType::kMinRAM;
    // Kept as text and parsed at each IsSupported call; the default asks for 0 MiB.
    std::string value = "0";

    bool IsSupported() const;
};
