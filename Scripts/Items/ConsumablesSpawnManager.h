// ConsumablesSpawnManager.h
// Lets grass, flowers, mushrooms, herbs and clover come up on free ground, faster for a larger flock.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Geometry.h"
#include "Scripts/Items/ConsumableSpawnData.h"

#include <array>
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

    // Now, at a free place, a few steps beside 'awayFrom' if that's given. None when there is no such place; forced, it comes up in any case.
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
    // The area is tried cell by cell, in any order.
    struct Cells
    {
        Vector2 size;
        int columns = 0;
        int rows = 0;
    };
    std::array<ConsumableSpawnData*, 5> All();
    static bool IsDue(ConsumableSpawnData& data);
    Rect AreaFor(const ConsumableSpawnData& data, const SceneObject* awayFrom) const;
    static Cells CellsOf(const Rect& area, int sectorCountZ);

    int spawnAtStart = 0;                               // so many of each; set in the scene
    std::map<ObjectPool::ObjectType, ConsumableSpawnData> mDefaultConsumableSpawnData;
    bool mConsumableSpawnDisabled = true;
    Ref<WorldGenerator> mWorldGen;
    Ref<WorldConstraints> mWorldConstraints;
};
