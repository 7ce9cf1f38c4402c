// GlobalOffset.h
// Moves its object once by the scene's common shift.
#pragma once

#include "Engine/Core/Behaviour.h"

class GlobalOffset : public Behaviour
{
protected:
    void Start() override;

private:
    static const ComponentClass<GlobalOffset> registered;
};
