// AnimationData.h
// Something that a sheep can be seen doing. Happy and angry sheep may do it in their own way.
#pragma once

#include "Scripts/Animation/AnimHelper.h"

#include <optional>

class AnimationData
{
public:
    enum Flags
    {
        kSeparateHead = 1,              // moves the body alone: the head plays clips of its own
        kBaby = 2,                      // drawn for the lamb
        kNotPoisoned = 4,               // isn't begun by a poisoned sheep, and hides the poison's bubbles
    };

    AnimationData() = default;
    AnimationData(AnimHelper normal, std::optional<AnimHelper> happy, std::optional<AnimHelper> angry, int flags);

    // The mood tells the variant: angry below -50, happy above 50, where there is one.
    const std::string& GetName(float mood) const { return Variant(mood).name; }
    int GetHash(float mood) const { return Variant(mood).hash; }
    float GetDuration(float mood) const { return Variant(mood).duration; }      // seconds

    bool separateHeadAnimation() const { return mFlags & kSeparateHead; }
    bool babyAnimation() const { return mFlags & kBaby; }
    bool showPoisonEffect() const { return !(mFlags & kNotPoisoned); }

    const AnimHelper& normal() const { return mNormal; }
    std::string ToString() const;

    // Entries that play the same are the same.
    friend bool operator==(const AnimationData& a, const AnimationData& b);

private:
    const AnimHelper& Variant(float mood) const;

    AnimHelper mNormal;
    std::optional<AnimHelper> mHappy;
    std::optional<AnimHelper> mAngry;
    int mFlags = 0;
};
