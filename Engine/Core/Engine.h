// Engine.h
// Starts the engine, runs its frames, ends it.
#pragma once

#include "Engine/Core/Event.h"

#include <functional>
#include <string>

class Behaviour;

class Engine
{
public:
    struct Options
    {
        bool window = true;                     // without one everything but pictures works
        int width = 1280;
        int height = 720;
        std::string title = "Pellmoor 2";
        std::string scene;                      // the first one, "" for none
        bool sound = true;
        bool development = false;               // developer windows, cheats
    };

    static void Start(const Options& options);
    static void Run();                          // frames until somebody quits
    static void Frame();
    static void Step(double seconds);           // one frame with a given length; no sleeping
    static void Quit();                         // at the end of this frame
    static bool HasAskedToQuit();
    static void Stop();                         // AppQuits to all, then every Disabled and Destroyed
    static bool IsQuitting();                   // true before anything is torn down
    static const Options& options();

    // The parts of a frame, in their order. The subsystems hang themselves in with a FrameHook.
    enum class Part
    {
        kStart,             // once, when the engine starts
        kDevices,           // touches, keys, pads; app pause and focus; log lines, answers and events from elsewhere
        kContacts,
        kAnimators,
        kParticles,
        kRendering,
        kInterface,         // developer windows
        kPresent,           // the picture is shown
        kReplaced,          // a load replaced the scenes
        kStop,              // once, in reverse order
    };
    static void RunPart(Part part);
};

//   static const FrameHook hook(Engine::Part::kContacts, 0, &Contacts::Step);
class FrameHook
{
public:
    FrameHook(Engine::Part part, int order, void (*call)());
};

// What the outside tells: the window's state. Called by the devices' part.
class AppEvents
{
public:
    static void Pause(bool paused);             // to every behaviour's AppPaused
    static void Focus(bool focused);
    static void Quit();                         // to every AppQuits; Engine::Stop does it
    static bool IsPaused();

private:
    static std::vector<Ref<Behaviour>> Everybody();
};
