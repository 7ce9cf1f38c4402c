#include "Engine/Maths/Quaternion.h"

#include "Engine/Maths/Maths.h"

#include <glm/gtc/quaternion.hpp>

static glm::quat ToGlm(Quaternion q)
{
    return { q.w, q.x, q.y, q.z };
}

static Quaternion FromGlm(glm::quat q)
{
    return { q.x, q.y, q.z, q.w };
}

static float Length(Quaternion q)
{
    return std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
}

Quaternion Quaternion::Euler(Vector3 angles)
{
    // The product y * x * z, written out: every animated part of every sheep comes through here each frame.
    const Vector3 half = angles * (Maths::kDegreesToRadians / 2);
    const float sx = std::sin(half.x), cx = std::cos(half.x);
    const float sy = std::sin(half.y), cy = std::cos(half.y);
    const float sz = std::sin(half.z), cz = std::cos(half.z);
    return { cy * sx * cz + sy * cx * sz, sy * cx * cz - cy * sx * sz, cy * cx * sz - sy * sx * cz, cy * cx * cz + sy * sx * sz };
}

Quaternion Quaternion::AngleAxis(float degrees, Vector3 axis)
{
    const Vector3 direction = Normalize(axis);
    if (direction.sqrMagnitude() == 0)
        return identity();
    const double half = degrees * (static_cast<double>(Maths::kPi) / 360);
    const Vector3 v = direction * static_cast<float>(std::sin(half));
    return { v.x, v.y, v.z, static_cast<float>(std::cos(half)) };
}

Quaternion Quaternion::FromTo(Vector3 from, Vector3 to)
{
    const Vector3 a = Normalize(from);
    const Vector3 b = Normalize(to);
    if (a.sqrMagnitude() == 0 || b.sqrMagnitude() == 0)
        return identity();
    const float cosine = Dot(a, b);
    if (cosine > -0.999999f)
    {
        const Vector3 axis = Cross(a, b);
        return Quaternion{ axis.x, axis.y, axis.z, 1 + cosine }.Normalized();
    }
    // Opposite directions: half a turn about anything at right angles to them.
    const Vector3 helper = std::abs(a.x) < 0.7f ? Vector3::right() : Vector3::up();
    return AngleAxis(180, Cross(a, helper));
}

Quaternion Quaternion::Slerp(Quaternion a, Quaternion b, float t)
{
    return FromGlm(glm::slerp(ToGlm(a), ToGlm(b), Clamp01(t))).Normalized();
}

static float ToFullTurn(double radians)
{
    const float degrees = static_cast<float>(radians * (180 / 3.14159265358979323846));
    // What lies that close to 0 is the rounding of the quaternion; as 359.99999 it would look like a full turn.
    return std::abs(degrees) < 1e-5f ? 0 : Repeat(degrees, 360);
}

Vector3 Quaternion::eulerAngles() const
{
    const glm::dmat3 m = glm::mat3_cast(glm::normalize(glm::dquat(w, x, y, z)));    // [column][row]
    const double cosineX = std::hypot(m[0][1], m[1][1]);
    const double angleX = std::atan2(-m[2][1], cosineX);
    // Straight up or down y and z turn about the same axis: all of it goes to y.
    if (cosineX < 3e-4)
        return { ToFullTurn(angleX), ToFullTurn(std::atan2(-m[0][2], m[0][0])), 0 };
    return { ToFullTurn(angleX), ToFullTurn(std::atan2(m[2][0], m[2][2])), ToFullTurn(std::atan2(m[0][1], m[1][1])) };
}

Quaternion Quaternion::Normalized() const
{
    const float length = Length(*this);
    return length > 0 ? Quaternion{ x / length, y / length, z / length, w / length } : identity();
}

Quaternion Quaternion::operator*(Quaternion o) const
{
    return { w * o.x + x * o.w + y * o.z - z * o.y, w * o.y + y * o.w + z * o.x - x * o.z, w * o.z + z * o.w + x * o.y - y * o.x,
             w * o.w - x * o.x - y * o.y - z * o.z };
}

Vector3 Quaternion::operator*(Vector3 v) const
{
    const Vector3 axis(x, y, z);
    const Vector3 t = Cross(axis, v) * 2;
    return v + t * w + Cross(axis, t);
}

bool Quaternion::operator==(Quaternion o) const
{
    // q and -q are the same rotation.
    const float sign = x * o.x + y * o.y + z * o.z + w * o.w < 0 ? -1.f : 1.f;
    const Quaternion d{ x - sign * o.x, y - sign * o.y, z - sign * o.z, w - sign * o.w };
    return d.x * d.x + d.y * d.y + d.z * d.z + d.w * d.w < 1e-10f;
}

float Angle(Quaternion a, Quaternion b)
{
    const Quaternion turn = a.Inverse() * b;
    return 2 * std::atan2(Vector3(turn.x, turn.y, turn.z).magnitude(), std::abs(turn.w)) * Maths::kRadiansToDegrees;
}
