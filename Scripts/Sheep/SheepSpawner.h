// SheepSpawner.h
// Brings sheep into the pasture: the first ones of a new game, and whatever is bought, born or grown up.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/ObjectPool/ObjectPool.h"

class SheepSpawner : public Behaviour
{
public:
    // None when the pool has no sheep.
    SceneObject* SpawnSheep(Vector3 position, bool spawnOnGround);
    SceneObject* SpawnBabySheep(Vector3 position, bool spawnOnGround);

    void SpawnSheepOnStart();
    bool isFlockLost = false;                           // the saved one can't be read: the first sheep come again
    Vector3 GetRandomPositionInPasture() const;

protected:
    void Start() override;

private:
    SceneObject* Spawn(ObjectPool::ObjectType type, Vector3 position, bool spawnOnGround);
    Vector3 FindFreePosition() const;
    static const ComponentClass<SheepSpawner> registered;

    int numSheepOnStart = 1;                            // 0: half of what the pasture can feed; set in the scene
};
