/*
 * Holds the vector functions that need a root or an arc tangent. Each one that divides by a length
 * checks it first, so zero vectors don't turn into not-a-number.
 */
#include "Engine/Maths/Vector.h"

#include "Engine/Maths/Maths.h"

static constexpr float kNoDirection = 1e-5f;

Vector2 Normalize(Vector2 v)
{
    const float length = v.magnitude();
    return length > kNoDirection ? v / length : Vector2();
}

Vector3 Normalize(Vector3 v)
{
    const float length = v.magnitude();
    return length > kNoDirection ? v / length : Vector3();
}

float Angle(Vector3 from, Vector3 to)
{
    // The arc tangent stays exact for nearly parallel directions, where the arc cosine loses half its digits.
    return std::atan2(Cross(from, to).magnitude(), Dot(from, to)) * Maths::kRadiansToDegrees;
}

Vector3 MoveTowards(Vector3 from, Vector3 to, float step)
{
    const Vector3 way = to - from;
    const float length = way.magnitude();
    // The test for 0 matters with a negative step, which passes the first test and would divide by
    // 0.
    return length <= step || length == 0 ? to : from + way * (step / length);
}

Vector3 ClampMagnitude(Vector3 v, float length)
{
    const float current = v.magnitude();
    // Only a longer vector is scaled, so one of length 0 is not divided by its length.
    return current > length ? v * (length / current) : v;
}
