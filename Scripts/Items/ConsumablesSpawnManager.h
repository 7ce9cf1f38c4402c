// ConsumablesSpawnManager.h
// Lets grass, flowers, mushrooms, herbs and clover come up on free ground, faster for a larger flock.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/Items/ConsumableSpawnData.h"

#include <map>

class WorldConstraints;
class WorldGenerator;

class ConsumablesSpawnManager : public Behaviour
{
public:
    ConsumableSpawnData grass;                          // set in the scene; the weather changes them
    ConsumableSpawnData flowers;
    ConsumableSpawnData mushrooms;
    ConsumableSpawnData herbs;
    ConsumableSpawnData clovers;

    // Now, at a free place; none when there is none. Forced, it comes up in any case.
    SceneObject* SpawnAtRandomPosition(const ConsumableSpawnData& data, int sectorCountZ, const SceneObject* awayFrom, bool forcePlacement);
    SceneObject* SpawnAtClosePosition(const ConsumableSpawnData& data, Vector3 location, bool forcePlacement);
    bool CheckPosition(Vector3 position, float minDistToObject) const;      // free of sheep, plants and props

    void EnableSpawnOfConsumables();
    void PreventSpawnOfConsumables();
    void ResetConsumableSpawnData();                    // to what the scene says
    const ConsumableSpawnData* GetDefaultSpawnData(ObjectPool::ObjectType type) const;

protected:
    void Start() override;
    void Update() override;

private:
    static const ComponentClass<ConsumablesSpawnManager> registered;
    struct Area;
    Area AreaFor(const ConsumableSpawnData& data, const SceneObject* awayFrom) const;
    static bool UpdateTimer(ConsumableSpawnData& data);

    int spawnAtStart = 0;                               // so many of each; set in the scene
    std::map<ObjectPool::ObjectType, ConsumableSpawnData> mDefaultConsumableSpawnData;
    bool mConsumableSpawnDisabled = true;
    Ref<WorldGenerator> mWorldGen;
    Ref<WorldConstraints> mWorldConstraints;
};
