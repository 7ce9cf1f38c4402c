// WorldGenerator.h
// The ground. Whatever stands on it asks here how high it is and which way it slopes; meshes that lie on it take its
// corners from here; plants and puddles are put onto the pasture here.
//
// The ground is a grid of corners, made anew from its seed whenever the scene is loaded.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Geometry.h"
#include "Scripts/ObjectPool/ObjectPool.h"

#include <string>
#include <unordered_map>
#include <vector>

class Material;
class Mesh;
class MeshRenderer;
class WorldConstraints;

class WorldGenerator : public Behaviour
{
public:
    static constexpr const char* GROUND_ROOT_NAME = "Floor";

    // A block of the grid, both ends included. X counts along x, Y along z.
    struct VertexData
    {
        int quadXStart = 0;
        int quadXEnd = 0;
        int quadYStart = 0;
        int quadYEnd = 0;

        int vertsPerRow() const { return quadXEnd - quadXStart + 1; }
        int vertsPerColumn() const { return quadYEnd - quadYStart + 1; }
        int numVertices() const { return vertsPerRow() * vertsPerColumn(); }
        bool operator==(const VertexData&) const = default;
    };

    float maxHeight = 1;                                    // how high the hills are

    // ---- the ground under a point; 0 behind and to the right of where it ends
    float GetGroundHeight(float x, float z);
    float GetGroundHeight(Vector3 position) { return GetGroundHeight(position.x, position.z); }
    float GetGroundHeight(Vector2 point) { return GetGroundHeight(point.x, point.y); }     // (x, z)
    Vector3 GetNormal(Vector2 point) const;                 // (x, z); upwards, of length 1
    Vector3 GetNormal(Vector3 position) const { return GetNormal(Vector2(position.x, position.z)); }
    bool IsInBounds(Vector3 position) const;                // in the pasture or on its border

    // ---- for meshes that lie on the ground. The rectangle is seen from above: its y is the depth
    VertexData GetVertexDataInRect(Rect rect) const;
    // Column by column, from the front to the back; x and z from the anchor, a part of the rectangle (0..1). What
    // the list has left over becomes zero.
    void GetVerticesInRect(Rect rect, Vector2 anchor, const VertexData& data, std::vector<Vector3>& vertices) const;

    // ---- planting. None where the pasture ends or while the player isn't ready for it, unless it is forced
    SceneObject* SpawnGrass(Vector3 position, bool forcePlacement);
    SceneObject* SpawnMushroom(Vector3 position, bool forcePlacement);
    SceneObject* SpawnHerb(Vector3 position, bool forcePlacement);
    SceneObject* SpawnClover(Vector3 position, bool forcePlacement);
    SceneObject* SpawnFlower(Vector3 position, bool forcePlacement);
    SceneObject* SpawnConsumableWithFactors(Vector3 position, const std::string& consumableType, float consumeValue, float foodFactor, float waterFactor,
        float loveFactor, float poisonFactor);
    SceneObject* SpawnPuddle(Vector3 position);

    void SetGroundMaterial(Material* material);
    SceneObject* GetRootFromObject(const std::string& name);       // made at the origin when there is none

protected:
    void Created() override;
    void Destroyed() override;

private:
    static const ComponentClass<WorldGenerator> registered;

    void Init();
    int columns() const { return chunksX * quadsX + 1; }
    int rows() const { return chunksZ * quadsZ + 1; }
    const Vector3& Vertex(int column, int row) const { return mVerts[static_cast<size_t>(column * rows() + row)]; }
    void GetVertexData();
    void CombineGroundMesh();
    void SpawnDekoGrass();

    // The corners of the quad under a point, and on which side of its diagonal the point lies.
    struct Quad
    {
        Vector3 v00, v10, v11, v01;
        bool right;
    };
    Quad GetQuad(int column, int row, float x, float z) const;
    float HeightBetweenLastRows(int column, float z) const;
    SceneObject* SpawnConsumable(ObjectPool::ObjectType type, Vector3 position, bool allowed, float amount = 1);        // of its maximum

    // WorldGeneratorFloor.cpp: the shape of the ground.
    void GenerateFloorMesh();
    Vector3 FloorVertex(int column, int row) const;
    Mesh* CreateChunkMesh(int chunkX, int chunkZ, Vector3 center) const;

    Vector2 floorNoise;                                     // how many hills there are along x and z
    int floorSeed = 0;
    int chunksX = 16;
    int chunksZ = 16;
    int quadsX = 4;                                         // per chunk
    int quadsZ = 4;
    Ref<Material> floorMaterial;

    std::vector<Vector3> mVerts;                            // column by column, from the front to the back
    Vector3 mGroundOrigin;
    Vector2 mQuadSize = { 1, 1 };
    Ref<WorldConstraints> mConstraints;
    std::vector<Ref<Mesh>> mMeshes;                         // made for the ground
    std::vector<Ref<MeshRenderer>> mStrips;                 // that show it
    std::unordered_map<std::string, Ref<SceneObject>> mRoot;
};

template <> struct std::hash<WorldGenerator::VertexData>
{
    size_t operator()(const WorldGenerator::VertexData& data) const;
};
