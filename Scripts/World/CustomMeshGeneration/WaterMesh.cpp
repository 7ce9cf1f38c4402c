/*
 * Builds a flat strip of water whose front edge winds along a shore. Start computes columns of
 * vertices from left to right, joins neighbouring columns with triangles and then shows the mesh
 * on its own object. The fields are read only there, so a later change to them doesn't alter the
 * mesh.
 */
#include "Scripts/World/CustomMeshGeneration/WaterMesh.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Engine/Maths/Maths.h"

#include <algorithm>
#include <cmath>

const ComponentClass<WaterMesh> WaterMesh::registered = ComponentClass<WaterMesh>("WaterMesh")
    .Field("width", &WaterMesh::width)
    .Field("depth", &WaterMesh::depth)
    .Field("verticesX", &WaterMesh::verticesX)
    .Field("tilingX", &WaterMesh::tilingX)
    .Field("sine1", &WaterMesh::sine1)
    .Field("sine2", &WaterMesh::sine2)
    .Field("sineDepth", &WaterMesh::sineDepth);

void WaterMesh::Start()
{
    static constexpr int kPerColumn = 4;        // wet ground, water's edge, middle, back
    static constexpr float kApart = 0.001f;     // the two bands at the shore
    // Rows within a column. The first two pairs cover the same ground from shore to middle, but
    // with different band values.
    static constexpr int kQuads[][2] = { { 0, 2 }, { 1, 2 }, { 2, 3 } };

    // At least two, as the position along the width is divided by columns - 1.
    const int columns = std::max(verticesX, 2);
    mMesh.UpdateVertexAmount(kPerColumn * columns);
    // Three quads of two triangles each between neighbouring columns: 5 columns make 20 vertices
    // and 72 indices.
    mMesh.UpdateTriangleAmount(18 * (columns - 1));
    size_t index = 0;
    for (int column = 0; column < columns; ++column)
    {
        const float part = static_cast<float>(column) / static_cast<float>(columns - 1);
        const float x = (part - 0.5f) * width;
        // The product of the sines is brought to 0 to 1. With depth 4 and sineDepth 1 the shore
        // runs between -2 and -1, and lies at -1.5 where x is 0.
        const float shore = sineDepth * (0.5f * std::sin(sine1 * x) * std::sin(sine2 * x) + 0.5f) - depth / 2;
        const struct { Vector3 place; float v; Vector2 band; } corners[] = {
            { { x, -kApart, shore }, 0.01f, { -1, -1 } },
            { { x, kApart, shore }, 0.01f, { 1, 1 } },
            { { x, 0, 0 }, 0.5f, { 0, 0.5f } },
            { { x, 0, depth / 2 }, 0.99f, { 0, 0 } },
        };
        for (const auto& corner : corners)
        {
            mMesh.vertices()[index] = corner.place;
            mMesh.uv()[index] = { part * static_cast<float>(tilingX), corner.v };
            mMesh.uv2()[index] = corner.band;
            mMesh.colors()[index++] = Color::white();
        }
    }

    auto triangle = mMesh.triangles().begin();
    for (int column = 0; column + 1 < columns; ++column)
        for (const auto& [front, back] : kQuads)
        {
            const int here = kPerColumn * column;
            const int next = here + kPerColumn;
            // Two triangles with the same winding that share a diagonal: for the back quad of the
            // first column 2, 3, 7 and 2, 7, 6.
            for (const int corner : { here + front, here + back, next + back, here + front, next + back, next + front })
                *triangle++ = corner;
        }
    mMesh.Changed();
    mMesh.ShowOn(*object());
}
