// Vector.h
// Points, directions and sizes. Left-handed: x right, y up, z away from the viewer.
#pragma once

#include <cmath>

// A plain pair of floats, passed and returned by value. The compound operators go through the
// simple ones, so a change to the arithmetic belongs in those.
struct Vector2
{
    float x = 0;
    float y = 0;

    constexpr Vector2() = default;
    constexpr Vector2(float x, float y) : x(x), y(y) {}

    constexpr Vector2 operator+(Vector2 o) const { return { x + o.x, y + o.y }; }
    constexpr Vector2 operator-(Vector2 o) const { return { x - o.x, y - o.y }; }
    constexpr Vector2 operator*(Vector2 o) const { return { x * o.x, y * o.y }; }
    constexpr Vector2 operator*(float f) const { return { x * f, y * f }; }
    // The divisor isn't checked: 0 gives infinity or not-a-number. Use normalized() where the
    // length may be 0.
    constexpr Vector2 operator/(float f) const { return { x / f, y / f }; }
    constexpr Vector2 operator-() const { return { -x, -y }; }
    Vector2& operator+=(Vector2 o) { return *this = *this + o; }
    Vector2& operator-=(Vector2 o) { return *this = *this - o; }
    Vector2& operator*=(float f) { return *this = *this * f; }
    Vector2& operator/=(float f) { return *this = *this / f; }

    // Equal means nearly the same: the squared difference lies below 1e-10.
    constexpr bool operator==(Vector2 o) const { return (*this - o).sqrMagnitude() < 1e-10f; }

    // Needs no root, so it is the cheaper way to compare lengths; compare it with the square of
    // the limit.
    constexpr float sqrMagnitude() const { return x * x + y * y; }
    float magnitude() const { return std::sqrt(sqrMagnitude()); }
    Vector2 normalized() const;

    static constexpr Vector2 zero() { return {}; }
    static constexpr Vector2 one() { return { 1, 1 }; }
};

// Three floats that convert to and from Vector2 without a cast. Going to Vector2 and back loses z,
// which returns as 0.
struct Vector3
{
    float x = 0;
    float y = 0;
    float z = 0;

    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    constexpr Vector3(Vector2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
    // Implicit: a Vector3 handed to something that takes a Vector2 silently drops its z.
    constexpr operator Vector2() const { return { x, y }; }

    constexpr Vector3 operator+(Vector3 o) const { return { x + o.x, y + o.y, z + o.z }; }
    constexpr Vector3 operator-(Vector3 o) const { return { x - o.x, y - o.y, z - o.z }; }
    constexpr Vector3 operator*(float f) const { return { x * f, y * f, z * f }; }
    constexpr Vector3 operator/(float f) const { return { x / f, y / f, z / f }; }
    constexpr Vector3 operator-() const { return { -x, -y, -z }; }
    Vector3& operator+=(Vector3 o) { return *this = *this + o; }
    Vector3& operator-=(Vector3 o) { return *this = *this - o; }
    Vector3& operator*=(float f) { return *this = *this * f; }
    Vector3& operator/=(float f) { return *this = *this / f; }
    // Equal within a distance of 1e-5: a gap of 1e-6 squares to 1e-12 and passes, one of 2e-5
    // squares to 4e-10 and fails. Equality doesn't carry over a chain of near neighbours, so don't
    // use it for sorting or hashing.
    constexpr bool operator==(Vector3 o) const { return (*this - o).sqrMagnitude() < 1e-10f; }

    constexpr float sqrMagnitude() const { return x * x + y * y + z * z; }
    float magnitude() const { return std::sqrt(sqrMagnitude()); }
    Vector3 normalized() const;

    static constexpr Vector3 zero() { return {}; }
    static constexpr Vector3 one() { return { 1, 1, 1 }; }
    static constexpr Vector3 right() { return { 1, 0, 0 }; }
    static constexpr Vector3 left() { return { -1, 0, 0 }; }
    static constexpr Vector3 up() { return { 0, 1, 0 }; }
    static constexpr Vector3 down() { return { 0, -1, 0 }; }
    static constexpr Vector3 forward() { return { 0, 0, 1 }; }
    static constexpr Vector3 back() { return { 0, 0, -1 }; }
};

// Storage only: it has no arithmetic, and w starts at 0 like the rest.
struct Vector4
{
    float x = 0;
    float y = 0;
    float z = 0;
    float w = 0;
};

constexpr Vector2 operator*(float f, Vector2 v) { return v * f; }
constexpr Vector3 operator*(float f, Vector3 v) { return v * f; }

constexpr float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
// For two vectors of length 1 this is the cosine of the angle between them: 1 when they agree, 0
// at right angles, -1 when opposite.
constexpr float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
// At right angles to both inputs, and zero when they are parallel. The order decides the sign:
// right with up gives forward, up with right gives back.
constexpr Vector3 Cross(Vector3 a, Vector3 b) { return { a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x }; }
constexpr Vector3 Multiply(Vector3 a, Vector3 b) { return { a.x * b.x, a.y * b.y, a.z * b.z }; }   // each axis on its own
inline float Distance(Vector2 a, Vector2 b) { return (a - b).magnitude(); }
inline float Distance(Vector3 a, Vector3 b) { return (a - b).magnitude(); }

// Lengths up to 1e-5 have no direction: the result is zero.
Vector2 Normalize(Vector2 v);
Vector3 Normalize(Vector3 v);
// Defined down here because Normalize has to be declared first.
inline Vector2 Vector2::normalized() const { return Normalize(*this); }
inline Vector3 Vector3::normalized() const { return Normalize(*this); }

// The inputs need not have length 1, since both lengths cancel out. The result has no sign, so it
// doesn't tell which way to turn.
float Angle(Vector3 from, Vector3 to);                              // degrees, 0..180
// Lands exactly on the target once it is within step, so repeated calls arrive without
// overshooting.
Vector3 MoveTowards(Vector3 from, Vector3 to, float step);
// Shortens but never lengthens, keeping the direction: (3, 4, 0) held to 2.5 becomes (1.5, 2, 0).
Vector3 ClampMagnitude(Vector3 v, float length);
// Chosen per axis, so the result may be neither input: (1, 5, 0) and (3, 2, 0) give (1, 2, 0).
constexpr Vector3 Min(Vector3 a, Vector3 b) { return { a.x < b.x ? a.x : b.x, a.y < b.y ? a.y : b.y, a.z < b.z ? a.z : b.z }; }
constexpr Vector3 Max(Vector3 a, Vector3 b) { return { a.x > b.x ? a.x : b.x, a.y > b.y ? a.y : b.y, a.z > b.z ? a.z : b.z }; }
