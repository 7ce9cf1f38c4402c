// The shape of the ground.

#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Graphics/MeshFilter.h"
#include "Engine/Maths/Noise.h"
#include "Engine/Physics/MeshCollider.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/World/WorldConstraints.h"
#include "Scripts/World/WorldGenerator.h"

// Chunks are made row by row, x running fastest: i % chunksX is the chunk's column and i / chunksX
// its row. With 16 chunks of 4 quads along x and z, i = 18 is column 2, row 1, and its first
// corner is grid corner (8, 4).
void WorldGenerator::GenerateFloorMesh()
{
    // FloorVertex reads the constraints without asking whether there are any, so this has to come
    // before the first corner is worked out.
    if (!mConstraints)
        return Extensions::Log(*this, true, "Creating a new ground needs the WorldsConstraints.\nGround can not be created.");
    SceneObject* floor = GetRootFromObject(GROUND_ROOT_NAME);
    const Vector3 halfChunk(mQuadSize.x * static_cast<float>(quadsX) / 2, 0, mQuadSize.y * static_cast<float>(quadsZ) / 2);
    for (int i = 0; i < chunksX * chunksZ; ++i)
    {
        const Vector3 corner = FloorVertex(i % chunksX * quadsX, i / chunksX * quadsZ);
        // The corner's height is dropped: the chunk object stands at height 0 and the hills are in
        // its mesh.
        const Vector3 center = Vector3(corner.x, 0, corner.z) + halfChunk;
        Mesh* mesh = CreateChunkMesh(i % chunksX, i / chunksX, center);
        mMeshes.push_back(mesh);

        SceneObject* chunk = SceneObject::Create("Chunk_" + std::to_string(i), floor);
        chunk->setTag("Terrain");
        chunk->setLayer(LayerID::Terrain);
        chunk->transform()->setLocalPosition(center);
        chunk->Add<MeshFilter>()->setSharedMesh(mesh);
        chunk->Add<MeshCollider>()->setMesh(mesh);
    }
}

// Soft hills in front. The back half falls away, so that the pasture ends in a horizon.
Vector3 WorldGenerator::FloorVertex(int column, int row) const
{
    static constexpr Vector3 kBehindHorizon = { 0, -3.1666667f, 15 };
    // The hills are measured on this part of the ground: a wider one has the same where things stand.
    static constexpr float kHillsFrom = -70;
    // x = -70 gives 0 and x = 50 gives 1, whatever groundMin and groundMax are. Depth is taken as
    // a part of the whole ground instead, so a deeper ground stretches the hills along z.
    static constexpr float kHillsWidth = 120;
    const float alongX = static_cast<float>(column) / static_cast<float>(columns() - 1);
    const float alongZ = static_cast<float>(row) / static_cast<float>(rows() - 1);
    const float seed = static_cast<float>(floorSeed);
    const Vector2 min = mConstraints->groundMin;
    const Vector2 max = mConstraints->groundMax;

    Vector3 vertex(LerpUnclamped(min.x, max.x, alongX), 0, LerpUnclamped(min.y, max.y, alongZ));
    const float alongHills = (vertex.x - kHillsFrom) / kHillsWidth;
    float height = maxHeight * PerlinNoise(floorNoise.x * (alongHills + seed), floorNoise.y * (alongZ + seed));
    if (alongZ > 0.5f)
    {
        // Runs from 0 in the middle to 1 at the last row. At alongZ = 0.75 it is 0.5: the hill is
        // halved and a further 0.875 taken off.
        const float fall = 2 * (alongZ - 0.5f);
        height = Clamp(height * (1 - fall), min.y, max.y) - 1.75f * fall;
    }
    vertex.y = height;
    // This comes before the levelling below, so at the sides the last row is back at height 0 but
    // still lies 15 further away.
    if (row == rows() - 1)
        vertex += kBehindHorizon;
    // Level at both sides.
    if (column < quadsX / 2 || column >= columns() - 1 - quadsX + quadsX / 2)
        vertex.y = 0;
    return vertex;
}

// Neighbouring chunks have their own copies of the corners they share. Position and normal come
// from the grid, not from the chunk, so both copies agree and no seam shows.
Mesh* WorldGenerator::CreateChunkMesh(int chunkX, int chunkZ, Vector3 center) const
{
    auto* mesh = new Mesh("FloorMesh");
    for (int k = 0; k <= quadsZ; ++k)
        for (int l = 0; l <= quadsX; ++l)
        {
            const int column = chunkX * quadsX + l;
            const int row = chunkZ * quadsZ + k;
            const Vector3 vertex = FloorVertex(column, row);
            // Relative to the same center that GenerateFloorMesh gives the chunk object as its
            // position; the two must stay equal.
            mesh->vertices.push_back(vertex - center);
            mesh->uv.emplace_back(1 - static_cast<float>(l) / static_cast<float>(quadsX), 1 - static_cast<float>(k) / static_cast<float>(quadsZ));
            mesh->uv2.emplace_back(static_cast<float>(column) / static_cast<float>(columns() - 1), static_cast<float>(row) / static_cast<float>(rows() - 1));
            mesh->colors.emplace_back(1.f, 1.f, 1.f, 0.4f * PerlinNoise(0.3f * vertex.x, 0.3f * vertex.z));

            // The slope is taken between the neighbours on both sides; at the edge of the ground
            // the corner itself stands in for the missing one.
            const Vector3 alongX = FloorVertex(std::min(column + 1, columns() - 1), row) - FloorVertex(std::max(column - 1, 0), row);
            const Vector3 alongZ = FloorVertex(column, std::min(row + 1, rows() - 1)) - FloorVertex(column, std::max(row - 1, 0));
            // z cross x points upwards; the other order would turn the normals into the ground.
            mesh->normals.push_back(Normalize(Cross(alongZ, alongX)));
        }
    for (int k = 0; k < quadsZ; ++k)
        for (int l = 0; l < quadsX; ++l)
        {
            // A row has quadsX + 1 corners. With 4 quads, k = 1 and l = 2 give corner 7 and above
            // 12, so the triangles are 7, 12, 13 and 7, 13, 8.
            const int corner = k * (quadsX + 1) + l;
            const int above = corner + quadsX + 1;
            mesh->triangles.insert(mesh->triangles.end(), { corner, above, above + 1, corner, above + 1, corner + 1 });
        }
    mesh->RecalculateBounds();
    return mesh;
}
