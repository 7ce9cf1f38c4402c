// WoolSpriteProvider.h
// The fleece in every size, as it looks on a sheep that stands, rolls or lies.
#pragma once

#include "Engine/Assets/Asset.h"
#include "Scripts/Sheep/WoolSizeController.h"

class Sprite;

// The getters differ only in the list they pass to Find, so one rule holds for all three: a size
// that the list lacks gives null, and the caller has to expect that.
class WoolSpriteProvider : public DataAsset
{
public:
    struct WoolSprite
    {
        // An entry whose size isn't filled in answers for kSizeNone.
        WoolSizeController::WoolSize woolSize = WoolSizeController::WoolSize::kSizeNone;
        Ref<Sprite> sprite;
    };
    std::vector<WoolSprite> woolSprites;
    std::vector<WoolSprite> woolSpritesRoll;
    std::vector<WoolSprite> woolSpritesSleeping;

    Sprite* GetSpriteForWoolSize(WoolSizeController::WoolSize size) const { return Find(woolSprites, size); }
    Sprite* GetRollSpriteForWoolSize(WoolSizeController::WoolSize size) const { return Find(woolSpritesRoll, size); }
    Sprite* GetSleepingSpriteForWoolSize(WoolSizeController::WoolSize size) const { return Find(woolSpritesSleeping, size); }

private:
    Sprite* Find(const std::vector<WoolSprite>& sprites, WoolSizeController::WoolSize size) const;
    static const AssetClass<WoolSpriteProvider> registered;
};
