// DragAndTossable.h
// Lets the player carry and throw a loose thing. Nobody can pick one up yet.
#pragma once

#include "Engine/Core/Behaviour.h"

class DragAndTossable : public Behaviour
{
public:
    bool HasInputs() const { return false; }            // the player holds it
};
