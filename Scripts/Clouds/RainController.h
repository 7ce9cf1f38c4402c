// RainController.h
// Lets a cloud rain. It stays dry yet.
#pragma once

#include "Engine/Core/Behaviour.h"

namespace Cloud
{
class RainController : public Behaviour
{
public:
    void StartRain(float) {}                                // seconds
    void StopRain() {}
};
}
