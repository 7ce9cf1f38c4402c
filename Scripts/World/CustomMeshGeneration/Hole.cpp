/*
 * Creates an object with a flat ring mesh made of two bands: the inner one fades in from clear to
 * the full colour, the outer one is evenly coloured. Create fills the mesh and then shows it with
 * the given material. The mesh isn't touched again afterwards.
 */
#include "Scripts/World/CustomMeshGeneration/Hole.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Mesh.h"

const ComponentClass<Hole> Hole::registered = ComponentClass<Hole>("Hole");

Hole* Hole::Create(int points, float innerRadius, float fadeRadius, float outerRadius, Color color, Material* material)
{
    auto* hole = SceneObject::Create("Hole")->Add<Hole>();
    hole->Fill(points, innerRadius, fadeRadius, outerRadius, color);
    hole->mMesh.ShowOn(*hole->object(), material);
    return hole;
}

// Three rings of points, clockwise from the top.
void Hole::Fill(int points, float innerRadius, float fadeRadius, float outerRadius, Color color)
{
    // The inner ring has the same colour with alpha 0, so only the opacity changes across the
    // fade. v is the share of the way outwards: radii 1, 2 and 5 give 0, 0.25 and 1.
    const struct
    {
        float radius;
        float v;
        Color color;
    } rings[] = {
        { innerRadius, 0, color.WithAlpha(0) },
        { fadeRadius, (fadeRadius - innerRadius) / (outerRadius - innerRadius), color },
        { outerRadius, 1, color },
    };
    // Two bands of two triangles per point make 12 indices: 8 points need 24 vertices and 96
    // indices.
    mMesh.UpdateVertexAmount(3 * points);
    mMesh.UpdateTriangleAmount(12 * points);

    size_t vertex = 0;
    for (const auto& ring : rings)
        for (int i = 0; i < points; ++i, ++vertex)
        {
            const float angle = static_cast<float>(i) * 2 * Maths::kPi / static_cast<float>(points);
            mMesh.vertices()[vertex] = { std::sin(angle) * ring.radius, std::cos(angle) * ring.radius };
            mMesh.uv()[vertex] = { static_cast<float>(i) / static_cast<float>(points - 1), ring.v };
            mMesh.colors()[vertex] = ring.color;
        }

    std::vector<int> triangles;
    for (int inner = 0; inner < points; ++inner)
    {
        // Wraps round to close the ring: with 8 points, inner 7 is joined to 0, fade 15 to 8 and
        // outer 23 to 16.
        const int nextInner = (inner + 1) % points;
        const int fade = points + inner;
        const int nextFade = points + nextInner;
        const int outer = points + fade;
        const int nextOuter = points + nextFade;
        triangles.insert(triangles.end(), { inner, fade, nextFade, nextFade, nextInner, inner });
        triangles.insert(triangles.end(), { fade, outer, nextOuter, nextOuter, nextFade, fade });
    }
    mMesh.setTriangles(triangles);
    mMesh.Changed();
    // Normals are worked out from the mesh itself, so it must have its new data first.
    mMesh.mesh()->RecalculateNormals();
}
