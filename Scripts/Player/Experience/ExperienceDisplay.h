// ExperienceDisplay.h
// The player's level and the bar of experience at the top of the screen. There is none yet, only its place.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

class ExperienceDisplay : public Behaviour
{
public:
    void MoveOutOfScreen(bool) {}               // each is one request, and ends with its own return

    // Where it rests, in the screen or out of it; what hangs below it asks, too.
    Vector3 GetTargetPosition(bool isOutOfScreen) const;

private:
    static const ComponentClass<ExperienceDisplay> registered;
};
