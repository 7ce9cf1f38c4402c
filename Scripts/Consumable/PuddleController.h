// PuddleController.h
// A small puddle is a seedbed: after a while grass or a flower comes up, and the puddle is gone.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/ObjectPool/IResetable.h"

class PuddleController : public Behaviour, public IResetable
{
public:
    void ForbidSpawn() { mCanSpawnObjects = false; }            // it has grown large
    void SpawnObject();
    void SpawnGrass();
    void SpawnFlower();
    void Reset() override;

protected:
    void Start() override;

private:
    static const ComponentClass<PuddleController> registered;
    Routine SpawnAfter(float seconds);
    float TimeToSpawn() const;

    float minTimeToSpawnObject = 20;                            // seconds; set in the template, as the next three
    float maxTimeToSpawnObject = 40;
    float tutorialTimeToSpawnObject = 4;
    float flowerSpawnProbability = 0.3f;
    bool mCanSpawnObjects = true;
};
