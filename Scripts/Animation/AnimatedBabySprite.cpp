/*
 * Registers the lamb's hat marker on top of AnimatedSprite's registration and adds the orientation
 * field.
 */
#include "Scripts/Animation/AnimatedBabySprite.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<AnimatedBabySprite> AnimatedBabySprite::registered = ComponentClass<AnimatedBabySprite>("AnimatedBabySprite")
    .Base<AnimatedSprite>()
    .Field("orientation", &AnimatedBabySprite::orientation);
