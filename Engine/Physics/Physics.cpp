/*
 * Takes candidates from ColliderGrid by place and layer mask, then lets each collider decide for
 * itself. The ray queries normalize the direction first, so lengths and distances are world units
 * however long the caller's direction is. Sorting or comparing at the end makes the answers
 * independent of the order in which the grid names colliders.
 */
#include "Engine/Physics/Physics.h"

#include "Engine/Physics/ColliderGrid.h"
#include "Engine/Physics/Convex.h"

#include <algorithm>

// At equal distance the lower id wins: of 7 and 12, both hit at 3, 7 comes first.
static bool IsEarlier(const Hit& a, const Hit& b)
{
    return a.distance != b.distance ? a.distance < b.distance : a.collider->id() < b.collider->id();
}

bool Physics::Ray(const ::Ray& ray, float length, uint32_t mask, Hit& hit)
{
    const ::Ray straight = { ray.origin, ray.direction.normalized() };
    Hit nearest;
    for (const Collider* collider : ColliderGrid::Along(straight, length, mask))
        if (Hit next; collider->Ray(straight, length, next) && (!nearest.collider || IsEarlier(next, nearest)))
            nearest = next;
    // The caller's hit stays as it was when nothing is met.
    if (!nearest.collider)
        return false;
    hit = nearest;
    return true;
}

std::vector<Hit> Physics::RayAll(const ::Ray& ray, float length, uint32_t mask)
{
    std::vector<Hit> hits;
    const ::Ray straight = { ray.origin, ray.direction.normalized() };
    for (const Collider* collider : ColliderGrid::Along(straight, length, mask))
        if (Hit hit; collider->Ray(straight, length, hit))
            hits.push_back(hit);
    std::sort(hits.begin(), hits.end(), IsEarlier);
    return hits;
}

std::vector<Collider*> Physics::Sphere(Vector3 center, float radius, uint32_t mask)
{
    const Vector3 points[] = { center };
    std::vector<Collider*> colliders = ColliderGrid::Near(Bounds(center, Vector3::one() * (2 * radius)), mask);
    // The grid searched a box, whose corners reach beyond the sphere: with radius 2 a corner is
    // about 3.46 from the center.
    std::erase_if(colliders, [&](const Collider* collider) { return !collider->Touches(Convex{ points, radius }); });
    std::sort(colliders.begin(), colliders.end(), [](const Collider* a, const Collider* b) { return a->id() < b->id(); });
    return colliders;
}

bool Physics::AnyInSphere(Vector3 center, float radius, uint32_t mask) { return !Sphere(center, radius, mask).empty(); }
