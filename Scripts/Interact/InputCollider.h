// InputCollider.h
// Lets the colliders of this object count for a handler on another one.
#pragma once

#include "Engine/Core/Behaviour.h"

class InputHandler;

class InputCollider : public Behaviour
{
public:
    Ref<InputHandler> handler;                          // set in the template

private:
    static const ComponentClass<InputCollider> registered;
};
