/*
 * Drives the program: Start resets the state and loads the first scene, Run repeats frames until
 * Quit is asked for, and Stop takes everything down. Other sources hang their work into the frame
 * with FrameHook objects, and Step calls these parts in a fixed order between starts, updates,
 * routines and sweeps. AppEvents passes pause, focus and quit on to the behaviours; its pause flag
 * is also what makes Run idle.
 */
#include "Engine/Core/Engine.h"

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Destruction.h"
#include "Engine/Core/FrameLists.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/RoutineScheduler.h"
#include "Engine/Core/SceneList.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/Http.h"

#include <algorithm>
#include <chrono>
#include <thread>

namespace
{
struct Hook
{
    Engine::Part part;
    int order;
    void (*call)();
};
std::vector<Hook>& Hooks()
{
    // Made at the first call, so it exists for whichever static FrameHook is constructed first,
    // and never deleted, so that it outlasts all other statics.
    static auto* hooks = new std::vector<Hook>;         // filled before main, in any order
    return *hooks;
}

Engine::Options gOptions;
bool gStarted = false;
bool gQuitRequested = false;
bool gQuitting = false;
bool gPaused = false;
}

FrameHook::FrameHook(Engine::Part part, int order, void (*call)())
{
    std::vector<Hook>& hooks = Hooks();
    // Goes before the first hook with a higher order, so equal orders stay as registered: adding 0
    // to 0, 5 puts it between them.
    const auto place = std::find_if(hooks.begin(), hooks.end(), [&](const Hook& hook) { return hook.order > order; });
    hooks.insert(place, { part, order, call });
}

void Engine::RunPart(Part part)
{
    for (const Hook& hook : Hooks())
        if (hook.part == part)
            EventBase::Guard(hook.call);
}

const Engine::Options& Engine::options() { return gOptions; }
bool Engine::IsQuitting() { return gQuitting; }
void Engine::Quit() { gQuitRequested = true; }
bool Engine::HasAskedToQuit() { return gQuitRequested; }

void Engine::Start(const Options& options)
{
    gOptions = options;
    gStarted = true;
    gQuitRequested = false;
    gQuitting = false;
    gPaused = false;
    Time::Reset();
    // The start hooks run before the first scene is loaded, so its objects find their work done.
    RunPart(Part::kStart);
    if (!options.scene.empty())
        Scenes::Load(options.scene);
}

void Engine::Run()
{
    using Clock = std::chrono::steady_clock;
    Clock::time_point next = Clock::now();
    while (!gQuitRequested)
    {
        if (gPaused)
        {
            // As on a phone: nothing moves in the background, only the system is listened to.
            RunPart(Part::kDevices);
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
            continue;
        }
        Frame();
        if (const int rate = Time::TargetFrameRate(); rate > 0)
        {
            // Counts on from the last deadline, not from now, so that a slightly late frame is
            // made up for. After a long halt the deadline lies at most 50 ms back: at 60 frames
            // per second about three frames hurry, not hundreds.
            next = std::max(next + std::chrono::microseconds(1'000'000 / rate), Clock::now() - std::chrono::milliseconds(50));
            std::this_thread::sleep_until(next);
        }
    }
}

void Engine::Frame() { Step(-1); }

void Engine::Step(double seconds)
{
    Time::Advance(seconds);
    SceneList::PutInFinishedLoads();

    // Input and answers come in before starts and updates, which can thus react in the same frame.
    RunPart(Part::kDevices);
    Logging::DeliverPosted();
    Http::DeliverAnswers();

    FrameLists::RunStarts();
    RunPart(Part::kContacts);
    FrameLists::RunUpdates();
    RoutineScheduler::RunFrame();
    RunPart(Part::kAnimators);
    RunPart(Part::kParticles);

    // Starts are run again for behaviours that updates and routines have just added, before the
    // next stage reaches them.
    FrameLists::RunStarts();
    FrameLists::RunAfterUpdates();
    FrameLists::RunStarts();
    // Before rendering, so that what was destroyed in this frame is no longer drawn.
    Destruction::Sweep();

    RunPart(Part::kRendering);
    RunPart(Part::kInterface);
    RoutineScheduler::RunEndOfFrame();
    Destruction::Sweep();
    // Once per frame, after both sweeps, when no update or routine is running that could still
    // hold a pointer.
    Destruction::Free();
    RunPart(Part::kPresent);
}

void Engine::Stop()
{
    if (!gStarted)
        return;
    // Behaviours hear of the end while the scene is still whole. The flag is set next, so that
    // hooks run by the teardown can ask IsQuitting().
    AppEvents::Quit();
    gQuitting = true;
    SceneList::DestroyAll();
    Destruction::Sweep();
    Destruction::Free();
    std::vector<Hook> hooks = Hooks();
    // Hooks stop in the reverse of their order: 10 before 0.
    std::reverse(hooks.begin(), hooks.end());
    for (const Hook& hook : hooks)
        if (hook.part == Part::kStop)
            EventBase::Guard(hook.call);
    Destruction::FreeLeftovers();
    gStarted = false;
}

// ---------------------------------------------------------------- What the system tells

bool AppEvents::IsPaused() { return gPaused; }

void AppEvents::Pause(bool paused)
{
    // exchange gives back the old value, so a repeated message from the system reaches nobody.
    if (std::exchange(gPaused, paused) == paused)
        return;
    for (const Ref<Behaviour>& behaviour : Everybody())
        if (behaviour)
            EventBase::Guard([&] { behaviour->AppPaused(paused); });
}

void AppEvents::Focus(bool focused)
{
    for (const Ref<Behaviour>& behaviour : Everybody())
        if (behaviour)
            EventBase::Guard([&] { behaviour->AppFocus(focused); });
}

void AppEvents::Quit()
{
    for (const Ref<Behaviour>& behaviour : Everybody())
        if (behaviour)
            EventBase::Guard([&] { behaviour->AppQuits(); });
}

// A list of Refs taken beforehand: a behaviour that another one's handler ends tests empty and is
// skipped.
std::vector<Ref<Behaviour>> AppEvents::Everybody()
{
    const std::vector<Behaviour*> all = Scenes::All<Behaviour>();
    return { all.begin(), all.end() };
}
