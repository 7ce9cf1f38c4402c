// CachedMesh.h
// A mesh that is written anew again and again, some each frame: its lists only ever grow, so that
// nothing is allocated after the first time. What a smaller shape leaves over is zero and isn't seen.
//
// To rebuild it: grow the amounts, change the lists in place, then call Changed().
#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Vector.h"

#include <string>
#include <vector>

class Material;
class Mesh;
class MeshRenderer;
class SceneObject;

class CachedMesh
{
public:
    explicit CachedMesh(const std::string& identifier);         // a name for error messages
    ~CachedMesh();
    CachedMesh(const CachedMesh&) = delete;
    CachedMesh& operator=(const CachedMesh&) = delete;

    Mesh* mesh() const { return mMesh; }                        // what renderers draw; it ends with this
    // The object draws it from now on. A renderer that it already has keeps its material.
    MeshRenderer* ShowOn(SceneObject& object, Material* material = nullptr) const;

    void UpdateVertexAmount(int numVertices);
    void UpdateTriangleAmount(int numTriangles);                // counted in indices: three a triangle

    // All of them have as many entries as the largest amount so far.
    std::vector<Vector3>& vertices();
    std::vector<Vector2>& uv();
    std::vector<Vector2>& uv2();
    std::vector<Color>& colors();
    std::vector<int>& triangles();

    void Changed();                                             // measures its bounds, too

    // Other lists that aren't longer; what is missing becomes zero.
    void setVertices(const std::vector<Vector3>& vertices);
    void setUv(const std::vector<Vector2>& uv);
    void setUv2(const std::vector<Vector2>& uv2);
    void setColors(const std::vector<Color>& colors);
    void setTriangles(const std::vector<int>& triangles);

private:
    template <class T> void Set(std::vector<T>& list, const std::vector<T>& values, const char* kind, const T& zero);

    Ref<Mesh> mMesh;
    std::string mIdentifier;
};
