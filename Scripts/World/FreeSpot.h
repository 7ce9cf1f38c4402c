// FreeSpot.h
// Where something new finds room around a place: seeds, puddles, treasures.
#pragma once

#include "Engine/Maths/Vector.h"

#include <functional>
#include <optional>

class Collider;

class FreeSpot
{
public:
    // A random spot on the pasture's ground, no further away than the radius. None: something stands there already
    // that doesn't make room.
    static std::optional<Vector3> Try(Vector3 center, float radius, const std::function<bool(const Collider&)>& makesRoom = {});
    // Neither sheep nor things are that near.
    static bool IsFree(Vector3 spot, float radius, const std::function<bool(const Collider&)>& makesRoom = {});
};
