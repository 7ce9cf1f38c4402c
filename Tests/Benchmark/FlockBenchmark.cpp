// Frames of the real pasture with 15, 30 and 55 sheep, without the drawing.
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Sheep/SheepSpawner.h"
#include "Tests/Play/Player.h"

#include <benchmark/benchmark.h>

static void Flock(benchmark::State& state)
{
    Logging::SetQuiet(true);
    {
        Player player;
        player.StartPlaying();
        for (int i = 0; i < state.range(0); ++i)
            GlobalGameObjects::SheepSpawner()->SpawnSheep(Vector3(static_cast<float>(i % 11) * 1.6f - 8, 0, static_cast<float>(i / 11) * 1.8f), true);
        player.Wait(5);
        for (auto _ : state)
            player.Frames(1);
    }
    Logging::SetQuiet(false);
}
BENCHMARK(Flock)->Arg(1)->Arg(15)->Arg(30)->Arg(55)->Unit(benchmark::kMicrosecond);
