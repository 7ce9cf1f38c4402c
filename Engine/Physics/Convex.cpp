#include "Engine/Physics/Convex.h"

#include "Engine/Physics/Collider.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/Exact.h"

#include <utility>

// How far two solids are apart is the distance of the origin from their difference: all points of one less all
// points of the other. The search walks through the difference's corners with a simplex of up to four of them.
namespace
{
constexpr double kTouching = 1e-6;          // closer than this is contact
constexpr int kMaximumSteps = 64;

struct Simplex
{
    Exact corners[4];
    int count = 0;

    bool Has(Exact corner) const
    {
        for (int i = 0; i < count; ++i)
            if ((corners[i] - corner).sqrLength() == 0)
                return true;
        return false;
    }
    void Keep(std::initializer_list<Exact> kept)
    {
        count = 0;
        for (const Exact& corner : kept)
            corners[count++] = corner;
    }
};

Exact FarthestPoint(const Convex& shape, Exact direction)
{
    const Vector3* best = &shape.points.front();
    double reach = Dot(*best, direction);
    for (const Vector3& point : shape.points)
        if (const double r = Dot(point, direction); r > reach)
        {
            reach = r;
            best = &point;
        }
    return *best;
}

// Each of these answers the simplex' point nearest to the origin and drops the corners that don't carry it.
Exact NearestOnLine(Simplex& simplex, Exact a, Exact b)
{
    const Exact ab = b - a;
    const double t = -Dot(a, ab);
    const double whole = ab.sqrLength();
    if (t <= 0 || whole == 0)
    {
        simplex.Keep({ a });
        return a;
    }
    if (t >= whole)
    {
        simplex.Keep({ b });
        return b;
    }
    simplex.Keep({ a, b });
    return a + ab * (t / whole);
}

Exact NearestOnTriangle(Simplex& simplex, Exact a, Exact b, Exact c)
{
    const Exact normal = Cross(b - a, c - a);
    const double size = normal.sqrLength();
    const bool inside = size > 0 && Dot(Cross(a, b), normal) >= 0 && Dot(Cross(b, c), normal) >= 0 && Dot(Cross(c, a), normal) >= 0;
    if (inside)
    {
        simplex.Keep({ a, b, c });
        return normal * (Dot(a, normal) / size);
    }

    const std::pair<Exact, Exact> edges[] = { { a, b }, { b, c }, { c, a } };
    Exact nearest;
    double distance = Maths::kInfinity;
    for (const auto& [from, to] : edges)
    {
        Simplex part;
        const Exact point = NearestOnLine(part, from, to);
        if (point.sqrLength() < distance)
        {
            distance = point.sqrLength();
            nearest = point;
            simplex = part;
        }
    }
    return nearest;
}

// Whether the face hides the origin from the fourth corner. A flat simplex has no inside: all its faces do.
bool SeparatesOrigin(Exact a, Exact b, Exact c, Exact opposite)
{
    const Exact normal = Cross(b - a, c - a);
    const double own = Dot(opposite - a, normal);
    if (own * own <= 1e-20 * normal.sqrLength() * (opposite - a).sqrLength())
        return true;
    return -Dot(a, normal) * own <= 0;
}

Exact NearestInTetrahedron(Simplex& simplex)
{
    const Exact corners[4] = { simplex.corners[0], simplex.corners[1], simplex.corners[2], simplex.corners[3] };
    static constexpr int kFaces[4][4] = { { 0, 1, 2, 3 }, { 0, 2, 3, 1 }, { 0, 3, 1, 2 }, { 1, 3, 2, 0 } };
    Exact nearest;
    double distance = Maths::kInfinity;
    for (const auto& face : kFaces)
    {
        const Exact a = corners[face[0]], b = corners[face[1]], c = corners[face[2]];
        if (!SeparatesOrigin(a, b, c, corners[face[3]]))
            continue;
        Simplex part;
        const Exact point = NearestOnTriangle(part, a, b, c);
        if (point.sqrLength() < distance)
        {
            distance = point.sqrLength();
            nearest = point;
            simplex = part;
        }
    }
    return nearest;                         // still the origin when no face separates it: it lies inside
}

Exact Nearest(Simplex& simplex)
{
    const Exact* corners = simplex.corners;
    switch (simplex.count)
    {
    case 1:
        return corners[0];
    case 2:
        return NearestOnLine(simplex, corners[0], corners[1]);
    case 3:
        return NearestOnTriangle(simplex, corners[0], corners[1], corners[2]);
    default:
        return NearestInTetrahedron(simplex);
    }
}

// From the nearest point of b to that of a, radii left out; zero when they overlap. When it turns out that they are
// farther apart than 'reach', any vector longer than that. 'moved' is added to the points of a.
Exact Gap(const Convex& a, Exact moved, const Convex& b, double reach)
{
    Simplex simplex;
    Exact gap = Exact(a.points.front()) + moved - b.points.front();
    for (int step = 0; step < kMaximumSteps; ++step)
    {
        const double size = gap.sqrLength();
        if (size < kTouching * kTouching)
            return {};
        const Exact corner = FarthestPoint(a, -gap) + moved - FarthestPoint(b, gap);
        const double certain = Dot(gap, corner);            // times the gap's length: they are at least that far apart
        if (certain > 0 && certain * certain > reach * reach * size)
            return gap;
        if (size - certain <= 1e-10 * size || simplex.Has(corner))
            return gap;
        simplex.corners[simplex.count++] = corner;
        gap = Nearest(simplex);
    }
    return gap;
}
}

bool Touch(const Convex& a, const Convex& b)
{
    if (a.points.empty() || b.points.empty())
        return false;
    const double reach = static_cast<double>(a.radius) + b.radius + kTouching;
    return Gap(a, {}, b, reach).sqrLength() <= reach * reach;
}

// The plane through the nearest point holds the whole solid back: the ray may advance up to it without missing anything.
bool Meets(const Ray& ray, float length, const Convex& shape, Hit& hit)
{
    if (shape.points.empty())
        return false;
    static constexpr Vector3 kTip[] = { {} };
    const Exact origin = ray.origin;
    const Exact direction = ray.direction;
    double distance = 0;
    Exact normal;
    for (int step = 0; step < kMaximumSteps; ++step)
    {
        const Exact place = origin + direction * distance;
        const Exact gap = Gap({ kTip }, place, shape, Maths::kInfinity);
        const double size = gap.length();
        const double left = size - shape.radius;
        if (left <= kTouching)
        {
            if (distance == 0)
                return false;
            hit.distance = static_cast<float>(distance);
            hit.point = place.ToVector();
            hit.normal = normal.ToVector();
            return true;
        }
        normal = gap * (1 / size);
        const double approach = -Dot(direction, normal);
        if (approach <= 0)
            return false;
        distance += left / approach;
        if (distance > length)
            return false;
    }
    return false;                           // along the rim
}
