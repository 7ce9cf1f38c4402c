/*
 * Chooses the picture of one hat layer: a new set of sprites or a new orientation is stored first,
 * then looked up and handed to the renderer.
 */
#include "Scripts/Animation/HatSpriteAnimationData.h"

#include "Engine/Core/EnumNames.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"

using HatOrientation = HatSpriteAnimationData::HatOrientation;

static const EnumNames<HatOrientation> names(HatSpriteAnimationData::HatOrientationMembers);

void HatSpriteAnimationData::SetSprites(const Sprites& sprites)
{
    // Kept by address, so the map must outlive its use here.
    mSprites = &sprites;
    SetSpriteByCurrentOrientation();
}

void HatSpriteAnimationData::SetOrientation(HatOrientation orientation)
{
    mOrientation = orientation;
    SetSpriteByCurrentOrientation();
}

void HatSpriteAnimationData::SetSpriteByCurrentOrientation()
{
    if (!renderer())
        return;
    // An orientation without an entry clears the picture instead of leaving the old one.
    const bool known = mSprites && mSprites->contains(mOrientation);
    renderer()->setSprite(known ? mSprites->at(mOrientation).get() : nullptr);
}
