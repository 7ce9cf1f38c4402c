// RollTarget.h
// A part of a prop that swings when a sheep rolls into it. None does yet.
#pragma once

#include "Engine/Core/Behaviour.h"

class RollTarget : public Behaviour
{
public:
    void Bounce(bool) {}                                // whether it was hit from the right
};
