// Mesh.h
// Triangles made by the game: ground, water, shadows, bars, boxes.
#pragma once

#include "Engine/Assets/Asset.h"
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Geometry.h"
#include "Engine/Maths/Matrix4.h"

class Mesh final : public Asset
{
public:
    Mesh() = default;
    explicit Mesh(const std::string& name) { setName(name); }
    ~Mesh() override { ++sChanges; }
    static Mesh* Quad();                        // 1 x 1 around the origin, shared

    // After changing one of the lists in place call Changed(). The lists keep their memory.
    std::vector<Vector3> vertices;
    std::vector<Vector2> uv;
    std::vector<Vector2> uv2;
    std::vector<Color> colors;                  // none: white
    std::vector<Vector3> normals;
    std::vector<int> triangles;                 // clockwise seen from the front; three zeros are harmless

    void Changed() { ++mVersion, ++sChanges; }
    int version() const { return mVersion; }
    static uint64_t changes() { return sChanges; }          // of all meshes: two equal numbers mean that none has changed
    void Clear();

    Bounds bounds() const { return mBounds; }
    void RecalculateBounds();                   // of all vertices, also those without a triangle
    void RecalculateNormals();

    struct Piece
    {
        Ref<Mesh> mesh;
        Matrix4 matrix;
    };
    void Combine(const std::vector<Piece>& pieces);
    Mesh* Clone() const;

private:
    friend class MeshFilter;
    inline static uint64_t sChanges = 0;
    int mVersion = 1;
    Bounds mBounds;
    bool mEndsWithFilter = false;               // a filter's own copy
};
