// ActivateParticlesByValue.h
// An effect that grows with a value, such as the snow behind a ball with its speed. Nothing of it is seen yet.
#pragma once

#include "Engine/Core/Behaviour.h"

class ActivateParticlesByValue : public Behaviour
{
public:
    void SetValue(float) {}
    void StopAndDestroy() {}                            // when its last particles are gone
};
