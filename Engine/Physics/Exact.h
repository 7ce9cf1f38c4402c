// Exact.h
// A vector in double, for tests between shapes that lie exactly on each other.
#pragma once

#include "Engine/Maths/Matrix4.h"

// Holds a float vector's values in double without loss; ToVector is where they are rounded back to
// float. The constructor from Vector3 is implicit, but + and - need an Exact on their left: two
// Vector3 subtracted first have already been rounded in float.
struct Exact
{
    double x = 0;
    double y = 0;
    double z = 0;

    constexpr Exact() = default;
    constexpr Exact(double x, double y, double z) : x(x), y(y), z(z) {}
    constexpr Exact(Vector3 v) : x(v.x), y(v.y), z(v.z) {}

    constexpr Exact operator+(Exact o) const { return { x + o.x, y + o.y, z + o.z }; }
    constexpr Exact operator-(Exact o) const { return { x - o.x, y - o.y, z - o.z }; }
    constexpr Exact operator*(double f) const { return { x * f, y * f, z * f }; }
    constexpr Exact operator-() const { return { -x, -y, -z }; }
    constexpr double sqrLength() const { return x * x + y * y + z * z; }
    double length() const { return std::sqrt(sqrLength()); }
    Vector3 ToVector() const { return { static_cast<float>(x), static_cast<float>(y), static_cast<float>(z) }; }

    // In a local-to-world matrix, columns 0 to 2 are the object's axes in the world, and their
    // lengths are its scales.
    static Exact Column(const Matrix4& matrix, int column) { return { matrix.m[0][column], matrix.m[1][column], matrix.m[2][column] }; }
};

constexpr double Dot(Exact a, Exact b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
constexpr Exact Cross(Exact a, Exact b) { return { a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x }; }
