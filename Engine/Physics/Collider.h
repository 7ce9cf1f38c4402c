// Collider.h
// The base of the shapes that rays hit and that touch each other. Sizes are the object's own units:
// they follow its place, turn and scale, also a mirrored or flattened one.
#pragma once

#include "Engine/Core/Component.h"
#include "Engine/Maths/Geometry.h"

#include <functional>

class Body;
class Collider;
struct Convex;

struct Hit
{
    Vector3 point;
    Vector3 normal;
    float distance = 0;
    Collider* collider = nullptr;
};

class Collider : public Component
{
public:
    // Contacts need a trigger on at least one side. Queries see both kinds.
    bool trigger() const { return mTrigger; }
    void setTrigger(bool trigger) { mTrigger = trigger; }

    // In the world, right at once after any change. On an inactive object the extents are 0.
    Bounds bounds() const;
    // The nearest one on its object or an ancestor.
    Body* body() const;
    bool Touches(const Convex& shape) const;
    bool Touches(const Collider& other) const;
    // Against this one alone. Like all queries it passes over a disabled, inactive or parked collider, and
    // over one in which the ray starts.
    bool Ray(const ::Ray& ray, float length, Hit& hit) const;

protected:
    Collider() = default;
    void SwitchedOn() override;
    void SwitchedOff() override;
    void FieldsSet() override { Changed(); }
    void Changed();                             // the shape, by a setter

    virtual Bounds WorldBounds() const = 0;
    // Only for rays whose start lies outside; the distance is above 0 and at most 'length'.
    virtual bool RayHits(const ::Ray& ray, float length, Hit& hit) const = 0;
    // Calls for each convex piece near the box, until one call answers true. That is the answer.
    virtual bool AnyPiece(const Bounds& near, const std::function<bool(const Convex&)>& call) const = 0;

private:
    friend class ColliderGrid;
    friend class Physics;
    static const ComponentClass<Collider> registered;

    bool mTrigger = false;
    int mGridIndex = -1;                        // its place in the grid while it can be hit
};
