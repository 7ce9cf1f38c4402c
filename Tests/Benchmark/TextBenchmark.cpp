// A text is fitted into its box: measured, scaled and wrapped anew in 50 steps.
#include "Engine/Core/Engine.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Text/TextBox.h"

#include <benchmark/benchmark.h>

static void FittedText(benchmark::State& state)
{
    Engine::Start({ .window = false, .sound = false });
    auto* box = SceneObject::Create("Text")->Add<TextBox>();
    std::string text;
    // The sentence has 22 characters and is never cut, so the text ends a little above the
    // argument: 110 for 100, 418 for 400.
    while (static_cast<int>(text.size()) < state.range(0))
        text += "Ein Schaf hat Hunger. ";
    for (auto _ : state)
    {
        box->setText(text);
        for (int step = 1; step <= 50; ++step)
        {
            const float scale = 1.f / static_cast<float>(step);
            // Scale and width go against each other: at step 4 the scale is 0.25 and the width 8,
            // so the box still looks 2 wide while its lines break elsewhere.
            box->transform()->setLocalScale(Vector3::one() * scale);
            box->setWidth(2 / scale);
            benchmark::DoNotOptimize(box->renderedHeight());
        }
    }
    Engine::Stop();
}
BENCHMARK(FittedText)->Arg(100)->Arg(400)->Unit(benchmark::kMicrosecond);
