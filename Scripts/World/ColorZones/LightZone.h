// LightZone.h
// The light around a fire, which warms as well. It doesn't shine yet.
#pragma once

#include "Engine/Core/Behaviour.h"

class LightZone : public Behaviour
{
public:
    float heat = 0;                                     // per second; 0 while the fire is out
};
