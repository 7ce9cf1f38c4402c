// MoveToGround.h
// Keeps its object on the ground, wherever it is moved.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

class MoveToGround : public Behaviour
{
protected:
    void Enabled() override { mLastPosition = {}; }
    void Update() override;

private:
    static const ComponentClass<MoveToGround> registered;

    Vector3 mLastPosition;
};
