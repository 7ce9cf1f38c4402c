// Full pastures of sheep: so many rigs of 40 parts, each on two layers.
#include "Engine/Animation/Animator.h"
#include "Engine/Animation/AnimatorData.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/SceneObject.h"

#include <benchmark/benchmark.h>

using Move = AnimatorData::Move;

// Every fourth part goes to the head clip and the rest to the body clip, with two motions for each
// part. With 40 parts the head gets 10 parts and 20 motions, the body 30 parts and 60 motions.
static AnimatorData* MakeRig(int parts)
{
    AnimatorData::Clip body{ .name = "walk", .length = 1, .loop = true };
    AnimatorData::Clip head{ .name = "look", .length = 2, .loop = true };
    for (int i = 0; i < parts; ++i)
    {
        AnimatorData::Clip& clip = i % 4 == 0 ? head : body;
        clip.motions.push_back({ .move = i % 2 ? Move::kSwing : Move::kBob, .parts = { "part" + std::to_string(i) }, .amount = 10, .period = 0.5f });
        clip.motions.push_back({ .move = Move::kBreathe, .parts = { "part" + std::to_string(i) }, .amount = 0.1f });
    }
    auto* data = new AnimatorData;
    // The clips are copied here, so the loop has to have filled them before.
    data->clips = { body, head };
    data->layers = { { .name = "body", .clips = { "walk" } }, { .name = "head", .clips = { "look" } } };
    return data;
}

static void AnimatedSheep(benchmark::State& state)
{
    Engine::Start({ .window = false, .sound = false });
    AnimatorData* rig = MakeRig(40);
    std::vector<Animator*> animators;
    for (int i = 0; i < state.range(0); ++i)
    {
        SceneObject* sheep = SceneObject::Create("Sheep");
        // The names must be those that MakeRig gives its motions, part0 to part39.
        for (int part = 0; part < 40; ++part)
            SceneObject::Create("part" + std::to_string(part), sheep);
        animators.push_back(sheep->Add<Animator>());
        animators.back()->setRig(rig);
    }
    // Only Evaluate is timed, not a whole engine step. One iteration covers all the animators, so
    // divide by 60 or 240 for a single sheep.
    for (auto _ : state)
        for (Animator* animator : animators)
            animator->Evaluate(0.016f);
    Engine::Stop();
}
BENCHMARK(AnimatedSheep)->Arg(60)->Arg(240)->Unit(benchmark::kMicrosecond);
