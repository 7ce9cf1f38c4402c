// WorldConstraints.h
// How large the world is: the pasture in which everything lives, the ground around it, and the slope on which
// the clouds drift.
//
// All corners are (x, z): their y is the depth.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

class WorldConstraints : public Behaviour
{
public:
    Vector2 worldMin = { -10, 0 };              // the pasture; its sides move out as the player widens it
    Vector2 worldMax = { 10, 10 };
    Vector2 groundMin = { -15, -5 };            // the ground
    Vector2 groundMax = { 15, 10 };
    float cloudFrontHeight = 2;                 // of the clouds at the front and at the back of the pasture
    float cloudBackHeight = 6;

    Vector3 ClampToBounds(Vector3 position) const;          // into the pasture, at the same height
    bool IsInWorldBounds(Vector3 position) const;           // not on its border

    // The clouds' height rises evenly with the depth.
    float GetCloudLayerGradient() const;
    float GetCloudLayerBase() const;                        // at depth 0
    float GetCloudLayerHeight(float z) const;

private:
    static const ComponentClass<WorldConstraints> registered;
};
