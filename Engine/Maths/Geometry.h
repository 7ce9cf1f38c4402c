// Geometry.h
// Boxes, rectangles and rays.
#pragma once

#include "Engine/Maths/Vector.h"

// An axis-aligned box: its middle and half its size.
struct Bounds
{
    Vector3 center;
    Vector3 extents;

    constexpr Bounds() = default;
    constexpr Bounds(Vector3 center, Vector3 size) : center(center), extents(size * 0.5f) {}
    static constexpr Bounds MinMax(Vector3 min, Vector3 max) { return Bounds((min + max) * 0.5f, max - min); }

    constexpr Vector3 min() const { return center - extents; }
    constexpr Vector3 max() const { return center + extents; }
    constexpr Vector3 size() const { return extents * 2; }

    bool Contains(Vector3 point) const;
    bool Intersects(const Bounds& other) const;
    Vector3 ClosestPoint(Vector3 point) const;
    void Encapsulate(Vector3 point);
    void Encapsulate(const Bounds& other);
    void Expand(float amount) { extents += Vector3::one() * (amount * 0.5f); }
};

// y points up: (x, y) is the lower left corner.
struct Rect
{
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;

    constexpr float xMax() const { return x + width; }
    constexpr float yMax() const { return y + height; }
    constexpr Vector2 center() const { return { x + width / 2, y + height / 2 }; }
    constexpr bool Contains(Vector2 p) const { return p.x >= x && p.x < xMax() && p.y >= y && p.y < yMax(); }
    bool operator==(const Rect&) const = default;
};

struct Ray
{
    Vector3 origin;
    Vector3 direction;          // of length 1

    Vector3 GetPoint(float distance) const { return origin + direction * distance; }
};

// Where a ray meets the plane through a point; false when it runs along it or away from it.
bool Meets(const Ray& ray, Vector3 planePoint, Vector3 planeNormal, float& distance);
