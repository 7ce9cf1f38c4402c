// LightMeshGenerator.h
// The pool of light that a fire or a lamp lays on the ground. Nothing shines yet.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

class LightMeshGenerator : public Behaviour
{
public:
    Vector2 shadowSize{ 1, 1 };
    Vector2 shadowAnchor{ 0.5f, 0.5f };                 // the part of it that lies below the thing
};
