// Body.h
// Marks an object whose colliders belong together and report contacts. Nothing pushes or pulls it:
// whoever moves the object also lets it fall.
#pragma once

#include "Engine/Core/Component.h"

class Body final : public Component
{
private:
    void SwitchedOn() override;
    void SwitchedOff() override;
    static const ComponentClass<Body> registered;
};
