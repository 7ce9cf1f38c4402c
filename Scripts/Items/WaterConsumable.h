// WaterConsumable.h
// The water of a puddle: the puddle is as large as there is water in it.
#pragma once

#include "Scripts/Items/Consumable.h"

class PuddleMeshGenerator;

class WaterConsumable : public Consumable
{
public:
    void OnActivated() override { UpdateVisual(); }
    void OnDeactivated() override;
    void UpdateVisual() override;

protected:
    void Start() override;

private:
    static const ComponentClass<WaterConsumable> registered;
    Ref<PuddleMeshGenerator> mPmg;
};
