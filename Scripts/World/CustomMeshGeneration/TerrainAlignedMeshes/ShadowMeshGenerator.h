// ShadowMeshGenerator.h
// The soft shadow that a thing casts on the ground below it. Nothing casts one yet.
#pragma once

#include "Engine/Core/Behaviour.h"

class ShadowMeshGenerator : public Behaviour
{
};
