// Maths.h
// Numbers: clamping, blending, rounding. Angles are in degrees everywhere.
#pragma once

#include "Engine/Maths/Vector.h"

#include <cstdint>

namespace Maths
{
inline constexpr float kPi = 3.14159265358979f;
inline constexpr float kDegreesToRadians = kPi / 180;
inline constexpr float kRadiansToDegrees = 180 / kPi;
inline constexpr float kInfinity = __builtin_huge_valf();
}

template <class T> constexpr T Clamp(T value, T low, T high) { return value < low ? low : (high < value ? high : value); }
constexpr float Clamp01(float value) { return value < 0 ? 0 : (value > 1 ? 1 : value); }

// Blends from a to b; t is clamped to 0..1.
constexpr float Lerp(float a, float b, float t) { return a + (b - a) * Clamp01(t); }
constexpr Vector2 Lerp(Vector2 a, Vector2 b, float t) { return a + (b - a) * Clamp01(t); }
constexpr Vector3 Lerp(Vector3 a, Vector3 b, float t) { return a + (b - a) * Clamp01(t); }
constexpr float LerpUnclamped(float a, float b, float t) { return a + (b - a) * t; }
constexpr float InverseLerp(float a, float b, float value) { return a == b ? 0 : Clamp01((value - a) / (b - a)); }

constexpr float Sign(float value) { return value < 0 ? -1.f : 1.f; }       // of 0 it is 1
float MoveTowards(float from, float to, float step);
float Repeat(float value, float length);                                    // 0 <= result < length
float DeltaAngle(float from, float to);                                     // -180..180
float LerpAngle(float from, float to, float t);
float SmoothStep(float a, float b, float t);
bool Approximately(float a, float b);

int RoundEven(float value);                                                 // the nearest whole number, halves to the even one
int FloorToInt(float value);
int CeilToInt(float value);
