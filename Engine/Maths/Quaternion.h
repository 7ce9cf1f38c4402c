// Quaternion.h
// A rotation. A positive turn about z is counter-clockwise on the screen.
#pragma once

#include "Engine/Maths/Vector.h"

struct Quaternion
{
    float x = 0;
    float y = 0;
    float z = 0;
    float w = 1;

    static constexpr Quaternion identity() { return {}; }
    // Degrees, applied z first, then x, then y.
    static Quaternion Euler(Vector3 angles);
    static Quaternion Euler(float x, float y, float z) { return Euler(Vector3(x, y, z)); }
    static Quaternion AngleAxis(float degrees, Vector3 axis);
    static Quaternion FromTo(Vector3 from, Vector3 to);
    static Quaternion Slerp(Quaternion a, Quaternion b, float t);

    Vector3 eulerAngles() const;            // each in [0, 360)
    Quaternion Inverse() const { return { -x, -y, -z, w }; }
    Quaternion Normalized() const;

    Quaternion operator*(Quaternion o) const;
    Vector3 operator*(Vector3 v) const;
    bool operator==(Quaternion o) const;
};

float Angle(Quaternion a, Quaternion b);
