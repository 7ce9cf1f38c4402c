/*
 * Registers the sprite marker with its one field, the kind of sprite, and finds the renderer on
 * the same object at the first request, keeping it for later ones.
 */
#include "Scripts/Sheep/SheepSprite.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/SpriteRenderer.h"

using Type = SheepSprite::SheepSpriteType;

static const EnumNames<Type> typeNames(SheepSprite::SheepSpriteTypeMembers);

const ComponentClass<SheepSprite> SheepSprite::registered = ComponentClass<SheepSprite>("SheepSprite")
    .Field("spriteType", &SheepSprite::spriteType);

SpriteRenderer* SheepSprite::spriteRenderer()
{
    if (!mSpriteRenderer)
        mSpriteRenderer = Get<SpriteRenderer>();
    return mSpriteRenderer;
}
