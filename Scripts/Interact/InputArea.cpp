/*
 * Decides whether a touch on the object lies within a polygon drawn in its own plane. Created sees
 * to it that there is a body and a collider to be touched, and IsAreaHit then judges the exact
 * point. The box it adds takes the stored centre and size, which RecalculateBounds derives from
 * the points; a box added before that doesn't follow.
 */
#include "Scripts/Interact/InputArea.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Physics/Body.h"
#include "Engine/Physics/BoxCollider.h"

#include <cmath>

const ComponentClass<InputArea> InputArea::registered = ComponentClass<InputArea>("InputArea")
    .Field("points", &InputArea::points)
    .Field("center", &InputArea::mCenter)
    .Field("size", &InputArea::mSize);

void InputArea::Created()
{
    if (!Get<Body>())
        object()->Add<Body>();
    if (Get<Collider>())
        return;
    auto* box = object()->Add<BoxCollider>();
    box->setCenter(mCenter);
    box->setSize(mSize);
}

// Inside when a line from the point to the side crosses the border an odd number of times.
bool InputArea::IsAreaHit(Vector3 worldPoint) const
{
    if (points.size() < 3)
        return true;
    const Vector3 p = transform()->InversePoint(worldPoint);
    bool inside = false;
    Vector2 from = points.back();
    for (const Vector2 to : points)
    {
        // The first test holds only where the edge spans p.y, so the division is never by zero. In
        // a square from 0 to 2, the point (1, 1) has just the edge at x = 2 to its right: one
        // crossing, inside.
        if ((p.y < from.y) != (p.y < to.y) && p.x < (from.x - to.x) * (p.y - to.y) / (from.y - to.y) + to.x)
            inside = !inside;
        from = to;
    }
    return inside;
}

Vector3 InputArea::GetSize() const
{
    // A turned or mirrored object can make parts of the vector negative, which a size must not be.
    const Vector3 size = transform()->Vector(mSize);
    return { std::abs(size.x), std::abs(size.y), std::abs(size.z) };
}

Vector3 InputArea::GetCenter() const { return transform()->Point(mCenter); }

void InputArea::RecalculateBounds()
{
    if (points.empty())
        return;
    constexpr float thickness = 0.025f;
    Vector3 min = points.front();
    Vector3 max = min;
    for (const Vector2 point : points)
    {
        min = Min(min, point);
        max = Max(max, point);
    }
    mSize = { max.x - min.x, max.y - min.y, thickness };
    mCenter = (min + max) / 2;
}
