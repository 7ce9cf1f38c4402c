// ColliderData.h
// A box that a sheep gets as collider when it starts.
#pragma once

#include "Engine/Maths/Vector.h"

struct ColliderData
{
    Vector3 size;
    Vector3 center;
};
