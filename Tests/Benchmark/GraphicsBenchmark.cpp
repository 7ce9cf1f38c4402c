// Sprites of two sheets in front of a camera: found, sorted, put into batches and drawn. The picture is tiny, so that
// a software rasteriser adds little.
#include "Engine/Core/Engine.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Graphics.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Graphics/SpriteSheets.h"

#include <benchmark/benchmark.h>

// As many parts as a sheep has lie on each carrier, a little apart in depth.
static constexpr int kParts = 40;

static void AddSprites(int count, const std::vector<Sprite*>& sprites, Material* material)
{
    SceneObject* carrier = nullptr;
    for (int i = 0; i < count; ++i)
    {
        if (i % kParts == 0)
        {
            carrier = SceneObject::Create("Carrier");
            carrier->transform()->setPosition({ static_cast<float>(i * 7919 % 997) / 100 - 5, 0, static_cast<float>(i * 104729 % 1009) / 100 + 10 });
        }
        auto* sprite = SceneObject::Create("Part", carrier)->Add<SpriteRenderer>();
        sprite->transform()->setLocalPosition({ 0, 0, static_cast<float>(i % kParts) * -0.001f });
        sprite->setSprite(sprites[static_cast<size_t>(i / kParts) % sprites.size()]);
        sprite->setSharedMaterial(material);
    }
}

static void SortedSprites(benchmark::State& state)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    Engine::Start({ .width = 16, .height = 16, .sound = false });
    SceneObject::Create("Camera")->Add<Camera>();
    const std::string folder = "Assets/AssetBundles/Linux/spritesheets/";
    AddSprites(static_cast<int>(state.range(0)),
        { SpriteSheets::Make("sheep", { { "wool", folder + "sheep/wool_stand_5.svg", { 143, 117 } } }).front(),
            SpriteSheets::Make("props", { { "swing", folder + "props/swing_frame.svg", { 240, 221 } } }).front() },
        new Material("World/Lit"));
    Engine::Step(0.016);
    for (auto _ : state)
    {
        for (const SceneObject* root : Scenes::Roots())
            root->transform()->Translate({ 0, 0, 0.0001f });            // everything moves
        Engine::RunPart(Engine::Part::kRendering);
        Engine::RunPart(Engine::Part::kPresent);                            // or the driver piles them up
    }
    state.counters["calls"] = Graphics::LastFrame().drawCalls;
    if (state.range(0) == 2500)
        state.SetLabel("at most 1600 us of the processor");
    Engine::Stop();
}
BENCHMARK(SortedSprites)->Arg(2500)->Arg(10000)->Unit(benchmark::kMicrosecond);
