// FlockSizeDisplay.h
// The counter of the flock in the upper right corner; those of the resources hang below it. It isn't shown yet.
#pragma once

#include "Engine/Core/Behaviour.h"

class FlockSizeDisplay : public Behaviour
{
public:
    float GetHeight() const { return 0.11f; }
    void DisableFlocksizeDisplay() {}           // each is one request, and ends with its own Enable
    void EnableFlocksizeDisplay() {}
};
