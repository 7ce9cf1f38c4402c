// InputCollider.h
// Lets the colliders of this object count for a handler on another one.
#pragma once

#include "Engine/Core/Behaviour.h"

class InputHandler;
class Mesh;

class InputCollider : public Behaviour
{
public:
    Ref<InputHandler> handler;                          // set in the template

    // A child of the object: touched within that shape, the object's own handler gets the press.
    static SceneObject& AddShape(SceneObject& object, Mesh* shape);

private:
    static const ComponentClass<InputCollider> registered;
};
