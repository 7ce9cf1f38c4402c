// DekoGrass.h
// A group of tufts that ducks into the ground while something stands on it.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

class DekoGrass : public Behaviour
{
public:
    void Hide() { MoveTowards(-1); }
    void Show() { MoveTowards(1); }

protected:
    void Start() override;

private:
    static const ComponentClass<DekoGrass> registered;
    void MoveTowards(float direction);
    Routine Move(float direction);
    void ShowPictures(bool shown);

    float mProgress = 1;                                // 1: fully shown
    Vector3 mDefaultPosition;
    RoutineHandle mMotion;
};
