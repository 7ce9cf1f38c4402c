// AnimatedSprite.h
// Marks what shows hats and helmets on the grown sheep.
#pragma once

#include "Engine/Core/Component.h"


class AnimatedSprite : public Component
{
public:
    enum class HatType
    {
        kNone = 0,
        kHat = 1,
        kHelmet = 2,                    // covers the ears
    };
    enum class HatLayout
    {
        kFront = 0,
        kMiddle = 1,
        kBack = 2,
    };
    enum class HatUsage
    {
        kDefault = 0,
        kFlying = 1,                    // while the sheep flies through the air
    };

    HatType type = HatType::kNone;
    HatLayout layout = HatLayout::kFront;
    HatUsage usage = HatUsage::kDefault;

private:
    static const ComponentClass<AnimatedSprite> registered;
};
