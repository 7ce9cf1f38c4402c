/*
 * Builds one animator state: the name and hash come from the state, the duration from the clip.
 */
#include "Scripts/Animation/AnimHelper.h"

#include "Engine/Animation/Animator.h"
#include "Scripts/Animation/AnimationLoader.h"

AnimHelper::AnimHelper(const std::string& clip, const std::string& state)
    : name(state), hash(Animator::Hash(state)), duration(AnimationLoader::GetAnimationDuration(clip))
{
}
