/*
 * Draws the picture as a fan of eight triangles around the centre and leaves out what the hand has
 * passed. Init sizes the mesh once; UpdateMesh then rewrites the vertices in place and sets a
 * shorter or longer list of triangles. Without vertices, as before Init, UpdateMesh only notes the
 * opacity.
 */
#include "Scripts/Shop/CooldownMeshGenerator.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Maths/Maths.h"

#include <cmath>
#include <numbers>

const ComponentClass<CooldownMeshGenerator> CooldownMeshGenerator::registered =
    ComponentClass<CooldownMeshGenerator>("CooldownMeshGenerator").Field("sprite", &CooldownMeshGenerator::sprite).Field("radius", &CooldownMeshGenerator::radius);

// Along the side of the square, one step for each eighth of a turn.
static constexpr int kOctants = 8;
// The first point is repeated at the end, so the last octant also finds its end at index i + 1.
static constexpr Vector2 kBorder[kOctants + 1] = { { 0, 1 }, { 1, 1 }, { 1, 0 }, { 1, -1 }, { 0, -1 }, { -1, -1 }, { -1, 0 }, { -1, 1 }, { 0, 1 } };

void CooldownMeshGenerator::Init(Material* material)
{
    if (!sprite)
        return;
    mMesh.UpdateVertexAmount(kOctants + 2);
    mMesh.UpdateTriangleAmount(3 * kOctants);
    mMesh.ShowOn(*object(), material)->setTexture(sprite->texture());
    UpdateMesh(0, 1);
}

void CooldownMeshGenerator::setTurnDirection(TurnDirection direction)
{
    _turnDirection = direction;
    // UpdateMesh takes an opacity of 1 as no change, so full opacity has to be restored here.
    mOpacity = 1;
    UpdateMesh(0, 1);
}

void CooldownMeshGenerator::EnableRenderer(bool enable)
{
    if (auto* renderer = Get<MeshRenderer>())
        renderer->setEnabled(enable);
}

void CooldownMeshGenerator::UpdateMesh(float value, float opacity)
{
    if (opacity != 1)
        mOpacity = opacity;
    if (mMesh.vertices().empty())
        return;
    const float turned = std::max(value, 0.f) * kOctants;
    // A value of 0.3 gives 2.4 octants, hence index 2; 0.25 gives exactly 2, hence the end of
    // index 1. The inner maximum keeps 0 at index 0.
    const int first = std::max(static_cast<int>(std::ceil(turned)), 1) - 1;             // the octant in which the hand stands
    mMesh.setTriangles({});
    // Only a value above 1 gets here; at exactly 1 the last triangle is left with no area.
    if (first >= kOctants)
        return mMesh.Changed();

    // The hand turns evenly, so its tip runs along the straight side by the tangent.
    const float angle = (turned - static_cast<float>(first)) * std::numbers::pi_v<float> / 4;
    const bool fromAxisToCorner = first % 2 == 0;
    // At 2.4 octants the angle is 18 degrees and the tip 0.325 of the way from the axis to the
    // corner. From a corner to an axis the tangent is measured back from the axis: 1.5 octants
    // give 1 - 0.414 = 0.586.
    const float tip = fromAxisToCorner ? std::tan(angle) : 1 - std::tan(std::numbers::pi_v<float> / 4 - angle);

    const Rect rect = sprite->rect();
    const Vector2 texture = sprite->textureSize();
    const float mirrored = _turnDirection == TurnDirection::DirectionClockwise ? -1.f : 1.f;
    const auto setVertex = [&](int index, Vector2 place) {
        // Flipped before the texture coordinates are derived, so the hand turns the other way but
        // the picture isn't mirrored.
        place.x *= mirrored;
        const auto i = static_cast<size_t>(index);
        mMesh.vertices()[i] = place * radius;
        mMesh.uv()[i] = { (rect.x + rect.width * (1 + place.x) / 2) / texture.x, (rect.y + rect.height * (1 + place.y) / 2) / texture.y };
        mMesh.colors()[i] = Color::white().WithAlpha(mOpacity);
    };
    setVertex(0, {});
    for (int i = 0; i <= kOctants; ++i)
        setVertex(i + 1, i == first ? kBorder[i] + (kBorder[i + 1] - kBorder[i]) * std::clamp(tip, 0.f, 1.f) : kBorder[i]);
    std::vector<int> triangles;
    for (int i = first; i < kOctants; ++i)
        triangles.insert(triangles.end(), { 0, i + 1, i + 2 });
    mMesh.setTriangles(triangles);
    mMesh.Changed();
}
