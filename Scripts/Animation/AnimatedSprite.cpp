/*
 * Registers the hat marker and its three enum fields under the names used for them as text.
 */
#include "Scripts/Animation/AnimatedSprite.h"

#include "Engine/Core/ComponentClass.h"

// Objects of one file are constructed in order of definition, so the name tables come before the
// registration.
static const EnumNames<AnimatedSprite::HatType> typeNames(AnimatedSprite::HatTypeMembers);
static const EnumNames<AnimatedSprite::HatLayout> layoutNames(AnimatedSprite::HatLayoutMembers);
static const EnumNames<AnimatedSprite::HatUsage> usageNames(AnimatedSprite::HatUsageMembers);

const ComponentClass<AnimatedSprite> AnimatedSprite::registered = ComponentClass<AnimatedSprite>("AnimatedSprite")
    .Field("type", &AnimatedSprite::type)
    .Field("layout", &AnimatedSprite::layout)
    .Field("usage", &AnimatedSprite::usage);
