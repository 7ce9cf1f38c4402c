// ConsumableSpawnData.h
// How often and where one kind of plant comes up.
#pragma once

#include "Engine/Maths/Vector.h"
#include "Scripts/ObjectPool/ObjectPool.h"

#include <functional>

struct ConsumableSpawnData
{
    using SpawnAction = std::function<SceneObject*(Vector3 position, bool forcePlacement)>;

    float minTimeBetweenSpawns = 30;                    // seconds; of large flocks
    float maxTimeBetweenSpawns = 60;                    // of small ones
    int triesBeforeAbort = 5;
    float minDistanceToObject = 0.5f;                   // what must be free around it
    float minDistnaceToBorder = 0.5f;
    float timer = 0;                                    // until the next one
    int minSheepForSpawnRate = 1;                       // from so many sheep on it comes up faster
    int maxSheepForSpawnRate = 10;
    ObjectPool::ObjectType objectType{};
    int maxObjects = 0;                                 // on the pasture; below 0: any number
    SpawnAction spawnAction;

    void copyValuesFrom(const ConsumableSpawnData& source) { *this = source; }
};
