/*
 * Keeps a collider in the grid while it's switched on, and answers questions about a single one.
 * The shapes supply WorldBounds, RayHits and AnyPiece; the public methods wrap these with what
 * they have in common.
 */
#include "Engine/Physics/Collider.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Physics/Body.h"
#include "Engine/Physics/ColliderGrid.h"
#include "Engine/Physics/Contacts.h"
#include "Engine/Physics/Convex.h"

const ComponentClass<Collider> Collider::registered = ComponentClass<Collider>("Collider").Field("trigger", &Collider::mTrigger);

void Collider::SwitchedOn() { ColliderGrid::Add(*this); }

void Collider::SwitchedOff()
{
    // Out of the grid first: Leave may call hooks, and their searches mustn't find this one any
    // more.
    ColliderGrid::Remove(*this);
    Contacts::Leave(*this);
}

void Collider::Changed() { ColliderGrid::Changed(*this); }

Bounds Collider::bounds() const
{
    Bounds bounds = WorldBounds();
    if (!object()->activeInTree())
        bounds.extents = {};
    return bounds;
}

Body* Collider::body() const { return InParents<Body>(); }

bool Collider::Ray(const ::Ray& ray, float length, Hit& hit) const
{
    // A unit direction makes 'length' and the hit's distance world units, however long the given
    // one is.
    const ::Ray straight = { ray.origin, ray.direction.normalized() };
    if (mGridIndex < 0 || straight.direction == Vector3::zero() || !RayHits(straight, length, hit))
        return false;
    hit.collider = const_cast<Collider*>(this);
    return true;
}

bool Collider::Touches(const Convex& shape) const
{
    // The shape needs at least one point.
    Vector3 low = shape.points.front();
    Vector3 high = low;
    for (const Vector3& point : shape.points)
    {
        low = Min(low, point);
        high = Max(high, point);
    }
    const Vector3 around = Vector3::one() * shape.radius;
    return AnyPiece(Bounds::MinMax(low - around, high + around), [&](const Convex& piece) { return Touch(piece, shape); });
}

bool Collider::Touches(const Collider& other) const
{
    // Each piece of the other near this one is tried against this one's pieces, until two touch.
    return other.AnyPiece(WorldBounds(), [this](const Convex& piece) { return Touches(piece); });
}
