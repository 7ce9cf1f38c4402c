#include "Engine/Platform/WindowState.h"

#include "Engine/Core/Engine.h"
#include "Engine/Platform/DeviceQueue.h"
#include "Engine/Platform/Window.h"

#include <csignal>
#include <utility>

static const FrameHook start(Engine::Part::kStart, 0, &WindowState::Reset);

static bool gShown = true;
static bool gFocused = true;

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

void WindowState::SetShown(bool shown)
{
    if (std::exchange(gShown, shown) == shown)
        return;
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

const FrameHook obey(Engine::Part::kDevices, 0, [] {
    if (!gAskedToEnd)
        return;
    gAskedToEnd = 0;
    Engine::Quit();
});
}
