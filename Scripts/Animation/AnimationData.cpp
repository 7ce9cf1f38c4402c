/*
 * Picks the variant of an animation that fits a mood, and compares and prints entries by name.
 */
#include "Scripts/Animation/AnimationData.h"

#include "Engine/Core/Numbers.h"

AnimationData::AnimationData(AnimHelper normal, std::optional<AnimHelper> happy, std::optional<AnimHelper> angry, int flags)
    : mNormal(std::move(normal)), mHappy(std::move(happy)), mAngry(std::move(angry)), mFlags(flags)
{
}

const AnimHelper& AnimationData::Variant(float mood) const
{
    // Both limits are exclusive: -50 and 50 still give the normal variant, as does a mood without
    // a variant of its own.
    if (mood < -50 && mAngry)
        return *mAngry;
    return mood > 50 && mHappy ? *mHappy : mNormal;
}

std::string AnimationData::ToString() const
{
    return Format("normal: {0}, happy: {1}, angry: {2}", mNormal.name, mHappy ? mHappy->name : "", mAngry ? mAngry->name : "");
}

bool operator==(const AnimationData& a, const AnimationData& b)
{
    return a.mNormal == b.mNormal && (!a.mHappy || a.mHappy == b.mHappy) && (!a.mAngry || a.mAngry == b.mAngry);
}
