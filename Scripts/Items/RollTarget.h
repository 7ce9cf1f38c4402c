// RollTarget.h
// A part of a prop that swings when a sheep rolls into it.
#pragma once

#include "Engine/Core/Behaviour.h"

class RollTarget : public Behaviour
{
public:
    void Bounce(bool fromRight);                        // a second hit begins it anew

private:
    static const ComponentClass<RollTarget> registered;
    Routine Swing(std::string state);

    std::string bounceFromRightAnimation;               // states of its animator; set in the template
    std::string bounceFromLeftAnimation;
    std::string defaultAnimation;
    RoutineHandle mSwing;
};
