// SideObstacle.h
// A prop that a sheep runs into from the side while it flies, rolls or slides.
#pragma once

#include "Engine/Maths/Vector.h"

#include <optional>

class Collider;
class SheepMover;

class SideObstacle
{
public:
    // Where a sheep of that width, moving to the right when 'speed' is above 0, comes to a stop: its x. None: it doesn't touch it.
    static std::optional<float> FindStop(const Collider& obstacle, Vector3 center, float width, float speed);

    // Puts a sheep that is on the ground back beside what it ran into. False: nothing is in its way.
    static bool SetBack(SheepMover& sheep, float speed);
};
