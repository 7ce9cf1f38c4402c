// AnimationLoader.h
// How long the clips of the sheep last, as the files in Resources/AnimationSystem say.
#pragma once

#include <string>

class AnimationLoader
{
public:
    static constexpr const char* FILE_PATH = "AnimationSystem";

    // Throws when a file is broken, a clip has no length or is listed twice: nothing is known then.
    static void Init();
    static float GetAnimationDuration(const std::string& name);     // seconds; next to nothing for an unknown clip
};
