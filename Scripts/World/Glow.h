// Glow.h
// Turns slowly and swells and shrinks, also while the game is paused: light that is alive.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

class Glow : public Behaviour
{
protected:
    void Start() override;
    void Update() override;

private:
    static const ComponentClass<Glow> registered;

    Ref<Transform> glowTransform;                       // itself unless the template names another one
    float mTimer = 0;                                   // seconds
    Vector3 defaultScale;
    float defaultRotationX = 0;                         // degrees
};
