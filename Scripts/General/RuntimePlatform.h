// RuntimePlatform.h
// Where the game runs.
#pragma once

#include "Engine/Core/NamedEnum.h"

NAMED_ENUM(RuntimePlatform,
    kAndroid,
    kIOS,
    kLinux,
    kOSX,
    kWindows,
);

inline constexpr RuntimePlatform kCurrentPlatform = RuntimePlatform::kLinux;
