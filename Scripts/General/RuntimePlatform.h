// RuntimePlatform.h
// Where the game runs.
#pragma once

enum class RuntimePlatform
{
    kAndroid,
    kIOS,
    kLinux,
    kOSX,
    kWindows,
};

inline constexpr RuntimePlatform kCurrentPlatform = RuntimePlatform::kLinux;
