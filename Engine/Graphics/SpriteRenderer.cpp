#include "Engine/Graphics/SpriteRenderer.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Transform.h"
#include "Engine/Graphics/DrawList.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"

#include <algorithm>

const ComponentClass<SpriteRenderer> SpriteRenderer::registered = ComponentClass<SpriteRenderer>("SpriteRenderer")
    .Base<Renderer>()
    .Field("sprite", &SpriteRenderer::mSprite)
    .Field("color", &SpriteRenderer::mColor)
    .Field("flipX", &SpriteRenderer::mFlipX);

Sprite* SpriteRenderer::sprite() const { return mSprite; }
void SpriteRenderer::setSprite(Sprite* sprite) { mSprite = sprite; }

Bounds SpriteRenderer::localBounds() const
{
    if (!mSprite)
        return {};
    Bounds bounds = mSprite->bounds();
    if (mFlipX)
        bounds.center.x = -bounds.center.x;
    return bounds;
}

bool SpriteRenderer::IsHit(const Ray& ray) const
{
    constexpr float kLeast = 0.4f;              // shadows and what is fading can't be
    const Matrix4 toLocal = transform()->worldToLocal();
    const Vector3 from = toLocal.Point(ray.origin);
    const Vector3 way = toLocal.Direction(ray.direction);
    if (!mSprite || !isActiveAndEnabled() || mColor.a < kLeast || way.z == 0)
        return false;
    const Vector3 place = from - way * (from.z / way.z);
    return mSprite->IsPaintedAt({ mFlipX ? -place.x : place.x, place.y });
}

void SpriteRenderer::Draw(DrawList& list, const Camera&)
{
    const Sprite* sprite = mSprite;
    if (!sprite)
        return;
    const std::vector<Vector2>& vertices = sprite->vertices();
    const std::vector<uint16_t>& triangles = sprite->triangles();
    const DrawList::Piece piece = list.Add(*sharedMaterial(), sprite->texture(), static_cast<int>(vertices.size()), static_cast<int>(triangles.size()));
    const Matrix4& toWorld = transform()->localToWorld();
    const uint32_t color = PackColor(mColor);
    const float side = mFlipX ? -1.f : 1.f;
    for (size_t i = 0; i < vertices.size(); ++i)
        piece.vertices[i] = { toWorld.Point({ vertices[i].x * side, vertices[i].y }), sprite->uv()[i], {}, color };
    std::copy(triangles.begin(), triangles.end(), piece.indices);
}
