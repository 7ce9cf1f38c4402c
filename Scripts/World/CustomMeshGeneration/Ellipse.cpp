/*
 * Builds a flat ellipse in the x-z plane as a fan around a middle vertex, optionally with a border
 * that fades out. The static CreateEllipse fills any CachedMesh; CreateMesh uses it for the
 * object's own mesh and adds the sprite's texture. UpdateMesh can afterwards raise or lower the
 * middle without a rebuild.
 */
#include "Scripts/World/CustomMeshGeneration/Ellipse.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Engine/Graphics/Sprite.h"

const ComponentClass<Ellipse> Ellipse::registered = ComponentClass<Ellipse>("Ellipse")
    .Field("detail", &Ellipse::detail)
    .Field("radiusX", &Ellipse::radiusX)
    .Field("radiusY", &Ellipse::radiusY)
    .Field("sprite", &Ellipse::sprite)
    .Field("offsetX", &Ellipse::offsetX)
    .Field("offsetY", &Ellipse::offsetY)
    .Field("borderWidth", &Ellipse::borderWidth)
    .Field("meshColor", &Ellipse::meshColor);

// The part of the texture that the ellipse shows, borders cut off.
static Rect PictureOf(const Sprite* sprite, Vector2 offsetX, Vector2 offsetY)
{
    // Without a sprite the whole texture range from 0 to 1 is used.
    if (!sprite)
        return { 0, 0, 1, 1 };
    const Rect rect = sprite->rect();
    const Vector2 texture = sprite->textureSize();
    // Offsets are fractions of the whole texture, x for the low side and y for the high one. A
    // sprite from 64 to 192 in a texture of 256, with offsets of 0.05, spans 0.25 + 0.05 = 0.3 to
    // 0.75 - 0.05 = 0.7.
    const Vector2 low(rect.x / texture.x + offsetX.x, rect.y / texture.y + offsetY.x);
    const Vector2 high(rect.xMax() / texture.x - offsetX.y, rect.yMax() / texture.y - offsetY.y);
    return { low.x, low.y, high.x - low.x, high.y - low.y };
}

void Ellipse::CreateMesh()
{
    CreateEllipse(detail, radiusX, radiusY, sprite, offsetX, offsetY, borderWidth, meshColor, mMesh);
    MeshRenderer* renderer = mMesh.ShowOn(*object());
    if (sprite)
        renderer->setTexture(sprite->texture());
}

void Ellipse::UpdateMesh(float center)
{
    // Before CreateMesh there is no middle to move. Small steps aren't lost, as they are measured
    // from the last height applied: two steps of 0.0006 add up to 0.0012 and are shown.
    if (mMesh.vertices().empty() || std::abs(center - mLastCenter) <= 0.001f)
        return;
    mLastCenter = center;
    // The middle is vertex 0, where CreateEllipse puts it.
    mMesh.vertices().front().y = center;
    mMesh.Changed();
}

void Ellipse::CreateEllipse(int detail, float radiusX, float radiusY, float borderWidth, Color meshColor, CachedMesh& mesh)
{
    CreateEllipse(detail, radiusX, radiusY, nullptr, {}, {}, borderWidth, meshColor, mesh);
}

void Ellipse::CreateEllipse(int detail, float radiusX, float radiusY, const Sprite* sprite, Vector2 offsetX, Vector2 offsetY, float borderWidth,
    Color meshColor, CachedMesh& mesh)
{
    // A negative width counts as no border.
    const float border = std::max(borderWidth, 0.f);
    const int rings = border > 0 ? 2 : 1;
    const auto count = static_cast<size_t>(detail);
    // A detail of 8 with a border takes 1 + 2 * 8 = 17 vertices and 9 * 8 = 72 indices; without
    // one, 9 and 24. The setters below refuse longer lists, so this has to come first.
    mesh.UpdateVertexAmount(1 + rings * detail);
    mesh.UpdateTriangleAmount((rings == 2 ? 9 : 3) * detail);

    // The middle, the ellipse's edge, and the border's, which is clear.
    std::vector<Vector3> vertices = { Vector3::zero() };
    for (int ring = 0; ring < rings; ++ring)
        for (int i = 0; i < detail; ++i)
        {
            const float angle = static_cast<float>(i) * 2 * Maths::kPi / static_cast<float>(detail);
            const float wider = ring == 0 ? 0 : border;
            vertices.push_back({ std::cos(angle) * (radiusX + wider), 0, std::sin(angle) * (radiusY + wider) });
        }
    // The middle and the edge are in full colour and the border's ring has the same colour at
    // alpha 0, so blending between them fades it out.
    std::vector<Color> colors(1 + count, meshColor);
    colors.resize(vertices.size(), meshColor.WithAlpha(0));

    const Rect picture = PictureOf(sprite, offsetX, offsetY);
    // The picture stretches over the border too. With a radius of 1 and a border of 0.5, the edge
    // at x = 1 lies at 2.5 / 3, about 0.83 of the picture's width, and the border ends at 1.
    const float width = radiusX + border;
    const float depth = radiusY + border;
    std::vector<Vector2> uv;
    for (const Vector3 vertex : vertices)
    {
        const Vector2 part((vertex.x + width) / (2 * width), (vertex.z + depth) / (2 * depth));
        uv.push_back({ picture.x + picture.width * part.x, picture.y + picture.height * part.y });
    }

    std::vector<int> triangles;
    // Vertex 0 is the middle, so the edge runs from 1 to detail, and the remainder leads from the
    // last one back to 1.
    for (int i = 1; i <= detail; ++i)
        triangles.insert(triangles.end(), { 0, i % detail + 1, i });
    // Two triangles fill each gap between the rings; the border's vertex beside edge vertex i is
    // detail + i.
    for (int i = 1; rings == 2 && i <= detail; ++i)
    {
        const int next = i % detail + 1;
        triangles.insert(triangles.end(), { i, next, detail + i, next, detail + next, detail + i });
    }

    mesh.setVertices(vertices);
    mesh.setUv(uv);
    mesh.setColors(colors);
    mesh.setTriangles(triangles);
    mesh.Changed();
    // Normals follow from the vertices and triangles, so they come after both are set.
    mesh.mesh()->RecalculateNormals();
}
