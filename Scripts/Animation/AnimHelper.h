// AnimHelper.h
// One state of the sheep's animator: how it is called and how long it lasts.
#pragma once

#include <string>

struct AnimHelper
{
    AnimHelper() = default;
    explicit AnimHelper(const std::string& clip) : AnimHelper(clip, clip) {}
    AnimHelper(const std::string& clip, const std::string& state);      // a blend lasts as long as the given clip

    std::string name;
    int hash = 0;
    float duration = 0;                 // seconds

    friend bool operator==(const AnimHelper& a, const AnimHelper& b) { return a.name == b.name; }
};
