// RotateByWind.h
// Sails and pinwheels: the wind turns them, and they follow it slowly.
#pragma once

#include "Engine/Core/Behaviour.h"

class RotateByWind : public Behaviour
{
public:
    void Rotate(float angle);                           // degrees

protected:
    void Update() override;

private:
    static const ComponentClass<RotateByWind> registered;

    float acceleration = 1;                             // per second; set in the template, as the next two
    float maxSpeedFactor = 1;                           // degrees per second for each unit of wind
    bool updateOnPause = false;
    float mRotation = 0;                                // how much wind it has taken up
};
