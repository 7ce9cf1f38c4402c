// HatSpriteProvider.h
// What each hat looks like on sheep and lambs, from every side.
#pragma once

#include "Engine/Assets/Asset.h"
#include "Scripts/Animation/HatSpriteAnimationData.h"

#include <unordered_map>

class HatSpriteProvider : public DataAsset
{
public:
    enum class Hat : int;               // in Hats.h; none: Hat()
    enum class HatLayout
    {
        kLayoutFront = 1,
        kLayoutMiddle = 2,
        kLayoutBack = 3,
    };
    struct HatData                      // the layers of one view; any may be missing
    {
        Ref<Sprite> spriteFront;
        Ref<Sprite> spriteMiddle;
        Ref<Sprite> spriteBack;
    };
    struct HatSpriteData
    {
        Hat hat{};
        HatData orientationDown;
        HatData orientationUp;
        HatData orientationCamera;
        HatData orientationDownBaby;
        HatData orientationCameraBaby;
    };
    using HatSprites = HatSpriteAnimationData::Sprites;
    struct Layers
    {
        const HatSprites& front;
        const HatSprites& middle;       // lambs have none
        const HatSprites& back;
    };

    std::vector<HatSpriteData> hatData;

    void Initialize();                  // after changing hatData
    // Of a hat that isn't in the data: nothing, and a line in the log.
    Layers GetHatSprites(Hat hat) const;
    Layers GetBabyHatSprites(Hat hat) const;
    static int GetIndex(Hat hat, HatLayout layout, bool isBaby);

private:
    void FieldsSet() override { Initialize(); }
    const HatSprites& Find(Hat hat, HatLayout layout, bool isBaby) const;
    static const AssetClass<HatSpriteProvider> registered;

    std::unordered_map<int, HatSprites> sHats;
};
