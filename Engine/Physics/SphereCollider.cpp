/*
 * Answers queries for a ball that follows its transform. The center goes through the whole matrix,
 * while the radius takes one scale, so the shape stays a ball under uneven scaling. Nothing is
 * kept between queries: middle and radius are worked out anew each time.
 */
#include "Engine/Physics/SphereCollider.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Transform.h"
#include "Engine/Physics/Convex.h"
#include "Engine/Physics/Exact.h"

#include <algorithm>

const ComponentClass<SphereCollider> SphereCollider::registered = ComponentClass<SphereCollider>("SphereCollider")
    .Base<Collider>()
    .Field("radius", &SphereCollider::mRadius)
    .Field("center", &SphereCollider::mCenter);

void SphereCollider::setRadius(float radius)
{
    mRadius = radius;
    Changed();
}

void SphereCollider::setCenter(Vector3 center)
{
    mCenter = center;
    Changed();
}

// The longest axis counts: radius 0.5 under scales 1, 3 and 2 becomes 1.5. A negative radius acts
// like a positive one.
float SphereCollider::WorldRadius() const
{
    const Matrix4& matrix = transform()->localToWorld();
    const double scale = std::max({ Exact::Column(matrix, 0).length(), Exact::Column(matrix, 1).length(), Exact::Column(matrix, 2).length() });
    return std::abs(mRadius) * static_cast<float>(scale);
}

Bounds SphereCollider::WorldBounds() const { return Bounds(transform()->Point(mCenter), Vector3::one() * (2 * WorldRadius())); }

// Expects a direction of length 1. From 5 in front of a ball of radius 2, straight at it: along is
// 5, outside 25 - 4 = 21, inside 25 - 21 = 4, so the distance is 5 - 2 = 3.
bool SphereCollider::RayHits(const ::Ray& ray, float length, Hit& hit) const
{
    const Vector3 middle = transform()->Point(mCenter);
    const double radius = WorldRadius();
    const Exact toOrigin = Exact(ray.origin) - middle;
    const double along = -Dot(toOrigin, ray.direction);         // to the point nearest to the middle
    const double outside = toOrigin.sqrLength() - radius * radius;
    const double inside = along * along - outside;
    // Leaves out a start in or on the ball, a middle that isn't ahead, and a ray passing by, whose
    // root wouldn't exist.
    if (radius == 0 || outside <= 0 || along <= 0 || inside < 0)
        return false;
    const double distance = along - std::sqrt(inside);
    if (distance > length)
        return false;
    hit.distance = static_cast<float>(distance);
    hit.point = ray.GetPoint(hit.distance);
    hit.normal = (hit.point - middle).normalized();
    return true;
}

bool SphereCollider::AnyPiece(const Bounds&, const std::function<bool(const Convex&)>& call) const
{
    // The solid refers to this local array, so it must not be kept after the call.
    const Vector3 points[] = { transform()->Point(mCenter) };
    return call({ points, WorldRadius() });
}
