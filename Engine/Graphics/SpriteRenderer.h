// SpriteRenderer.h
#pragma once

#include "Engine/Graphics/Renderer.h"
#include "Engine/Maths/Color.h"

class Sprite;

class SpriteRenderer final : public Renderer
{
public:
    Sprite* sprite() const;
    void setSprite(Sprite* sprite);
    Color color() const { return mColor; }
    void setColor(Color color) { mColor = color; }
    bool flipX() const { return mFlipX; }
    bool IsHit(const Ray& ray) const;           // where something is painted

    Bounds localBounds() const override;

private:
    void Draw(DrawList& list, const Camera& camera) override;
    static const ComponentClass<SpriteRenderer> registered;

    Ref<Sprite> mSprite;
    Color mColor;                               // its alpha is light to World/Lit, not how opaque it is
    bool mFlipX = false;
};
