/*
 * Draws a sprite as a quad in the world and finds out whether a ray meets a painted place of it.
 * Draw, IsHit and localBounds each mirror x around the pivot when mFlipX is set, so they have to
 * change together. Without a sprite there is nothing to draw or hit, and the bounds are empty.
 */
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
    // The size stays the same; only a centre beside the pivot moves to its other side.
    if (mFlipX)
        bounds.center.x = -bounds.center.x;
    return bounds;
}

bool SpriteRenderer::IsHit(const Ray& ray) const
{
    if (!mSprite || !isActiveAndEnabled())
        return false;
    // The place, along the picture's own axes, where the ray goes through its plane.
    const Matrix4& toWorld = transform()->localToWorld();
    // Solves from + t * direction = x * right + y * up. A product with a vector that is
    // perpendicular to two of the three directions leaves one unknown. Neither axis needs the
    // length 1, since seen holds their lengths as well.
    const Vector3 right = toWorld.Direction(Vector3::right());
    const Vector3 up = toWorld.Direction(Vector3::up());
    const Vector3 from = ray.origin - toWorld.Point({});
    const Vector3 across = Cross(ray.direction, up);
    const float seen = Dot(right, across);      // 0: only its edge, or it's folded away
    if (seen == 0)
        return false;
    // With the usual axes, from = (2, 3, -5) and direction = (0, 0, 1), across is (-1, 0, 0) and
    // seen is -1, which gives the place (2, 3).
    const Vector2 place = { Dot(from, across) / seen, Dot(ray.direction, Cross(from, right)) / seen };
    // The sprite's pixels aren't mirrored, so the place is mirrored back.
    return mSprite->IsPaintedAt({ mFlipX ? -place.x : place.x, place.y });
}

void SpriteRenderer::Draw(DrawList& list, const Camera&)
{
    const Sprite* sprite = mSprite;
    if (!sprite)
        return;
    const std::vector<Vector2>& vertices = sprite->vertices();
    const std::vector<uint16_t>& triangles = sprite->triangles();
    // Asks for as many vertices and indices as the sprite has; the loop and the copy below fill
    // them completely.
    const DrawList::Piece piece = list.Add(*sharedMaterial(), sprite->texture(), static_cast<int>(vertices.size()), static_cast<int>(triangles.size()));
    const Matrix4& toWorld = transform()->localToWorld();
    const uint32_t color = PackColor(mColor);
    const float side = mFlipX ? -1.f : 1.f;
    // Only the position is mirrored, not the texture coordinates, which turns the picture around.
    for (size_t i = 0; i < vertices.size(); ++i)
        piece.vertices[i] = { toWorld.Point({ vertices[i].x * side, vertices[i].y }), sprite->uv()[i], {}, color };
    std::copy(triangles.begin(), triangles.end(), piece.indices);
}
