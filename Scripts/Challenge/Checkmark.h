// Checkmark.h
// Pops up where something was done that a challenge or a tutorial asked for.
#pragma once

#include "Engine/Maths/Vector.h"

class Checkmark
{
public:
    static constexpr Vector3 OFFSET_SHEEP{ 0, 1, 0 };
    static constexpr Vector3 OFFSET_PLANT{ 0, 0.5f, 0 };
};
