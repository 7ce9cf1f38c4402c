#include "Engine/Core/Engine.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Physics/Body.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Physics/Physics.h"

#include <benchmark/benchmark.h>

#include <cmath>

// A frame in which every collider moves, casts its share of the rays at once, and contacts are found. The pasture grows
// with the flock: four times the colliders should cost four times as much.
static void MovingCollidersAndRays(benchmark::State& state)
{
    const int colliders = static_cast<int>(state.range(0));
    const float width = 30 * std::sqrt(static_cast<float>(colliders) / 600);
    Engine::Start({ .window = false, .sound = false });
    Random::Seed(1);
    std::vector<Transform*> things;
    for (int i = 0; i < colliders; ++i)
    {
        SceneObject* thing = SceneObject::Create("thing");
        thing->transform()->setPosition({ Random::Float(0, width), 0, Random::Float(0, width / 2) });
        thing->Add<BoxCollider>()->setTrigger(true);
        if (i % 4 == 0)
            thing->Add<Body>();
        things.push_back(thing->transform());
    }
    Engine::Step(0.02);

    float way = 0.1f;
    for ([[maybe_unused]] auto _ : state)
    {
        way = -way;                                     // to and fro, so that the pasture stays as full as it is
        for (size_t i = 0; i < things.size(); ++i)
        {
            things[i]->Translate({ i % 2 ? way : -way, 0, 0 });
            Hit hit;
            if (i % 3 == 0)
                benchmark::DoNotOptimize(Physics::Ray({ things[i]->position() + Vector3(0, 5, -5), Vector3(0, -0.7f, 0.7f) }, 100, Layers::kAll, hit));
        }
        Engine::Step(0.02);
    }
    Engine::Stop();
}
BENCHMARK(MovingCollidersAndRays)->Arg(600)->Arg(2400)->Unit(benchmark::kMicrosecond);
