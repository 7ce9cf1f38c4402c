// FreeSpot.h
// Where something new finds room around a place: seeds, puddles, treasures.
#pragma once

#include "Engine/Maths/Vector.h"

#include <optional>

class FreeSpot
{
public:
    // A random spot on the pasture's ground, no further away than the radius. None: something stands there already.
    static std::optional<Vector3> Try(Vector3 center, float radius);
    static bool IsFree(Vector3 spot, float radius);         // neither sheep nor things are that near
};
