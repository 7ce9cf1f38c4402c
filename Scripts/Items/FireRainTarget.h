// FireRainTarget.h
// Heavy rain puts a fire out.
#pragma once

#include "Scripts/Clouds/RainTarget.h"

class FireController;

class FireRainTarget : public RainTarget
{
protected:
    void Start() override;
    void Update() override;
    // Reaching the maximum does nothing to a fire by itself; what rain does to it happens in
    // OnDrench.
    void OnMaxRainAmountReached() override {}
    void OnDrench() override;

private:
    static const ComponentClass<FireRainTarget> registered;

    Ref<FireController> mFireController;
};
