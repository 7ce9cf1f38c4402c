#include "Engine/Platform/WindowState.h"

#include "Engine/Core/Engine.h"
#include "Engine/Core/Log.h"
#include "Engine/Platform/DeviceQueue.h"
#include "Engine/Platform/Window.h"

#include <csignal>
#include <cstdlib>
#include <dlfcn.h>
#include <utility>

static const FrameHook start(Engine::Part::kStart, 0, &WindowState::Reset);
static const FrameHook stop(Engine::Part::kStop, 200, [] { WindowState::KeepScreenOn(false); });

static bool gShown = true;
static bool gFocused = true;
static bool gKeepsScreenOn = false;

void WindowState::Reset() { gShown = gFocused = true; }

void WindowState::SetFocus(bool focused)
{
    if (focused && !gShown)
        return SetShown(true);                  // the system may tell of the focus first
    if (std::exchange(gFocused, focused) == focused)
        return;
    Window::FollowDisplay();                    // fewer frames without it
    AppEvents::Focus(focused);
}

bool WindowState::HasFocus() { return gFocused; }

void WindowState::KeepScreenOn(bool on)
{
    gKeepsScreenOn = on;
    Window::KeepScreenOn(on && gShown);
}

void WindowState::SetShown(bool shown)
{
    if (std::exchange(gShown, shown) == shown)
        return;
    KeepScreenOn(gKeepsScreenOn);
    if (shown)
    {
        AppEvents::Pause(false);
        SetFocus(true);
        return;
    }
    SetFocus(false);
    AppEvents::Pause(true);
    DeviceQueue::ReleaseAll();                  // what is let go meanwhile is never heard of
}

// ---------------------------------------------------------------- The system ends the program

// Saves and withdraws like a closed window. A second signal ends it at once, but when a terminal is closed, both the shell
// and the system tell the programs in it.
namespace
{
volatile std::sig_atomic_t gAskedToEnd = 0;

const FrameHook listen(Engine::Part::kStart, 200, [] {
    if (!Engine::options().window)
        return;
    struct sigaction action = {}, before = {};
    action.sa_handler = [](int) { gAskedToEnd = 1; };
    if (sigaction(SIGHUP, nullptr, &before) == 0 && before.sa_handler != SIG_IGN)       // else the player wants it to go on
        sigaction(SIGHUP, &action, nullptr);
    action.sa_flags = static_cast<int>(SA_RESETHAND);
    sigaction(SIGTERM, &action, nullptr);
    sigaction(SIGINT, &action, nullptr);
});

// The library of X displays ends the program in the middle of a call when its display goes away: at a logout, say. There is
// no frame after that, and nothing that has to do with the display may be called any more.
int EndWithoutDisplay(void*)
{
    static bool isEnding = false;
    if (!std::exchange(isEnding, true))
    {
        LogWarning("The display has gone away");
        if (!Engine::IsQuitting())
            AppEvents::Quit();
        Window::KeepLook();
    }
    std::_Exit(1);
}

const FrameHook watchDisplay(Engine::Part::kStart, 200, [] {
    using Handler = int (*)(void*);
    void* library = Engine::options().window ? dlopen("libX11.so.6", RTLD_LAZY | RTLD_NOLOAD) : nullptr;        // only if the window needs it
    if (const auto set = reinterpret_cast<Handler (*)(Handler)>(library ? dlsym(library, "XSetIOErrorHandler") : nullptr))
        set(&EndWithoutDisplay);
});

const FrameHook obey(Engine::Part::kDevices, 0, [] {
    if (!gAskedToEnd)
        return;
    gAskedToEnd = 0;
    Engine::Quit();
});
}
