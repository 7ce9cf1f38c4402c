/*
 * Answers rays, bounds and touch tests for a capsule by turning it into a line with a radius.
 * WorldLine does this from the object's matrix at each query, and the three overrides hand its
 * result on, as a box grown by the radius or as two points with a radius. The setters report to
 * the grid through Changed.
 */
#include "Engine/Physics/CapsuleCollider.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Transform.h"
#include "Engine/Physics/Convex.h"
#include "Engine/Physics/Exact.h"

#include <algorithm>

static const EnumNames<CapsuleCollider::Axis> axes(CapsuleCollider::AxisMembers);

const ComponentClass<CapsuleCollider> CapsuleCollider::registered = ComponentClass<CapsuleCollider>("CapsuleCollider")
    .Base<Collider>()
    .Field("radius", &CapsuleCollider::mRadius)
    .Field("height", &CapsuleCollider::mHeight)
    .Field("axis", &CapsuleCollider::mAxis)
    .Field("center", &CapsuleCollider::mCenter);

void CapsuleCollider::setRadius(float radius)
{
    mRadius = radius;
    Changed();
}

void CapsuleCollider::setHeight(float height)
{
    mHeight = height;
    Changed();
}

void CapsuleCollider::setAxis(Axis axis)
{
    mAxis = axis;
    Changed();
}

void CapsuleCollider::setCenter(Vector3 center)
{
    mCenter = center;
    Changed();
}

CapsuleCollider::Line CapsuleCollider::WorldLine() const
{
    const Matrix4& matrix = transform()->localToWorld();
    const int axis = static_cast<int>(mAxis);
    const Exact along = Exact::Column(matrix, axis);
    const double scale = along.length();
    // It stays round under uneven scales, as the larger one across wins: 1 and 3 widen a radius of
    // 0.5 to 1.5.
    const double across = std::max(Exact::Column(matrix, (axis + 1) % 3).length(), Exact::Column(matrix, (axis + 2) % 3).length());
    const double radius = std::abs(mRadius) * across;
    // Height 4 and radius 0.5 at scale 2 give 8 / 2 - 1 = 3. One too short for its round ends
    // becomes a ball.
    const double half = std::max(0., std::abs(mHeight) * scale / 2 - radius);

    const Vector3 middle = matrix.Point(mCenter);
    // 'along' is as long as the scale, so this gives it the length 'half'. Flattened to 0 it has
    // no direction, and both ends fall on the middle.
    const Vector3 end = scale > 0 ? (along * (half / scale)).ToVector() : Vector3();
    return { middle - end, middle + end, static_cast<float>(radius) };
}

Bounds CapsuleCollider::WorldBounds() const
{
    const Line line = WorldLine();
    const Vector3 around = Vector3::one() * line.radius;
    return Bounds::MinMax(Min(line.from, line.to) - around, Max(line.from, line.to) + around);
}

bool CapsuleCollider::RayHits(const ::Ray& ray, float length, Hit& hit) const
{
    const Line line = WorldLine();
    const Vector3 points[] = { line.from, line.to };
    return line.radius > 0 && Meets(ray, length, { points, line.radius }, hit);
}

bool CapsuleCollider::AnyPiece(const Bounds&, const std::function<bool(const Convex&)>& call) const
{
    const Line line = WorldLine();
    const Vector3 points[] = { line.from, line.to };
    return call({ points, line.radius });
}
