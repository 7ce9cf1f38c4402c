// PlantRainTarget.h
// Rain lets seedlings grow faster, and flowers have new petals sooner.
#pragma once

#include "Scripts/Clouds/RainTarget.h"

class GrowingObject;
class ResourceSpawner;

class PlantRainTarget : public RainTarget
{
protected:
    void Start() override;
    void Update() override;
    void OnMaxRainAmountReached() override {}
    void OnDrench() override;

private:
    static const ComponentClass<PlantRainTarget> registered;

    Ref<GrowingObject> growingObject;                   // set in the template, or on the same object
    Ref<ResourceSpawner> resourceSpawner;
};
