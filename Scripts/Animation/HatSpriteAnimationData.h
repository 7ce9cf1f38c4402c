// HatSpriteAnimationData.h
// One layer of a hat. Its picture follows the way the head is turned.
#pragma once

#include "Engine/Core/NamedEnum.h"
#include "Scripts/Animation/SpriteAnimationData.h"

#include <map>

class Sprite;

class HatSpriteAnimationData : public SpriteAnimationData
{
public:
    NAMED_ENUM(HatOrientation,
        kDown = 0,
        kUp = 1,
        kFront = 2,                     // towards the camera
    );
    using Sprites = std::map<HatOrientation, Ref<Sprite>>;

    void SetSprites(const Sprites& sprites);        // of the hat provider, which keeps them
    void SetOrientation(HatOrientation orientation);
    void SetSpriteByCurrentOrientation();

private:
    HatOrientation mOrientation = HatOrientation::kDown;
    const Sprites* mSprites = nullptr;
};
