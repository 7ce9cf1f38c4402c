// DekoGrass.h
// A group of tufts that ducks into the ground while something stands on it.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

class DekoGrass : public Behaviour
{
public:
    void Hide();                                        // something comes to stand on it; each ends with its own Show
    void Show();

protected:
    void Start() override;

private:
    static const ComponentClass<DekoGrass> registered;
    void MoveTowards(float direction);
    Routine Move(float direction);
    void ShowPictures(bool shown);

    int mCovers = 0;                                    // things that stand on it
    float mProgress = 1;                                // 1: fully shown
    Vector3 mDefaultPosition;
    RoutineHandle mMotion;
};
