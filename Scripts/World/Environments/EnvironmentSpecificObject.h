// EnvironmentSpecificObject.h
// A component that exists only in some environments: the tumbleweed of the Wild West.
#pragma once

#include "Engine/Core/Behaviour.h"

class EnvironmentSpecificObject : public Behaviour
{
public:
    virtual void Initialze(bool isGameStart) = 0;       // false: the player came here from another environment
    virtual void OnChanged() = 0;                       // the player leaves; the component ends after it

private:
    static const ComponentClass<EnvironmentSpecificObject> registered;
};
