// HandleDekoGrass.h
// On whatever stands on the pasture: the tufts below it duck away as long as it is there.
#pragma once

#include "Engine/Core/Behaviour.h"

#include <vector>

class DekoGrass;

class HandleDekoGrass : public Behaviour
{
public:
    void LookBelow();                           // it does so by itself, but the grass may come later
    void Follow();                              // the thing was moved

protected:
    void Enabled() override;
    void Disabled() override;

private:
    static const ComponentClass<HandleDekoGrass> registered;
    Routine HideGrass();

    float range = 1;
    std::vector<Ref<DekoGrass>> mHidden;
};
