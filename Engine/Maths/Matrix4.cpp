/*
 * Builds, multiplies, applies and inverts 4x4 matrices in double. glm supplies the rotations,
 * projections and regular inverses, and ToGlm and FromGlm swap between its [column][row] order and
 * the [row][column] order of m. Vectors come in as float, are transformed in double and rounded
 * only at the end. Inverse keeps projections apart from ordinary transforms, whose 3x3 part may be
 * flattened and still gets a usable result.
 */
#include "Engine/Maths/Matrix4.h"

#include <glm/gtc/matrix_transform.hpp>
#include <glm/gtc/quaternion.hpp>

static glm::dmat4 ToGlm(const Matrix4& matrix)
{
    glm::dmat4 result;
    for (int row = 0; row < 4; ++row)
        for (int column = 0; column < 4; ++column)
            result[column][row] = matrix.m[row][column];
    return result;
}

static Matrix4 FromGlm(const glm::dmat4& matrix)
{
    Matrix4 result;
    for (int row = 0; row < 4; ++row)
        for (int column = 0; column < 4; ++column)
            result.m[row][column] = matrix[column][row];
    return result;
}

static glm::dvec4 Transform(const Matrix4& matrix, Vector3 p, double w)
{
    const auto row = [&](int i)
    { return matrix.m[i][0] * p.x + matrix.m[i][1] * p.y + matrix.m[i][2] * p.z + matrix.m[i][3] * w; };
    return { row(0), row(1), row(2), row(3) };
}

static Vector3 ToVector(const glm::dvec4& v)
{
    return { static_cast<float>(v.x), static_cast<float>(v.y), static_cast<float>(v.z) };
}

Matrix4 Matrix4::TRS(Vector3 position, Quaternion rotation, Vector3 scale)
{
    const glm::dquat turn(rotation.w, rotation.x, rotation.y, rotation.z);
    const double length = glm::length(turn);
    // mat4_cast expects length 1; another length would distort the matrix. A quaternion of length
    // 0 counts as no rotation.
    glm::dmat4 result = length > 0 ? glm::mat4_cast(turn / length) : glm::dmat4(1);
    // Each column is the image of one axis, so scaling columns applies the scale before the
    // rotation. The position goes in last and is touched by neither.
    result[0] *= scale.x;
    result[1] *= scale.y;
    result[2] *= scale.z;
    result[3] = { position.x, position.y, position.z, 1 };
    return FromGlm(result);
}

Matrix4 Matrix4::Translate(Vector3 offset)
{
    return TRS(offset, Quaternion::identity(), Vector3::one());
}

Matrix4 Matrix4::Scale(Vector3 scale)
{
    return TRS(Vector3::zero(), Quaternion::identity(), scale);
}

Matrix4 Matrix4::Orthographic(double left, double right, double bottom, double top, double nearPlane, double farPlane)
{
    // LH_NO: z grows away from the viewer and depth ends up in -1..1.
    return FromGlm(glm::orthoLH_NO(left, right, bottom, top, nearPlane, farPlane));
}

Matrix4 Matrix4::Perspective(double fieldOfView, double aspect, double nearPlane, double farPlane)
{
    return FromGlm(glm::perspectiveLH_NO(glm::radians(fieldOfView), aspect, nearPlane, farPlane));
}

Matrix4 Matrix4::operator*(const Matrix4& o) const
{
    // With column vectors the right-hand matrix acts first: (a * b).Point(p) is a applied to b's
    // result.
    Matrix4 result;
    for (int row = 0; row < 4; ++row)
        for (int column = 0; column < 4; ++column)
            result.m[row][column] = m[row][0] * o.m[0][column] + m[row][1] * o.m[1][column] + m[row][2] * o.m[2][column] + m[row][3] * o.m[3][column];
    return result;
}

Vector3 Matrix4::Point(Vector3 p) const
{
    return ToVector(Transform(*this, p, 1));
}

Vector3 Matrix4::ProjectPoint(Vector3 p) const
{
    const glm::dvec4 v = Transform(*this, p, 1);
    return v.w == 0 ? Vector3() : ToVector(v / v.w);
}

Vector3 Matrix4::Direction(Vector3 v) const
{
    // A w of 0 leaves out the translation column; rotation and scale still apply.
    return ToVector(Transform(*this, v, 0));
}

// For a matrix whose axes don't span the space any more: the smallest vector that comes closest to the wanted
// one, by the characteristic polynomial of A * transposed(A).
static glm::dmat3 FlattenedInverse(const glm::dmat3& a)
{
    const glm::dmat3 transposed = glm::transpose(a);
    const glm::dmat3 b = a * transposed;
    const double trace = b[0][0] + b[1][1] + b[2][2];
    if (trace == 0)
        return glm::dmat3(0);
    // The sum of the 2x2 minors along the diagonal. With scales 2, 3 and 0, b has 4, 9, 0 on its
    // diagonal, trace is 13 and minors 36; the result is 2 * 9 / 36 = 1/2, 3 * 4 / 36 = 1/3 and 0.
    const double minors = b[0][0] * b[1][1] - b[0][1] * b[1][0] + b[0][0] * b[2][2] - b[0][2] * b[2][0] + b[1][1] * b[2][2] - b[1][2] * b[2][1];
    if (minors <= 1e-24 * trace * trace)
        return transposed / trace;                                      // one axis left
    return transposed * (glm::dmat3(trace) - b) / minors;               // two axes left
}

static glm::dmat3 LinearInverse(const glm::dmat3& a)
{
    // The product of the lengths is the largest determinant such axes can have. Three axes of
    // length 1e-5 at right angles give 1e-15 for both, a ratio of 1, so they count as regular.
    const double size = glm::length(a[0]) * glm::length(a[1]) * glm::length(a[2]);
    const double determinant = glm::determinant(a);
    // Compared with the axes' lengths: a very small object still has an inverse.
    return std::abs(determinant) > 1e-12 * size ? glm::inverse(a) : FlattenedInverse(a);
}

Matrix4 Matrix4::Inverse() const
{
    const glm::dmat4 matrix = ToGlm(*this);
    if (m[3][0] != 0 || m[3][1] != 0 || m[3][2] != 0 || m[3][3] != 1)   // a projection
        return glm::determinant(matrix) == 0 ? Scale(Vector3::zero()) : FromGlm(glm::inverse(matrix));

    const glm::dmat3 linear = LinearInverse(glm::dmat3(matrix));
    glm::dmat4 result(linear);
    // Undoing p = A * x + t gives x = inverse(A) * p - inverse(A) * t; the second term is the new
    // translation.
    result[3] = glm::dvec4(-(linear * glm::dvec3(matrix[3])), 1);
    return FromGlm(result);
}

void Matrix4::ToFloats(float out[16]) const
{
    for (int column = 0; column < 4; ++column)
        for (int row = 0; row < 4; ++row)
            out[column * 4 + row] = static_cast<float>(m[row][column]);
}
