// Physics.h
// What a ray hits and what lies near a point. Queries see triggers too, and everything as it is at the
// moment of the call; they pass over disabled, inactive and parked colliders, and over those in which a ray starts.
//
// The order of answers is fixed: rays by distance, then age of the collider; spheres by age.
#pragma once

#include "Engine/Physics/Collider.h"
#include "Engine/Physics/Layers.h"

#include <vector>

class Physics
{
public:
    static bool Ray(const ::Ray& ray, float length, uint32_t mask, Hit& hit);          // the nearest
    static std::vector<Hit> RayAll(const ::Ray& ray, float length, uint32_t mask = Layers::kAll);
    static std::vector<Collider*> Sphere(Vector3 center, float radius, uint32_t mask = Layers::kAll);
    static bool AnyInSphere(Vector3 center, float radius, uint32_t mask = Layers::kAll);

    // For those who integrate their own fall.
    static constexpr Vector3 Gravity() { return { 0, -9.81f, 0 }; }
};
