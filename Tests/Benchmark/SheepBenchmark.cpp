// Frames of a flock that only stands, walks and eats: 15, 30 and 55 sheep.
#include "Engine/Core/Engine.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/AsyncLoadOperation.h"
#include "Scripts/ObjectPool/IPoolable.h"

#include <benchmark/benchmark.h>

static void ShippedSheep(benchmark::State& state)
{
    Logging::SetQuiet(true);
    Engine::Start({ .window = false, .sound = false });
    AssetBundleManager* bundles = AssetBundleManager::instance();
    bundles->Initialze();
    Engine::Step(0.016);
    // The prefabs must be there before the first copy is made, and loading goes on while frames
    // pass.
    for (const auto loading = bundles->LoadBundle("prefabs"); !loading->isDone();)
        Engine::Step(0.016);

    const AnimationData* clips[] = { &Animations::BodyIdleSeparated, &Animations::BodyWalkingSeparated, &Animations::FullEating };
    for (int i = 0; i < state.range(0); ++i)
    {
        // The remainder picks both prefab and clip: 0 is a lamb that idles, 1 an adult that walks,
        // 2 an adult that eats. Of 15 sheep, 5 are lambs.
        SceneObject* sheep = Copy(bundles->GetAssetFromBundle<SceneObject>("prefabs", i % 3 ? "prefab_sheep_man" : "prefab_sheep_baby"));
        // Two passes, so that all components of a sheep have had OnCreated before the first gets
        // OnActivated.
        for (IPoolable* component : sheep->GetAll<IPoolable>())
            component->OnCreated();
        for (IPoolable* component : sheep->GetAll<IPoolable>())
            component->OnActivated();
        sheep->Get<BaseAnimationController>()->PlayAnimation(*clips[i % 3]);
    }
    // One frame outside the clock takes up what the new sheep do just once.
    Engine::Step(0.016);
    for (auto _ : state)
        Engine::Step(0.016);
    Engine::Stop();
    Logging::SetQuiet(false);
}
BENCHMARK(ShippedSheep)->Arg(15)->Arg(30)->Arg(55)->Unit(benchmark::kMicrosecond);
