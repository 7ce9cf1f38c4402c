// Frames of the real pasture.
#include "Engine/Graphics/Graphics.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Tests/Benchmark/FullPasture.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>

// Without the drawing. The arguments are the numbers of sheep, props and clouds.
static void Flock(benchmark::State& state)
{
    FullPasture pasture({ state.range(0), state.range(1), state.range(2) });
    for (auto _ : state)
        pasture.player.Frames(1);
    if (state.range(1) > 0)
        state.SetLabel("at most 1000 us");
}
BENCHMARK(Flock)->Args({ 1, 0, 0 })->Args({ 15, 0, 0 })->Args({ 30, 0, 0 })->Args({ 55, 0, 0 })->Args({ 55, 500, 20 })->Unit(benchmark::kMicrosecond);

static double Milliseconds()
{
    timespec now;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) * 1e-6;
}

// What the graphics card gets, in a window of so many lines, and the frames in which the game stumbles: the longest of the
// first minutes, in the time of its own thread. With a software driver a frame as such takes long.
static void DrawnFlock(benchmark::State& state)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    const int height = static_cast<int>(state.range(0));
    FullPasture pasture({}, { .width = height * 16 / 9, .height = height, .window = true });
    Graphics::SetDrawing(true);
    GlobalGameObjects::SaveGameManager()->shouldAutoSave = false;           // it's measured by itself (SaveBenchmark.cpp)
    pasture.player.Frames(60);                  // its things came after the loading screen, which would have drawn them
    std::vector<double> frames;
    for (auto _ : state)
    {
        const double start = Milliseconds();
        pasture.player.Frames(1);
        frames.push_back(Milliseconds() - start);
    }
    std::sort(frames.begin(), frames.end());
    state.counters["calls"] = Graphics::LastFrame().drawCalls;
    state.counters["MB"] = static_cast<double>(Graphics::LastFrame().textureBytes >> 20);
    state.counters["usual_ms"] = frames[frames.size() / 2];
    state.counters["longest_ms"] = frames.back();
    state.SetLabel("at most 30 calls, 100 MB; the longest frame at most 16 ms");
}
BENCHMARK(DrawnFlock)->Arg(1080)->Iterations(60)->Unit(benchmark::kMillisecond);
BENCHMARK(DrawnFlock)->Arg(180)->Iterations(5 * 60 * 60)->Unit(benchmark::kMillisecond);
