/*
 * Builds and changes lists of vertices and triangles, where the lists beside the vertices belong
 * to them by index and may be shorter or empty. Box and normals are worked out from these lists on
 * request. Changes made here raise the mesh's version and the common count, by which others notice
 * them.
 */
#include "Engine/Graphics/Mesh.h"

#include <algorithm>

Mesh* Mesh::Quad()
{
    // Everybody gets the same mesh, so a change to it would show wherever it's used.
    static Ref<Mesh> quad;
    if (quad)
        return quad;
    quad = new Mesh("Quad");
    quad->vertices = { { -0.5f, -0.5f }, { -0.5f, 0.5f }, { 0.5f, 0.5f }, { 0.5f, -0.5f } };
    quad->uv = { { 0, 0 }, { 0, 1 }, { 1, 1 }, { 1, 0 } };
    // Clockwise, from the lower left over the upper left. The normals come out as (0, 0, -1).
    quad->triangles = { 0, 1, 2, 0, 2, 3 };
    quad->RecalculateBounds();
    quad->RecalculateNormals();
    return quad;
}

void Mesh::Clear()
{
    vertices.clear();
    uv.clear();
    uv2.clear();
    colors.clear();
    normals.clear();
    triangles.clear();
    mBounds = {};
    Changed();
}

void Mesh::RecalculateBounds()
{
    if (vertices.empty())
    {
        mBounds = {};
        return;
    }
    // Starts from a real vertex: starting from zero would always draw the origin into the box.
    Vector3 low = vertices.front();
    Vector3 high = low;
    for (const Vector3 vertex : vertices)
    {
        low = Min(low, vertex);
        high = Max(high, vertex);
    }
    mBounds = Bounds::MinMax(low, high);
}

// Larger triangles count more where several meet.
void Mesh::RecalculateNormals()
{
    normals.assign(vertices.size(), Vector3());
    // One or two corners left over at the end are ignored.
    for (size_t i = 0; i + 2 < triangles.size(); i += 3)
    {
        const auto a = static_cast<size_t>(triangles[i]);
        const auto b = static_cast<size_t>(triangles[i + 1]);
        const auto c = static_cast<size_t>(triangles[i + 2]);
        // Not normalized yet: its length is twice the triangle's area, which gives larger ones
        // their weight. Corners must be valid indices.
        const Vector3 normal = Cross(vertices[b] - vertices[a], vertices[c] - vertices[a]);
        for (const size_t corner : { a, b, c })
            normals[corner] += normal;
    }
    for (Vector3& normal : normals)
    {
        const float length = normal.magnitude();
        // A vertex without a triangle, or only with flat ones, gets a zero normal instead of a
        // division by zero.
        normal = length > 0 ? normal / length : Vector3();
    }
    Changed();
}

// Lists that not all of them have are filled up.
template <class T> static void Append(std::vector<T>& all, size_t before, const std::vector<T>& more, size_t count)
{
    // A list stays empty until a piece has it. If the first piece has 4 vertices without uv and
    // the second 3 with uv, four default entries are put in first, then the three: 7, as many as
    // vertices. Entries beyond a piece's vertices are dropped.
    if (more.empty() && all.empty())
        return;
    all.resize(before);
    all.insert(all.end(), more.begin(), more.begin() + static_cast<std::ptrdiff_t>(std::min(more.size(), count)));
    all.resize(before + count);
}

void Mesh::Combine(const std::vector<Piece>& pieces)
{
    // One of the pieces may be this very mesh.
    std::vector<Vector3> allVertices;
    std::vector<Vector3> allNormals;
    std::vector<Vector2> allUv;
    std::vector<Vector2> allUv2;
    std::vector<Color> allColors;
    std::vector<int> allTriangles;
    for (const Piece& piece : pieces)
    {
        if (!piece.mesh)
            continue;
        const Mesh& mesh = *piece.mesh;
        const size_t before = allVertices.size();
        const size_t count = mesh.vertices.size();
        Append(allUv, before, mesh.uv, count);
        Append(allUv2, before, mesh.uv2, count);
        Append(allColors, before, mesh.colors, count);
        Append(allNormals, before, mesh.normals, count);
        // Only this piece's normals. They are turned but not moved, and normalized again because
        // the matrix may scale.
        for (size_t i = before; i < allNormals.size(); ++i)
            allNormals[i] = Normalize(piece.matrix.Direction(allNormals[i]));
        for (const Vector3 vertex : mesh.vertices)
            allVertices.push_back(piece.matrix.Point(vertex));
        // Corners count from the piece's first vertex: after 4 earlier vertices, corner 2 becomes
        // 6.
        for (const int corner : mesh.triangles)
            allTriangles.push_back(corner + static_cast<int>(before));
    }
    // Replaced only now that all pieces have been read.
    vertices = std::move(allVertices);
    normals = std::move(allNormals);
    uv = std::move(allUv);
    uv2 = std::move(allUv2);
    colors = std::move(allColors);
    triangles = std::move(allTriangles);
    RecalculateBounds();
    Changed();
}

Mesh* Mesh::Clone() const
{
    // The copy starts with a version of its own and isn't marked as belonging to a filter.
    auto* clone = new Mesh(name());
    clone->vertices = vertices;
    clone->uv = uv;
    clone->uv2 = uv2;
    clone->colors = colors;
    clone->normals = normals;
    clone->triangles = triangles;
    clone->mBounds = mBounds;
    return clone;
}
