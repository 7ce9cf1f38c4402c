/*
 * Registers the asset with its three lists and looks up the picture for a size in the list that a
 * getter hands over. The first entry of a size wins, so a second one for the same size is never
 * returned. A size without an entry is logged and gives null.
 */
#include "Scripts/Sheep/WoolSpriteProvider.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Sprite.h"
#include "Scripts/General/Extensions.h"

using WoolSprite = WoolSpriteProvider::WoolSprite;

static const RecordClass<WoolSprite> record = RecordClass<WoolSprite>("WoolSpriteProvider.WoolSprite")
    .Field("woolSize", &WoolSprite::woolSize)
    .Field("sprite", &WoolSprite::sprite);

const AssetClass<WoolSpriteProvider> WoolSpriteProvider::registered = AssetClass<WoolSpriteProvider>("WoolSpriteProvider")
    .Field("woolSprites", &WoolSpriteProvider::woolSprites)
    .Field("woolSpritesRoll", &WoolSpriteProvider::woolSpritesRoll)
    .Field("woolSpritesSleeping", &WoolSpriteProvider::woolSpritesSleeping);

Sprite* WoolSpriteProvider::Find(const std::vector<WoolSprite>& sprites, WoolSizeController::WoolSize size) const
{
    for (const WoolSprite& entry : sprites)
        if (entry.woolSize == size)
            return entry.sprite;
    Extensions::Log(*this, true, "There is no picture of wool {0}", NameOf(size));
    return nullptr;
}
