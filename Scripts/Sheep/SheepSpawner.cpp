/*
 * Puts sheep into the world. After loading, a game without a savegame or with a lost flock gets
 * its starting sheep at random places in the pasture, each with gender, name, statistics entry and
 * voice. Adults and babies take the same path through Spawn, which sets the height, gets the
 * object from the pool and tidies its name.
 */
#include "Scripts/Sheep/SheepSpawner.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Physics/Physics.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/StatisticsManager.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/SheepSoundController.h"
#include "Scripts/World/WorldConstraints.h"
#include "Scripts/World/WorldGenerator.h"

const ComponentClass<SheepSpawner> SheepSpawner::registered = ComponentClass<SheepSpawner>("SheepSpawner")
    .Field("numSheepOnStart", &SheepSpawner::numSheepOnStart);

void SheepSpawner::Start()
{
    Helper::RunAfterLoading(*this, [this] {
        if (!SaveGameManager::loadedFromSavegame() || isFlockLost)
            SpawnSheepOnStart();
    });
}

void SheepSpawner::SpawnSheepOnStart()
{
    const FlockManager* flock = GlobalGameObjects::FlockManager();
    // A positive number from the template wins; otherwise it is half the flock's maximum, rounded
    // down, so 15 gives 7. Without a flock manager the number is used as it is.
    const int count = numSheepOnStart > 0 || !flock ? numSheepOnStart : flock->maxSheep() / 2;
    for (int i = 0; i < count; ++i)
    {
        SceneObject* sheep = SpawnSheep(FindFreePosition(), true);
        // One failed spawn ends the whole series.
        if (!sheep)
            return;
        auto* flockSheep = sheep->Get<FlockSheep>();
        flockSheep->SetName("T_NAME_MALE_07");
        flockSheep->setGender(FlockSheep::SheepGender::Male);
        // The first entry among the oldest living sheep, and among the oldest of all.
        if (StatisticsManager* statistics = GlobalGameObjects::StatisticsManager())
            for (const float age : { 0.0001f, -0.0001f })
                statistics->UpdateSheepAge(flockSheep->Name(), age);
        // Comes after setGender, because the voice depends on the gender.
        if (auto* sound = sheep->Get<SheepSoundController>())
            sound->SelectVoice();
    }
}

Vector3 SheepSpawner::FindFreePosition() const
{
    // Built once, at the first call, and reused for every search.
    static const uint32_t obstacles = Layers::Mask({ "CollideWithSheep", "CollisionObject3D" });
    Vector3 position = GetRandomPositionInPasture();
    // Draws at most 50 places. The first 49 are tested for obstacles within 0.8 units, and the
    // 50th is taken untested, so a crowded pasture can't hang the loop.
    for (int tries = 1; tries < 50 && Physics::AnyInSphere(position, 0.8f, obstacles); ++tries)
        position = GetRandomPositionInPasture();
    return position;
}

Vector3 SheepSpawner::GetRandomPositionInPasture() const
{
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    // Without world limits the origin serves as the place.
    if (!world)
        return {};
    // Keeps 1 unit from the edges: limits of -10 and 10 give -9 to 9. The limits are flat, so
    // their y is the world's z; the height stays 0 until Spawn sets it.
    return { Random::Float(world->worldMin.x + 1, world->worldMax.x - 1), 0, Random::Float(world->worldMin.y + 1, world->worldMax.y - 1) };
}

SceneObject* SheepSpawner::SpawnSheep(Vector3 position, bool spawnOnGround)
{
    return Spawn(ObjectPool::ObjectType::kSheepAdult, position, spawnOnGround);
}

SceneObject* SheepSpawner::SpawnBabySheep(Vector3 position, bool spawnOnGround)
{
    return Spawn(ObjectPool::ObjectType::kSheepBaby, position, spawnOnGround);
}

SceneObject* SheepSpawner::Spawn(ObjectPool::ObjectType type, Vector3 position, bool spawnOnGround)
{
    // Without spawnOnGround, or without a world generator, the caller's height is kept.
    if (WorldGenerator* ground = GlobalGameObjects::WorldGenerator(); ground && spawnOnGround)
        position.y = ground->GetGroundHeight(position);
    SceneObject* sheep = ObjectPool::Spawn(type, position);
    // The pool may return nothing; callers then get null and must check for it.
    if (sheep)
        sheep->setName(Text::Replace(sheep->name(), "(Clone)", ""));
    return sheep;
}
