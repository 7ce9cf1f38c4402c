// RollTarget.h
// A part of a prop that swings when a sheep rolls into it.
#pragma once

#include "Engine/Core/Behaviour.h"

class RollTarget : public Behaviour
{
public:
    void Bounce(bool fromRight);                        // a second hit begins it anew
    std::string defaultAnimation;                       // the state that it's in otherwise; set in the template, as the next ones

private:
    static const ComponentClass<RollTarget> registered;
    Routine Swing(std::string state);

    std::string bounceFromRightAnimation;
    std::string bounceFromLeftAnimation;
    RoutineHandle mSwing;
};
