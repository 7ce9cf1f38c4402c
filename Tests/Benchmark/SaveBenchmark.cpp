// A full pasture on its way into the save files and back: 55 sheep and 500 props.
#include "Engine/Core/Time.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Tests/Benchmark/FullPasture.h"

#include <benchmark/benchmark.h>

// All of it happens in one frame.
static void SavingAFullPasture(benchmark::State& state)
{
    const FullPasture pasture;
    for ([[maybe_unused]] auto _ : state)
        GlobalGameObjects::SaveGameManager()->Save(SaveGameManager::SaveEventType::kTriggeredByUser, true);
    state.SetLabel("at most 50 ms");
}
BENCHMARK(SavingAFullPasture)->Unit(benchmark::kMillisecond);

// From the first logo to the end of loading, mostly animations. The player's clock makes nobody wait for them: the time is
// that of the work, "waits_s" what a player waits.
static void LoadingAPasture(benchmark::State& state)
{
    FullPasture pasture({ .sheep = state.range(0), .props = state.range(1), .clouds = 0 });
    double waits = 0;
    for ([[maybe_unused]] auto _ : state)
    {
        pasture.player.Restart();               // it saves when it quits
        const double start = Time::RealNowExact();
        pasture.player.WaitUntil([] {
            const SaveGameManager* manager = GlobalGameObjects::SaveGameManager();
            return manager && manager->FinishedLoading();
        });
        waits = Time::RealNowExact() - start;
    }
    state.counters["waits_s"] = waits;
    state.counters["stones"] = ObjectPool::GetInstance().GetObjectCount(ObjectPool::ObjectType::kPropStone);
    state.SetLabel("at most 14 s, however full it is, and 500 ms more work than for an empty one");
}
BENCHMARK(LoadingAPasture)->Args({ 0, 0 })->Args({ 55, 500 })->Unit(benchmark::kMillisecond)->Iterations(3);
