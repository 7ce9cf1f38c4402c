// Matrix4.h
// Column vectors, in double: sprites of one object are layered by steps down to 1e-7.
#pragma once

#include "Engine/Maths/Quaternion.h"

struct Matrix4
{
    double m[4][4] = { { 1, 0, 0, 0 }, { 0, 1, 0, 0 }, { 0, 0, 1, 0 }, { 0, 0, 0, 1 } };    // [row][column]

    static Matrix4 TRS(Vector3 position, Quaternion rotation, Vector3 scale);
    static Matrix4 Translate(Vector3 offset);
    static Matrix4 Scale(Vector3 scale);
    static Matrix4 Orthographic(double left, double right, double bottom, double top, double nearPlane, double farPlane);
    static Matrix4 Perspective(double fieldOfView, double aspect, double nearPlane, double farPlane);   // vertical, degrees

    Matrix4 operator*(const Matrix4& o) const;
    Vector3 Point(Vector3 p) const;             // rows 0 to 2, without the division by w
    Vector3 ProjectPoint(Vector3 p) const;      // with the division by w
    Vector3 Direction(Vector3 v) const;

    // A flattened matrix has no inverse: the lost axes come back as 0, never as not-a-number.
    Matrix4 Inverse() const;
    void ToFloats(float out[16]) const;         // column by column, as shaders take it
};
