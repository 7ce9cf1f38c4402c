/*
 * Owns a mesh whose lists grow on demand and are then overwritten in place. Callers first raise
 * the amounts, then fill the lists through the setters or the references, and finish with Changed.
 * The setters never resize, which keeps the vertex lists equally long.
 */
#include "Scripts/World/CustomMeshGeneration/CachedMesh.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Graphics/MeshFilter.h"
#include "Engine/Graphics/MeshRenderer.h"

#include <algorithm>

static constexpr Color kNoColor = Color::clear();

CachedMesh::CachedMesh(const std::string& identifier) : mMesh(new Mesh("CustomMesh")), mIdentifier(identifier) {}
CachedMesh::~CachedMesh() { Destroy(mMesh); }

MeshRenderer* CachedMesh::ShowOn(SceneObject& object, Material* material) const
{
    // The mesh is shared, not copied, so later changes appear on the object without another call.
    object.GetOrAdd<MeshFilter>()->setSharedMesh(mMesh);
    if (auto* renderer = object.Get<MeshRenderer>())
        return renderer;
    auto* renderer = object.Add<MeshRenderer>();
    renderer->setSharedMaterial(material);
    return renderer;
}

void CachedMesh::UpdateVertexAmount(int numVertices)
{
    const auto amount = static_cast<size_t>(numVertices);
    // A smaller amount leaves the lists as they are, so a shape that shrinks and grows again needs
    // no new memory.
    if (amount <= mMesh->vertices.size())
        return;
    mMesh->vertices.resize(amount);
    mMesh->uv.resize(amount);
    mMesh->uv2.resize(amount);
    mMesh->colors.resize(amount, kNoColor);
    mMesh->Changed();
}

void CachedMesh::UpdateTriangleAmount(int numTriangles)
{
    if (static_cast<size_t>(numTriangles) > mMesh->triangles.size())
        mMesh->triangles.resize(static_cast<size_t>(numTriangles));
}

// Write through these, but don't resize them: the vertex lists must stay equally long. Growing the
// amounts may move the entries, so pointers and iterators taken before that no longer hold.
std::vector<Vector3>& CachedMesh::vertices() { return mMesh->vertices; }
std::vector<Vector2>& CachedMesh::uv() { return mMesh->uv; }
std::vector<Vector2>& CachedMesh::uv2() { return mMesh->uv2; }
std::vector<Color>& CachedMesh::colors() { return mMesh->colors; }
std::vector<int>& CachedMesh::triangles() { return mMesh->triangles; }

void CachedMesh::Changed()
{
    // The bounds are measured only here; the setters merely mark the mesh, so a rebuild has to end
    // with this call.
    mMesh->Changed();
    mMesh->RecalculateBounds();
}

void CachedMesh::setVertices(const std::vector<Vector3>& vertices) { Set(mMesh->vertices, vertices, "vertex", {}); }
void CachedMesh::setUv(const std::vector<Vector2>& uv) { Set(mMesh->uv, uv, "uv", {}); }
void CachedMesh::setUv2(const std::vector<Vector2>& uv2) { Set(mMesh->uv2, uv2, "uv2", {}); }
void CachedMesh::setColors(const std::vector<Color>& colors) { Set(mMesh->colors, colors, "color", kNoColor); }
void CachedMesh::setTriangles(const std::vector<int>& triangles) { Set(mMesh->triangles, triangles, "triangle", 0); }

template <class T> void CachedMesh::Set(std::vector<T>& list, const std::vector<T>& values, const char* kind, const T& zero)
{
    // Too long a list is refused whole and the old values stay.
    if (values.size() > list.size())
        return LogError(mIdentifier + ": Provided " + kind
            + " array exceeds the internal size. Please use the \"UpdateVertexAmount()\" function, to increase the array size.");
    // Given 18 indices for a list of 24, the last 6 become 0: two triangles with all corners on
    // vertex 0, which cover no area. A list passed back to its own setter is already in place, so
    // copying is skipped.
    if (&values != &list)
        std::fill(std::copy(values.begin(), values.end(), list.begin()), list.end(), zero);
    mMesh->Changed();
}
