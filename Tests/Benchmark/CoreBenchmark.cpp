// What a frame costs without pictures: behaviours, routines, copies. Each also at four times the size,
// where the cost must stay close to linear.
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/SceneObject.h"

#include <benchmark/benchmark.h>

namespace
{
class Idler : public Behaviour
{
public:
    float value = 0;
    Ref<SceneObject> friendly;
    Routine WaitForever()
    {
        // Never finishes: it is resumed for a frame and waits for the next, so the number of
        // routines stays the same throughout the measurement.
        for (;;)
            co_await NextFrame();
    }
    static const ComponentClass<Idler> registered;

protected:
    void Update() override { value += 1; }
};
const ComponentClass<Idler> Idler::registered = ComponentClass<Idler>("Idler").Field("value", &Idler::value).Field("friendly", &Idler::friendly);

// Declared first in each benchmark, so it is destroyed last and the engine outlives the other
// locals.
class Session
{
public:
    Session() { Engine::Start({ .window = false, .sound = false }); }
    ~Session() { Engine::Stop(); }
};

void IdleBehaviours(benchmark::State& state)
{
    const Session session;
    for (int64_t i = 0; i < state.range(0); ++i)
        SceneObject::Create("Idler")->Add<Idler>();
    // The first step after creating the objects stays outside the measurement.
    Engine::Step(0.01);
    for (auto _ : state)
        Engine::Step(0.01);
}

void WaitingRoutines(benchmark::State& state)
{
    const Session session;
    auto* host = SceneObject::Create("Host")->Add<Idler>();
    // All routines run on one host, so a frame has a single Update and the cost is that of the
    // routines.
    for (int64_t i = 0; i < state.range(0); ++i)
        host->StartRoutine(host->WaitForever());
    for (auto _ : state)
        Engine::Step(0.01);
}

// A sheep has about 60 objects and 90 components.
void CopyingATemplate(benchmark::State& state)
{
    const Session session;
    SceneObject* model = SceneObject::Create("Model");
    for (int i = 0; i < 60; ++i)
    {
        // Each sixth part hangs on the model and the next five on that part, which makes 10 groups
        // of 6. Part 0 has to go to the model, which has no child yet. The components come to 60 +
        // 30 = 90.
        SceneObject* part = SceneObject::Create("Part", i % 6 == 0 ? model : model->Child(model->childCount() - 1));
        part->Add<Idler>()->friendly = model;
        if (i % 2 == 0)
            part->Add<Idler>()->friendly = part;
    }
    for (auto _ : state)
    {
        for (int64_t i = 0; i < state.range(0); ++i)
            Destroy(Copy(model));
        // Copy and Destroy are timed, the step that follows them is not.
        state.PauseTiming();
        Engine::Step(0.01);
        state.ResumeTiming();
    }
}
}

BENCHMARK(IdleBehaviours)->Arg(10000)->Arg(40000)->Unit(benchmark::kMillisecond);
BENCHMARK(WaitingRoutines)->Arg(1000)->Arg(4000)->Unit(benchmark::kMillisecond);
BENCHMARK(CopyingATemplate)->Arg(100)->Arg(400)->Unit(benchmark::kMillisecond);
