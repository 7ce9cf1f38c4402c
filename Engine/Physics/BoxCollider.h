// BoxCollider.h
#pragma once

#include "Engine/Physics/Collider.h"

// Keeps a box in the object's own units, a cube of side 1 until set otherwise. The setters report
// changes to the grid, while bounds, rays and touch tests read both fields afresh.
class BoxCollider final : public Collider
{
public:
    Vector3 size() const { return mSize; }
    void setSize(Vector3 size);                 // a flat box (depth 0) is hit too
    Vector3 center() const { return mCenter; }
    void setCenter(Vector3 center);

private:
    static const ComponentClass<BoxCollider> registered;
    Bounds WorldBounds() const override;
    bool RayHits(const ::Ray& ray, float length, Hit& hit) const override;
    bool AnyPiece(const Bounds& near, const std::function<bool(const Convex&)>& call) const override;

    Vector3 mSize = Vector3::one();
    Vector3 mCenter;
};
