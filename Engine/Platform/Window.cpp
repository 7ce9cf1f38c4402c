#include "Engine/Platform/Window.h"

#include "Engine/Core/Log.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Platform/InputEvents.h"

#include <SDL.h>

#include <cmath>

static SDL_Window* gWindow = nullptr;
static SDL_GLContext gContext = nullptr;

static float DotsPerInch()
{
    float dots = 0;
    return SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(gWindow), nullptr, &dots, nullptr) == 0 ? dots : 0;
}

// Once for the whole run: graphics drivers don't take it well when they are unloaded and come back.
static bool SetUpVideo()
{
    static const bool ready = [] {
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
            return false;
        SDL_GL_LoadLibrary(nullptr);
        return true;
    }();
    return ready;
}

static void CreateContext()
{
    gContext = SDL_GL_CreateContext(gWindow);
    if (!gContext)
        return LogWarning(std::string("No OpenGL 3.3, so nothing is drawn: ") + SDL_GetError());
    SDL_GL_MakeCurrent(gWindow, gContext);
    SDL_GL_SetSwapInterval(1);
}

bool Window::Open(const std::string& title, int width, int height)
{
    Close();
    // Fingers and mouse each speak for themselves.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    if (!SetUpVideo())
    {
        LogWarning(std::string("No window: ") + SDL_GetError());
        return false;
    }
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
    gWindow = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, SDL_WINDOW_OPENGL);
    if (!gWindow)
    {
        LogWarning(std::string("No window: ") + SDL_GetError());
        return false;
    }
    CreateContext();
    Screen::SetSize(width, height, DotsPerInch());
    return true;
}

void Window::Close()
{
    if (!gWindow)
        return;
    if (gContext)
        SDL_GL_DeleteContext(gContext);
    gContext = nullptr;
    SDL_DestroyWindow(gWindow);
    gWindow = nullptr;
}

bool Window::IsOpen() { return gWindow != nullptr; }
bool Window::HasContext() { return gContext != nullptr; }

void Window::Show()
{
    if (gContext)
        SDL_GL_SwapWindow(gWindow);
}

void Window::PollEvents()
{
    if (!gWindow)
        return;
    SDL_Event event;
    while (SDL_PollEvent(&event))
        HandleInputEvent(&event);
}

void Window::Wait(double seconds)
{
    if (gWindow)
        SDL_WaitEventTimeout(nullptr, static_cast<int>(std::ceil(seconds * 1000)));
}

void Window::KeepScreenOn(bool on)
{
    if (!gWindow)
        return;
    if (on)
        SDL_DisableScreenSaver();
    else
        SDL_EnableScreenSaver();
}

void Window::ComeToFront()
{
    if (!gWindow)
        return;
    SDL_RestoreWindow(gWindow);
    SDL_RaiseWindow(gWindow);
}
