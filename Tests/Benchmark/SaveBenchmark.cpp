// A full pasture on its way into the save files and back: 55 sheep and 500 props.
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/Sheep/SheepSpawner.h"
#include "Tests/Play/Player.h"

#include <benchmark/benchmark.h>

namespace
{
class FullPasture
{
public:
    FullPasture()
    {
        Logging::SetQuiet(true);
        player.StartPlaying();
        for (int i = 0; i < 55; ++i)
            GlobalGameObjects::SheepSpawner()->SpawnSheep(Somewhere(i, 11), true);
        using enum ObjectPool::ObjectType;
        constexpr ObjectPool::ObjectType kProps[] = { kPropStone, kPropTree, kPropFence, kPropHeylevers, kPropPinwheel, kPropWell, kPropBarrow, kPropConifer };
        for (int i = 0; i < 500; ++i)
            ObjectPool::GetInstance().GetObject(kProps[i % std::size(kProps)], 0, true, true, Somewhere(i, 50));
        player.Wait(1);
    }
    ~FullPasture() { Logging::SetQuiet(false); }

    static void Save() { GlobalGameObjects::SaveGameManager()->Save(SaveGameManager::SaveEventType::kTriggeredByUser, true); }

    Player player;

private:
    static Vector3 Somewhere(int number, int columns)
    {
        return { static_cast<float>(number % columns) * 16 / static_cast<float>(columns) - 8, 0, static_cast<float>(number / columns) * 0.9f };
    }
};
}

// All of it happens in one frame: it may take 50 ms.
static void SavingAFullPasture(benchmark::State& state)
{
    const FullPasture pasture;
    for ([[maybe_unused]] auto _ : state)
        FullPasture::Save();
}
BENCHMARK(SavingAFullPasture)->Unit(benchmark::kMillisecond);

// From the first logo to the end of loading. The player's clock makes nobody wait, so this is the work alone: it may take 2 s.
static void LoadingAFullPasture(benchmark::State& state)
{
    FullPasture pasture;
    for ([[maybe_unused]] auto _ : state)
    {
        pasture.player.Restart();               // it saves when it quits
        pasture.player.WaitUntil([] {
            const SaveGameManager* manager = GlobalGameObjects::SaveGameManager();
            return manager && manager->FinishedLoading();
        });
    }
    state.counters["things"] = static_cast<double>(
        ObjectPool::GetInstance().GetObjectCount(ObjectPool::ObjectType::kSheepAdult) + ObjectPool::GetInstance().GetObjectCount(ObjectPool::ObjectType::kPropStone));
}
BENCHMARK(LoadingAFullPasture)->Unit(benchmark::kMillisecond)->Iterations(3);
