// Convex.h
// A solid between points, thickened by a radius. One point is a ball, two are a capsule, eight corners a box.
#pragma once

#include "Engine/Maths/Geometry.h"

#include <span>

struct Hit;

struct Convex
{
    std::span<const Vector3> points;
    float radius = 0;
};

bool Touch(const Convex& a, const Convex& b);
// Where a ray meets it first; false also when the ray starts inside.
bool Meets(const Ray& ray, float length, const Convex& shape, Hit& hit);
