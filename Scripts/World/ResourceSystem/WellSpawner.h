// WellSpawner.h
// Draws water: the bucket goes down the well and comes up full.
#pragma once

#include "Scripts/World/ResourceSystem/ItemSpawner.h"

class WellSpawner : public ItemSpawner
{
public:
    void OnDeactivated() override;

protected:
    void Start() override;
    void AllowResourceHarvest() override;
    void StartSpawningItems(Vector3 position) override;

private:
    static const ComponentClass<WellSpawner> registered;
    Routine DrawWater();
    void OnLongPress(Vector2) { StopRoutine(mDrawing); }        // the player moves it

    RoutineHandle mDrawing;
};
