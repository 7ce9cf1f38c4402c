// Frames of the real pasture, without the drawing. The arguments are the numbers of sheep, props and clouds.
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/Sheep/SheepSpawner.h"
#include "Scripts/World/WorldGenerator.h"
#include "Tests/Play/Player.h"

#include <benchmark/benchmark.h>

using Type = ObjectPool::ObjectType;

static void Put(Type type, int64_t count, float height)
{
    for (int64_t i = 0; i < count; ++i)
    {
        Vector3 place = GlobalGameObjects::SheepSpawner()->GetRandomPositionInPasture();
        place.y = height + GlobalGameObjects::WorldGenerator()->GetGroundHeight(place);
        ObjectPool::GetInstance().GetObject(type, 0, false, true, place);
    }
}

static void Flock(benchmark::State& state)
{
    Logging::SetQuiet(true);
    {
        Player player;
        player.StartPlaying();
        Put(Type::kSheepAdult, state.range(0), 0);
        for (const Type prop : { Type::kPropStone, Type::kPropFence, Type::kPropTree, Type::kPropBarrow, Type::kConsumableGrass })
            Put(prop, state.range(1) / 5, 0);
        Put(Type::kCloudCloud, state.range(2), 4);
        player.Wait(5);
        for (auto _ : state)
            player.Frames(1);
    }
    Logging::SetQuiet(false);
}
BENCHMARK(Flock)->Args({ 1, 0, 0 })->Args({ 15, 0, 0 })->Args({ 30, 0, 0 })->Args({ 55, 0, 0 })->Args({ 55, 500, 20 })->Unit(benchmark::kMicrosecond);
