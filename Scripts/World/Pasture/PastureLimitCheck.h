// PastureLimitCheck.h
// Lets an object take part in the pasture only while it lies between the bought limits.
#pragma once

#include "Engine/Core/Behaviour.h"

class PastureLimitCheck : public Behaviour
{
public:
    bool isOutsidePasture = false;

    // Takes the object into the pasture.
    void CheckInsideLimits();

private:
    static const ComponentClass<PastureLimitCheck> registered;
};
