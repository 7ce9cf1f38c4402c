/*
 * Ties one picture of a rig to its object and renderer; without a renderer the setters do nothing.
 */
#include "Scripts/Animation/SpriteAnimationData.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"

void SpriteAnimationData::Init(SceneObject& object, Material* sharedMaterial)
{
    mObject = &object;
    // An object that lacks a renderer gets one here. It starts without a sprite, so nothing shows
    // until one is set.
    mRenderer = object.GetOrAdd<SpriteRenderer>();
    mRenderer->setSprite(nullptr);
    mRenderer->setSharedMaterial(sharedMaterial);
}

void SpriteAnimationData::SetActive(bool active)
{
    if (mRenderer)
        mRenderer->setEnabled(active);
}

void SpriteAnimationData::SetMaterial(Material* material)
{
    if (mRenderer)
        mRenderer->setMaterial(material);
}

Transform* SpriteAnimationData::parent() const
{
    SceneObject* parent = mObject ? mObject->parent() : nullptr;
    return parent ? parent->transform() : nullptr;
}
