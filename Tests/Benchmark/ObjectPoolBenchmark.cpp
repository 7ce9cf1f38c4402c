/*
 * Times how the object pool sets itself up and hands out 555 objects. Each iteration starts an
 * engine of its own, makes the managers and steps frames until three bundles are loaded, all with
 * the clock paused. The clock then runs for the pool's work alone and is paused again while the
 * engine stops, so neither loading nor the end of the scene is counted.
 */
#include "Engine/Core/Engine.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/AsyncLoadOperation.h"
#include "Scripts/General/Config.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/World/ColorZones/ColorizeManager.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/LookupTextureManager.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/WorldConstraints.h"
#include "Scripts/World/WorldGenerator.h"

#include <benchmark/benchmark.h>

// From the bundles to a full pasture: the pool makes all its types and hands out a large flock and what stands around it.
static void FillsAPasture(benchmark::State& state)
{
    Logging::SetQuiet(true);
    for ([[maybe_unused]] auto _ : state)
    {
        state.PauseTiming();
        Engine::Start({ .window = false, .sound = false });
        SceneObject::Create("Config")->Add<Config>();
        // What things ask for when they are made.
        SceneObject* managers = SceneObject::Create("Managers");
        managers->Add<WorldConstraints>();
        managers->Add<WorldGenerator>();
        managers->Add<LookupTextureManager>();
        managers->Add<ColorizeManager>();
        managers->Add<EnvironmentsManager>();
        SceneObject::Create("ShadowRoot")->setTag("ShadowRoot");
        AssetBundleManager::instance()->Initialze();
        Engine::Step(0.02);
        // One bundle after the other: the next is requested when the one before is done, and the
        // frames in between let the loading go on.
        for (const char* bundle : { "prefabs", "particles", "particles_variants" })
            for (const auto loading = AssetBundleManager::instance()->LoadBundle(bundle); !loading->isDone();)
                Engine::Step(0.02);
        state.ResumeTiming();

        using enum ObjectPool::ObjectType;
        const ObjectPool::ObjectType props[] = { kPropTree, kConsumableGrass, kPropFence, kPropSwing, kPropStone };
        ObjectPool& pool = ObjectPool::GetInstance();
        pool.Initialize(true);
        // The first 55 are adult sheep; the other 500 go round the five props, 100 of each: 55 % 5
        // is 0, a tree, and 56 % 5 is 1, grass.
        for (int i = 0; i < 555; ++i)
            pool.GetObject(i < 55 ? kSheepAdult : props[i % 5], 0, true, true, Vector3(Random::Float(-10, 10), 0, Random::Float(0, 9)));

        state.PauseTiming();
        Engine::Stop();
        state.ResumeTiming();
    }
}
BENCHMARK(FillsAPasture)->Unit(benchmark::kMillisecond);
