/*
 * Answers ray and touch queries against a mesh from a copy of it in world space. WorldBounds,
 * RayHits and AnyPiece start with InWorld, which makes the copy again when the transform's stamp,
 * the mesh or its version differs from what the copy was made of. A convex collider then hands
 * over all points as one solid; otherwise triangles are tested one by one, picked through a
 * FlatGrid when there are many.
 */
#include "Engine/Physics/MeshCollider.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Transform.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Physics/Convex.h"
#include "Engine/Physics/Exact.h"
#include "Engine/Physics/FlatGrid.h"

#include <array>

const ComponentClass<MeshCollider> MeshCollider::registered = ComponentClass<MeshCollider>("MeshCollider")
    .Base<Collider>()
    .Field("mesh", &MeshCollider::mMesh)
    .Field("convex", &MeshCollider::mConvex);

// Lies behind a pointer, so that const queries can refill it. Solids given to callers point into
// these vectors and end with the next Make.
struct MeshCollider::Triangles
{
    uint64_t stamp = 0;
    Ref<Mesh> mesh;
    int version = 0;

    Bounds bounds;
    std::vector<Vector3> points;                        // all vertices, for the convex solid
    std::vector<std::array<Vector3, 3>> list;
    std::unique_ptr<FlatGrid> grid;                     // only for large ones

    // Names every triangle that may lie there, some more than once.
    template <class Call> void Near(const Bounds& area, Call call) const
    {
        if (grid)
            return grid->Near(grid->AreaOf(area), call);
        for (size_t i = 0; i < list.size(); ++i)
            call(static_cast<int>(i));
    }
    template <class Call> void Along(const ::Ray& ray, float length, Call call) const
    {
        if (grid)
            return grid->Along(ray, length, call);
        for (size_t i = 0; i < list.size(); ++i)
            call(static_cast<int>(i));
    }

    void Make(const Mesh* source, const Matrix4& matrix);
    void MakeGrid();
};

static Bounds BoundsOf(std::span<const Vector3> points)
{
    Vector3 low = points.front();
    Vector3 high = points.front();
    for (const Vector3& point : points)
    {
        low = Min(low, point);
        high = Max(high, point);
    }
    return Bounds::MinMax(low, high);
}

void MeshCollider::Triangles::Make(const Mesh* source, const Matrix4& matrix)
{
    points.clear();
    list.clear();
    grid.reset();
    // Without a mesh or vertices this stays: a box without size at the object's origin.
    bounds = Bounds(matrix.Point({}), {});
    if (!source || source->vertices.empty())
        return;
    for (const Vector3& vertex : source->vertices)
        points.push_back(matrix.Point(vertex));
    bounds = BoundsOf(points);

    // A mirrored object would show its back.
    const bool mirrored = Dot(Cross(Exact::Column(matrix, 0), Exact::Column(matrix, 1)), Exact::Column(matrix, 2)) < 0;
    // Mesh indices are checked before they are used, so a triangle that names a missing vertex is
    // left out.
    const auto known = [&](int index) { return index >= 0 && static_cast<size_t>(index) < points.size(); };
    for (size_t i = 0; i + 2 < source->triangles.size(); i += 3)
    {
        const int a = source->triangles[i];
        // Swapping the last two corners turns the triangle round: 0, 1, 2 is stored as 0, 2, 1 and
        // faces outwards again after mirroring.
        const int b = source->triangles[i + (mirrored ? 2 : 1)];
        const int c = source->triangles[i + (mirrored ? 1 : 2)];
        if (a != b && b != c && a != c && known(a) && known(b) && known(c))
            list.push_back({ points[static_cast<size_t>(a)], points[static_cast<size_t>(b)], points[static_cast<size_t>(c)] });
    }
    MakeGrid();
}

// Needs the finished list and bounds, so Make calls it last. The cells are sized so that the mesh
// spans about one round of the table: 64 units across make cells of 2. The lower limit keeps the
// cell size from being zero when the mesh has no width.
void MeshCollider::Triangles::MakeGrid()
{
    constexpr size_t kLarge = 64;
    constexpr int kSide = 32;
    if (list.size() <= kLarge)
        return;
    const float width = std::max(bounds.size().x, bounds.size().z);
    grid = std::make_unique<FlatGrid>(std::max(width / kSide, 0.01f), kSide);
    for (size_t i = 0; i < list.size(); ++i)
        grid->Add(static_cast<int>(i), grid->AreaOf(BoundsOf(list[i])));
}

