// DecayHandler.h
// Wears a prop down with each use until it breaks. Nothing wears out yet.
#pragma once

#include "Engine/Core/Behaviour.h"

class DecayHandler : public Behaviour
{
public:
    virtual bool isDecayed() const { return false; }    // broken or burnt out
    virtual void OnObjectUse(float = 1) {}
};
