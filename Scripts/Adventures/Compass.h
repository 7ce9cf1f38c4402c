// Compass.h
// On a prop that looks for a treasure: its needle points there from where the prop was put down.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

class Transform;

class Compass : public Behaviour
{
public:
    void UpdateAngle(Vector2 targetPosition);               // world x and z

private:
    static const ComponentClass<Compass> registered;

    Ref<Transform> needle;                                  // set in the template; drawn pointing to the left
    Ref<Transform> needleShadow;
    Ref<Transform> root;                                    // the prop's
};
