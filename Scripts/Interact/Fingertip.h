// Fingertip.h
// A finger needs some room: what is smaller on this very screen, however far away it stands, can be touched as if it
// had the size of a fingertip.
#pragma once

#include "Engine/Maths/Vector.h"

#include <optional>
#include <utility>

class Collider;

namespace Fingertip
{
constexpr float SIZE = 7;                                       // millimetres

float Pixels();                                                 // of its size
std::pair<Vector2, Vector2> BoxOf(const Collider& collider);    // on the screen: its lower left and its upper right corner
// How far beside a small thing the finger is, in pixels. None when it's too far away, or the thing is large enough.
std::optional<float> DistanceTo(const Collider& collider, Vector2 finger);
}