MeshCollider::MeshCollider() : mTriangles(std::make_unique<Triangles>()) {}
// Stands here because the unique_ptr can delete Triangles only where that type is complete.
MeshCollider::~MeshCollider() = default;

Mesh* MeshCollider::mesh() const { return mMesh; }

// The copy isn't touched here; the next InWorld notices the other mesh.
void MeshCollider::setMesh(Mesh* mesh)
{
    mMesh = mesh;
    Changed();
}

// The copy stays good, as Make fills both the points and the list, and mConvex is read at each
// query.
void MeshCollider::setConvex(bool convex)
{
    mConvex = convex;
    Changed();
}

// A mesh can change while the pointer stays the same, hence the version.
bool MeshCollider::MeshChanged() const
{
    const Mesh* mesh = mMesh;
    return mTriangles->mesh != mesh || (mesh && mTriangles->version != mesh->version());
}

const MeshCollider::Triangles& MeshCollider::InWorld() const
{
    const uint64_t stamp = transform()->stamp();
    if (mTriangles->stamp == stamp && !MeshChanged())
        return *mTriangles;
    const Mesh* mesh = mMesh;
    mTriangles->stamp = stamp;
    mTriangles->mesh = mMesh;
    mTriangles->version = mesh ? mesh->version() : 0;
    mTriangles->Make(mesh, transform()->localToWorld());
    return *mTriangles;
}

Bounds MeshCollider::WorldBounds() const { return InWorld().bounds; }

// A point on an edge belongs to both triangles, so that no ray slips through between them.
static bool MeetsFront(const ::Ray& ray, const std::array<Vector3, 3>& triangle, double length, Hit& hit)
{
    constexpr double kEdge = 1e-7;
    const Exact a = triangle[0];
    const Exact ab = Exact(triangle[1]) - a;
    const Exact ac = Exact(triangle[2]) - a;
    const Exact normal = Cross(ab, ac);
    // Positive when the ray runs against the normal, that is, towards the front. A triangle
    // without area has a zero normal, gives 0 and is never hit.
    const double speed = -Dot(normal, ray.direction);
    if (speed <= 0)
        return false;
    const Exact start = Exact(ray.origin) - a;
    const double distance = Dot(normal, start) / speed;
    if (distance <= 0 || distance > length)
        return false;
    const Exact turned = Cross(start, ray.direction);
    // Weights of the second and third corner; the first has the rest. For corners (0,0,0),
    // (1,0,0), (0,1,0) and a ray from (0.25,0.25,2) along -z, speed is 1, distance 2, and both
    // weights are 0.25.
    const double b = Dot(ac, turned) / speed;
    const double c = -Dot(ab, turned) / speed;
    if (b < -kEdge || c < -kEdge || b + c > 1 + kEdge)
        return false;
    hit.distance = static_cast<float>(distance);
    hit.point = (Exact(ray.origin) + Exact(ray.direction) * distance).ToVector();
    hit.normal = (normal * (1 / normal.length())).ToVector();
    return true;
}

bool MeshCollider::RayHits(const ::Ray& ray, float length, Hit& hit) const
{
    const Triangles& triangles = InWorld();
    if (mConvex)
        return Meets(ray, length, { triangles.points }, hit);
    bool found = false;
    // Each hit shortens the length for the triangles after it, so the last one written is the
    // nearest, and a triangle named twice does no harm. MeetsFront leaves hit alone when it
    // misses.
    triangles.Along(ray, length, [&](int i) { found |= MeetsFront(ray, triangles.list[static_cast<size_t>(i)], found ? hit.distance : length, hit); });
    return found;
}

bool MeshCollider::AnyPiece(const Bounds& near, const std::function<bool(const Convex&)>& call) const
{
    const Triangles& triangles = InWorld();
    if (mConvex)
        return !triangles.points.empty() && call({ triangles.points });
    bool found = false;
    triangles.Near(near, [&](int i) {
        const std::array<Vector3, 3>& triangle = triangles.list[static_cast<size_t>(i)];
        // The box test drops triangles that the grid names from a repeated cell, or that were
        // listed without a grid. Once a piece is accepted, the remaining ones are skipped.
        found = found || (BoundsOf(triangle).Intersects(near) && call({ triangle }));
    });
    return found;
}
