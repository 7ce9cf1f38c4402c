// AnimatedBabySprite.h
// Marks what shows hats and helmets on the lamb: each view of the head has pictures of its own.
#pragma once

#include "Scripts/Animation/AnimatedSprite.h"
#include "Scripts/Animation/HatSpriteAnimationData.h"

class AnimatedBabySprite : public AnimatedSprite
{
public:
    HatSpriteAnimationData::HatOrientation orientation = HatSpriteAnimationData::HatOrientation::kDown;

private:
    static const ComponentClass<AnimatedBabySprite> registered;
};
