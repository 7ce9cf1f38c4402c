#include "Scripts/Animation/AnimatedSprite.h"

#include "Engine/Core/ComponentClass.h"

static const EnumNames<AnimatedSprite::HatType> typeNames = {
    { AnimatedSprite::HatType::kNone, "kNone" },
    { AnimatedSprite::HatType::kHat, "kHat" },
    { AnimatedSprite::HatType::kHelmet, "kHelmet" },
};
static const EnumNames<AnimatedSprite::HatLayout> layoutNames = {
    { AnimatedSprite::HatLayout::kFront, "kFront" },
    { AnimatedSprite::HatLayout::kMiddle, "kMiddle" },
    { AnimatedSprite::HatLayout::kBack, "kBack" },
};
static const EnumNames<AnimatedSprite::HatUsage> usageNames = {
    { AnimatedSprite::HatUsage::kDefault, "kDefault" },
    { AnimatedSprite::HatUsage::kFlying, "kFlying" },
};

const ComponentClass<AnimatedSprite> AnimatedSprite::registered = ComponentClass<AnimatedSprite>("AnimatedSprite")
    .Field("type", &AnimatedSprite::type)
    .Field("layout", &AnimatedSprite::layout)
    .Field("usage", &AnimatedSprite::usage);
