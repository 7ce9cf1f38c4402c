// CapsuleCollider.h
#pragma once

#include "Engine/Core/NamedEnum.h"
#include "Engine/Physics/Collider.h"

// A line with a radius. The height includes both round ends.
class CapsuleCollider final : public Collider
{
public:
    // WorldLine takes the value as a matrix column, so x, y and z have to stay 0, 1 and 2.
    NAMED_ENUM(Axis, x, y, z);

    float radius() const { return mRadius; }
    void setRadius(float radius);
    float height() const { return mHeight; }
    void setHeight(float height);
    Axis axis() const { return mAxis; }
    void setAxis(Axis axis);
    Vector3 center() const { return mCenter; }
    void setCenter(Vector3 center);

private:
    static const ComponentClass<CapsuleCollider> registered;
    Bounds WorldBounds() const override;
    bool RayHits(const ::Ray& ray, float length, Hit& hit) const override;
    bool AnyPiece(const Bounds& near, const std::function<bool(const Convex&)>& call) const override;

    // The capsule in the world. Its ends are the middles of the round caps, so the tips lie one
    // radius further out; for a ball both are the same point.
    struct Line
    {
        Vector3 from;
        Vector3 to;
        float radius;
    };
    Line WorldLine() const;

    float mRadius = 0.5f;
    // With the radius of 0.5 this leaves no straight part: a ball until set otherwise.
    float mHeight = 1;
    Axis mAxis = Axis::y;
    Vector3 mCenter;
};
