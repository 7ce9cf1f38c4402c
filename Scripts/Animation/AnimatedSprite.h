// AnimatedSprite.h
// Marks what shows hats and helmets on the grown sheep.
#pragma once

#include "Engine/Core/Component.h"
#include "Engine/Core/NamedEnum.h"


class AnimatedSprite : public Component
{
public:
    NAMED_ENUM(HatType,
        kNone = 0,
        kHat = 1,
        kHelmet = 2,                    // covers the ears
    );
    NAMED_ENUM(HatLayout,
        kFront = 0,
        kMiddle = 1,
        kBack = 2,
    );
    NAMED_ENUM(HatUsage,
        kDefault = 0,
        kFlying = 1,                    // while the sheep flies through the air
    );

    HatType type = HatType::kNone;
    HatLayout layout = HatLayout::kFront;
    HatUsage usage = HatUsage::kDefault;

private:
    static const ComponentClass<AnimatedSprite> registered;
};
