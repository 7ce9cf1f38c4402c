// SphereCollider.h
#pragma once

#include "Engine/Physics/Collider.h"

// Stays round: the largest of the object's scales counts.
class SphereCollider final : public Collider
{
public:
    float radius() const { return mRadius; }
    void setRadius(float radius);
    Vector3 center() const { return mCenter; }
    void setCenter(Vector3 center);

private:
    static const ComponentClass<SphereCollider> registered;
    // Private here, so other code reaches these queries through Collider's interface.
    Bounds WorldBounds() const override;
    bool RayHits(const ::Ray& ray, float length, Hit& hit) const override;
    bool AnyPiece(const Bounds& near, const std::function<bool(const Convex&)>& call) const override;
    float WorldRadius() const;

    // Measured before the object's scale is applied: 0.5 makes a ball one unit across while the
    // scale is 1.
    float mRadius = 0.5f;
    Vector3 mCenter;
};
