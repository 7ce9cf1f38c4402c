/*
 * Answers rays, bounds and touch tests for a box that may be turned, skewed or flattened. Each
 * query builds a WorldBox afresh from the object's matrix, so nothing about the world is kept
 * between calls; both setters report to the grid through Changed. Rays go on through Normals,
 * which turns down boxes without any area, while touch tests get the eight corners as one convex
 * piece.
 */
#include "Engine/Physics/BoxCollider.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Transform.h"
#include "Engine/Physics/Convex.h"
#include "Engine/Physics/Exact.h"

#include <algorithm>
#include <utility>

const ComponentClass<BoxCollider> BoxCollider::registered = ComponentClass<BoxCollider>("BoxCollider")
    .Base<Collider>()
    .Field("size", &BoxCollider::mSize)
    .Field("center", &BoxCollider::mCenter);

namespace
{
// The box in the world: its middle and the way from there to the middles of three sides. Mirrored objects
// with turned children skew it, flattened ones leave some of the ways at 0.
struct WorldBox
{
    Exact middle;
    Exact sides[3];

    // A size of (2, 4, 0) on an unturned object of scale 1 gives the ways (1, 0, 0), (0, 2, 0) and
    // (0, 0, 0).
    WorldBox(const Matrix4& matrix, Vector3 center, Vector3 size)
        : middle(matrix.Point(center)), sides{ Exact::Column(matrix, 0) * (size.x / 2), Exact::Column(matrix, 1) * (size.y / 2),
                                               Exact::Column(matrix, 2) * (size.z / 2) }
    {
    }
};

// Unit vectors square to the three pairs of sides. False when there's nothing to hit: a line or a point.
bool Normals(const WorldBox& box, Exact normals[3])
{
    constexpr double kFlat = 1e-9;
    Exact ways[3];
    int flat = -1;
    for (int i = 0; i < 3; ++i)
    {
        const double length = box.sides[i].length();
        if (length > kFlat)
            ways[i] = box.sides[i] * (1 / length);
        else if (std::exchange(flat, i) >= 0)
            return false;
    }
    // One side at 0 still leaves a plane to hit, so its way is made from the other two: x and y
    // give z. A second one has already returned false above.
    if (flat >= 0)
        ways[flat] = Cross(ways[(flat + 1) % 3], ways[(flat + 2) % 3]);
    for (int i = 0; i < 3; ++i)
    {
        // Taken from the other two ways, since in a skewed box a side isn't square to its
        // neighbours. Parallel neighbours give length 0.
        const Exact normal = Cross(ways[(i + 1) % 3], ways[(i + 2) % 3]);
        const double length = normal.length();
        if (length <= kFlat)
            return false;
        normals[i] = normal * (1 / length);
    }
    return true;
}
}

void BoxCollider::setSize(Vector3 size)
{
    mSize = size;
    Changed();
}

void BoxCollider::setCenter(Vector3 center)
{
    mCenter = center;
    Changed();
}

Bounds BoxCollider::WorldBounds() const
{
    const WorldBox box(transform()->localToWorld(), mCenter, mSize);
    Bounds bounds;
    bounds.center = box.middle.ToVector();
    // The reach along an axis is the sum of what the three ways add to it. A cube of size 2 turned
    // by 45 degrees around z gets 0.707 + 0.707 = 1.414 in x and y.
    for (const Exact& side : box.sides)
        bounds.extents += Vector3(std::abs(static_cast<float>(side.x)), std::abs(static_cast<float>(side.y)), std::abs(static_cast<float>(side.z)));
    return bounds;
}

// The ray is inside the box where it is between all three pairs of opposite sides.
bool BoxCollider::RayHits(const ::Ray& ray, float length, Hit& hit) const
{
    const WorldBox box(transform()->localToWorld(), mCenter, mSize);
    Exact normals[3];
    if (!Normals(box, normals))
        return false;

    double enter = 0;
    double leave = length;
    Exact side;
    for (int i = 0; i < 3; ++i)
    {
        const double width = std::abs(Dot(box.sides[i], normals[i]));
        const double start = Dot(Exact(ray.origin) - box.middle, normals[i]);
        const double speed = Dot(ray.direction, normals[i]);
        // Alongside this pair the ray never crosses it, and dividing by the speed would be
        // useless: the start alone decides.
        if (std::abs(speed) < 1e-12)
        {
            if (std::abs(start) > width)
                return false;
            continue;
        }
        const double facing = speed > 0 ? 1 : -1;
        // With start -5, width 1 and speed 1 the ray comes in at (-1 + 5) / 1 = 4 and leaves at (1
        // + 5) / 1 = 6. The pair entered last gives the side that is hit.
        const double in = (-facing * width - start) / speed;
        leave = std::min(leave, (facing * width - start) / speed);
        if (in > enter)
        {
            enter = in;
            side = normals[i] * -facing;
        }
    }
    // A ray that starts inside leaves 'enter' at 0. Equal values are a hit, as a flat box is
    // entered and left at once.
    if (enter <= 0 || enter > leave)
        return false;
    hit.distance = static_cast<float>(enter);
    hit.point = (Exact(ray.origin) + Exact(ray.direction) * enter).ToVector();
    hit.normal = side.ToVector();
    return true;
}

bool BoxCollider::AnyPiece(const Bounds&, const std::function<bool(const Convex&)>& call) const
{
    const WorldBox box(transform()->localToWorld(), mCenter, mSize);
    Vector3 corners[8];
    // Bits 0, 1 and 2 of i choose the signs of the three ways: 5 is plus, minus, plus.
    for (int i = 0; i < 8; ++i)
        corners[i] = (box.middle + box.sides[0] * (i & 1 ? 1 : -1) + box.sides[1] * (i & 2 ? 1 : -1) + box.sides[2] * (i & 4 ? 1 : -1)).ToVector();
    return call({ corners, 0 });
}
