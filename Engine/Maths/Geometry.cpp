/*
 * Tests and grows axis-aligned boxes, stored as centre and half size, and finds where a ray meets
 * a plane.
 */
#include "Engine/Maths/Geometry.h"

bool Bounds::Contains(Vector3 point) const
{
    const Vector3 d = point - center;
    return std::abs(d.x) <= extents.x && std::abs(d.y) <= extents.y && std::abs(d.z) <= extents.z;
}

bool Bounds::Intersects(const Bounds& other) const
{
    const Vector3 d = other.center - center;
    // Boxes with extents 1 and 2 meet while their centres are at most 3 apart on every axis;
    // touching counts.
    const Vector3 reach = extents + other.extents;
    return std::abs(d.x) <= reach.x && std::abs(d.y) <= reach.y && std::abs(d.z) <= reach.z;
}

Vector3 Bounds::ClosestPoint(Vector3 point) const
{
    return Max(min(), Min(max(), point));
}

void Bounds::Encapsulate(Vector3 point)
{
    *this = MinMax(Min(min(), point), Max(max(), point));
}

void Bounds::Encapsulate(const Bounds& other)
{
    *this = MinMax(Min(min(), other.min()), Max(max(), other.max()));
}

bool Meets(const Ray& ray, Vector3 planePoint, Vector3 planeNormal, float& distance)
{
    distance = 0;
    const float speed = Dot(ray.direction, planeNormal);
    // The ray runs along the plane, and the division would blow up.
    if (std::abs(speed) < 1e-7f)
        return false;
    // Measured in lengths of ray.direction, so it's a true distance only if that has length 1.
    const float way = Dot(planePoint - ray.origin, planeNormal) / speed;
    if (way < 0)
        return false;
    distance = way;
    return true;
}
