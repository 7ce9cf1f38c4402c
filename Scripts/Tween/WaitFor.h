// WaitFor.h
#pragma once

#include "Engine/Core/Routine.h"

class WaitFor
{
public:
    static ::Seconds Seconds(float time) { return ::Seconds(time); }        // scaled: it stands still while the game is paused
};
