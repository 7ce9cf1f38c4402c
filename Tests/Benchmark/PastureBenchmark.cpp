// A full pasture without its sheep's own life: what shadows, light and clouds cost in a frame. The first argument is
// the number of props, the second that of things that move, the third that of clouds.
#include "Engine/Core/Engine.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Physics/Body.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/World/ColorZones/ColorizableObject.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/CloudShadowMeshGenerator.h"
#include "Scripts/World/WorldConstraints.h"
#include "Scripts/World/WorldGenerator.h"

#include <benchmark/benchmark.h>

// Makes things at random places at one height, each with its pictures as children, a trigger box
// and, added last, the Caster, which is what the caller gets. A count of 0 gives an empty list.
template <class Caster> static std::vector<Caster*> Put(int64_t count, int pictures, float height)
{
    std::vector<Caster*> casters;
    for (int64_t i = 0; i < count; ++i)
    {
        SceneObject* thing = SceneObject::Create("Thing");
        thing->transform()->setPosition({ Random::Float(-10, 10), height, Random::Float(0, 9.5f) });
        for (int picture = 0; picture < pictures; ++picture)
            SceneObject::Create("Part", thing)->Add<SpriteRenderer>();
        auto* collider = thing->Add<BoxCollider>();
        collider->setSize({ 0.8f, 0.8f, 0.4f });
        collider->setTrigger(true);
        thing->Add<ColorizableObject>();
        casters.push_back(thing->Add<Caster>());
    }
    return casters;
}

static void PastureInLightAndShade(benchmark::State& state)
{
    Engine::Start({ .window = false, .sound = false });
    GlobalGameObjects::ResetAllGameObjects();
    SceneObject* world = SceneObject::Create("World");
    world->Add<WorldConstraints>();
    world->Add<WorldGenerator>();
    SceneObject* eye = SceneObject::Create("Camera");
    eye->setTag("MainCamera");
    eye->transform()->setPosition({ 0, 5, -13 });
    eye->Add<Camera>();

    // The props' casters aren't kept: the loop below neither moves them nor marks them dirty, so
    // they stand for shadows that stay as they are.
    Put<ShadowMeshGenerator>(state.range(0), 2, 0);
    // With 30 pictures each, 55 of them bring 1650 sprites, against 1000 for 500 props.
    std::vector<ShadowMeshGenerator*> moving = Put<ShadowMeshGenerator>(state.range(1), 30, 0);
    for (ShadowMeshGenerator* sheep : moving)
        sheep->object()->Add<Body>();
    for (CloudShadowMeshGenerator* cloud : Put<CloudShadowMeshGenerator>(state.range(2), 1, 4))
    {
        cloud->SetSize({ 3, 1.6f });
        moving.push_back(cloud);
    }
    // Some frames ahead of the clock, so that the work of the first ones isn't measured.
    for (int i = 0; i < 3; ++i)
        Engine::Step(0.016);
    float time = 0;
    for (auto _ : state)
    {
        time += 0.016f;
        for (ShadowMeshGenerator* thing : moving)
        {
            // The sine brings things back: its steps add up to at most about 0.01 * 2 / 0.016 =
            // 1.25 to one side, however many iterations run.
            thing->transform()->Translate({ 0.01f * std::sin(time), 0, 0 });
            thing->SetDirty();
        }
        Engine::Step(0.016);
    }
    Engine::Stop();
}
// First the empty pasture as a base, then props, moving things and clouds each alone, then props
// with clouds, and at last all three together.
BENCHMARK(PastureInLightAndShade)
    ->Args({ 0, 0, 0 })->Args({ 500, 0, 0 })->Args({ 0, 55, 0 })->Args({ 0, 0, 20 })->Args({ 500, 0, 20 })->Args({ 500, 55, 20 })
    ->Unit(benchmark::kMicrosecond);
