#include "Engine/Platform/Window.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/Preferences.h"
#include "Engine/Graphics/Graphics.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Platform/InputEvents.h"
#include "Engine/Platform/WindowState.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <utility>

static SDL_Window* gWindow = nullptr;
static SDL_GLContext gContext = nullptr;
static bool gIsCalm = false;
static bool gIsPlayers = false;                 // who decides how it looks, and finds it so again

// What the next start finds. Noted with each change: at a logout the display has gone away before the game hears of it.
static struct Look
{
    bool isFull;
    bool isLarge;
    int display;
    SDL_Point size;                             // in the system's points, when it last left some of the screen free
} gLook;
static bool gIsGrowing = false;                 // the system was asked to maximise it, and hasn't yet; some never do

// Where it comes back to from the whole screen.
static struct Home
{
    int display = -1;                           // none: it began on the whole screen
    SDL_Point corner = {};
    bool isAlone = false;                       // nobody else puts it there
} gHome;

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

// Each picture waits for the display. A limit of just its rate would now and then come too late for one, so it's a
// little higher; it holds where nothing waits.
void Window::FollowDisplay()
{
    constexpr int kUsual = 60;
    constexpr int kCalm = 30;
    SDL_DisplayMode mode;
    const bool isKnown = gWindow && SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(gWindow), &mode) == 0 && mode.refresh_rate > 0;
    const int rate = isKnown ? mode.refresh_rate : kUsual;
    const bool isCalm = !WindowState::HasFocus() || (gIsCalm && gContext && !Graphics::HasCard());
    Time::SetTargetFrameRate(isCalm ? kCalm : rate + rate / 10);
}

void Window::SetCalm(bool calm)
{
    if (std::exchange(gIsCalm, calm) != calm)
        FollowDisplay();
}

static void CreateContext()
{
    gContext = SDL_GL_CreateContext(gWindow);
    if (!gContext)
        return LogError(std::string("No OpenGL 3.3, so nothing is drawn: ") + SDL_GetError());
    SDL_GL_MakeCurrent(gWindow, gContext);
    SDL_GL_SetSwapInterval(1);
}

// Displays, dialogs and the loading screen's pictures are made for these shapes. Windows beyond them keep a black margin; one
// that fills a 21:9 screen beside its frame and a panel doesn't.
static void LimitShape(int& width, int& height)
{
    static constexpr float kNarrowest = 4 / 3.f;
    static constexpr float kWidest = 2.6f;
    const auto limit = [](int length, float most) { return std::min(length, static_cast<int>(std::lround(most))); };
    width = limit(width, static_cast<float>(height) * kWidest);
    height = limit(height, static_cast<float>(width) / kNarrowest);
}

// One that is off may still be listed.
static bool HasRoom(int display)
{
    SDL_Rect room;
    return SDL_GetDisplayUsableBounds(display, &room) == 0 && !SDL_RectEmpty(&room);
}

static int DisplayWithRoom(int wanted)
{
    for (int display = 0; !HasRoom(wanted) && display < SDL_GetNumVideoDisplays(); ++display)
        wanted = display;
    return wanted;
}

// At first, and where the last one doesn't fit any more, two thirds of what there's room for.
static SDL_Point KeptSize(int display)
{
    SDL_Rect room = { .w = 1920, .h = 1080 };
    SDL_GetDisplayUsableBounds(display, &room);
    if (std::min(gLook.size.x, gLook.size.y) > 0 && gLook.size.x <= room.w && gLook.size.y <= room.h)
        return gLook.size;
    LimitShape(room.w, room.h);
    return { room.w * 2 / 3, room.h * 2 / 3 };
}

// Texts can't be read on a smaller one. The system forgets it for a window that began on the whole screen.
static void SetSmallestSize() { SDL_SetWindowMinimumSize(gWindow, 320, 180); }

static SDL_Window* Create(const std::string& title, int width, int height)
{
    if (!gIsPlayers)
        return SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, SDL_WINDOW_OPENGL);
    gLook = { Preferences::GetInt("window.full") != 0, Preferences::GetInt("window.large", 1) != 0, Preferences::GetInt("window.display"),
        { Preferences::GetInt("window.width"), Preferences::GetInt("window.height") } };
    gHome = {};
    gIsGrowing = false;
    const int display = DisplayWithRoom(gLook.display);
    const int middle = static_cast<int>(SDL_WINDOWPOS_CENTERED_DISPLAY(display));
    const unsigned look = gLook.isFull ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0;
    SDL_Point size = KeptSize(display);
    if (SDL_DisplayMode screen; gLook.isFull && SDL_GetDesktopDisplayMode(display, &screen) == 0)
        size = { screen.w, screen.h };          // without a window manager nobody else makes it as large
    return SDL_CreateWindow(title.c_str(), middle, middle, size.x, size.y, SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | look);
}

// Without a window manager nobody else makes it larger. There it has no frame, either. False: there is one.
static bool FillScreenAlone()
{
    int top = 0, left = 0, bottom = 0, right = 0;
    SDL_PumpEvents();                           // which tell of the frame
    SDL_Rect screen;
    const bool isAlone = SDL_GetWindowBordersSize(gWindow, &top, &left, &bottom, &right) == 0 && top + left + bottom + right == 0;
    if (!isAlone || SDL_GetDisplayBounds(SDL_GetWindowDisplayIndex(gWindow), &screen) != 0)
        return false;
    SDL_SetWindowSize(gWindow, screen.w, screen.h);
    SDL_SetWindowPosition(gWindow, screen.x, screen.y);
    gIsGrowing = false;
    return true;
}

static void Maximise()
{
    gIsGrowing = true;
    SDL_MaximizeWindow(gWindow);
}

static bool IsFullScreen() { return (SDL_GetWindowFlags(gWindow) & SDL_WINDOW_FULLSCREEN_DESKTOP) == SDL_WINDOW_FULLSCREEN_DESKTOP; }

// In the window's shape, but as high as on the whole screen: what is measured in pixels stays the same while the player
// changes the window's size.
void Window::FollowSize()
{
    if (!gWindow || !gIsPlayers)
        return;
    int width = 0;
    int height = 0;
    int points = 0;                                     // each may be several pixels
    SDL_GL_GetDrawableSize(gWindow, &width, &height);
    SDL_GetWindowSize(gWindow, nullptr, &points);
    int highest = 0;
    if (SDL_DisplayMode screen; !IsFullScreen() && SDL_GetDesktopDisplayMode(SDL_GetWindowDisplayIndex(gWindow), &screen) == 0)
    {
        LimitShape(screen.w, screen.h);
        highest = screen.h * height / points;
    }
    LimitShape(width, height);
    const float scale = std::max(static_cast<float>(highest) / static_cast<float>(height), 1.f);
    const auto scaled = [scale](int length) { return static_cast<int>(std::lround(static_cast<float>(length) * scale)); };
    Screen::SetSize(scaled(width), scaled(height), DotsPerInch());
}

bool Window::Open(const std::string& title, int width, int height)
{
    Close();
    // Fingers and mouse each speak for themselves.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_VIDEO_MINIMIZE_ON_FOCUS_LOSS, "0");
    SDL_SetHint(SDL_HINT_APP_NAME, title.c_str());              // the desktop says who keeps the screen on
    if (!SetUpVideo())
    {
        LogWarning(std::string("No window: ") + SDL_GetError());
        return false;
    }
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
    gIsPlayers = width == 0;
    gWindow = Create(title, width, height);
    if (!gWindow)
    {
        LogWarning(std::string("No window: ") + SDL_GetError());
        return false;
    }
    CreateContext();
    FollowDisplay();
    if (!gIsPlayers)
        Screen::SetSize(width, height, DotsPerInch());
    else
    {
        SetSmallestSize();
        if (!gLook.isFull && gLook.isLarge)
        {
            Maximise();                         // created so, it would keep its size, and Wayland ends the program
            FillScreenAlone();
        }
        FollowSize();
    }
    return true;
}

// Once it has been minimised, the library no longer knows whether it's maximised.
static bool IsLarge()
{
    int width = 0, height = 0, top = 0, left = 0, bottom = 0, right = 0;
    SDL_GetWindowSize(gWindow, &width, &height);
    SDL_GetWindowBordersSize(gWindow, &top, &left, &bottom, &right);
    SDL_Rect room;
    const bool isKnown = SDL_GetDisplayUsableBounds(gLook.display, &room) == 0;
    return (SDL_GetWindowFlags(gWindow) & SDL_WINDOW_MAXIMIZED) != 0 || (isKnown && left + width + right >= room.w && top + height + bottom >= room.h);
}

void Window::NoteLook()
{
    if (!gWindow || !gIsPlayers)
        return;
    gLook.isFull = IsFullScreen();
    gLook.display = DisplayWithRoom(SDL_GetWindowDisplayIndex(gWindow));
    if (gLook.isFull)
        return;                                 // its size is the screen's
    gIsGrowing = gIsGrowing && (SDL_GetWindowFlags(gWindow) & SDL_WINDOW_MAXIMIZED) == 0;
    const bool isLarge = IsLarge();
    gLook.isLarge = isLarge || gIsGrowing;
    if (!isLarge)
        SDL_GetWindowSize(gWindow, &gLook.size.x, &gLook.size.y);
}

void Window::KeepLook()
{
    if (!gWindow || !gIsPlayers)
        return;
    Preferences::SetInt("window.full", gLook.isFull);
    Preferences::SetInt("window.display", gLook.display);
    Preferences::SetInt("window.large", gLook.isLarge);
    Preferences::SetInt("window.width", gLook.size.x);
    Preferences::SetInt("window.height", gLook.size.y);
}

void Window::Close()
{
    if (!gWindow)
        return;
    NoteLook();
    KeepLook();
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

bool Window::Ask(const std::string& title, const std::string& message, const std::string& yes, const std::string& no)
{
    const SDL_MessageBoxButtonData buttons[] = {
        { SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT, 1, yes.c_str() },
        { SDL_MESSAGEBOX_BUTTON_ESCAPEKEY_DEFAULT, 0, no.c_str() },
    };
    SDL_MessageBoxData box = {};
    box.window = gWindow;
    box.title = title.c_str();
    box.message = message.c_str();
    box.buttons = buttons;
    box.numbuttons = no.empty() ? 1 : 2;
    int pressed = 0;
    return IsSeen() && SDL_ShowMessageBox(&box, &pressed) == 0 && pressed == 1;
}

void Window::ComeToFront()
{
    if (!gWindow)
        return;
    SDL_ShowWindow(gWindow);                    // minimised, it's hidden, and raising alone doesn't show it
    SDL_RaiseWindow(gWindow);
}

bool Window::IsOnlyThingShown()
{
    int screens = 0;
    for (int display = 0; display < SDL_GetNumVideoDisplays(); ++display)
        screens += HasRoom(display);
    return gWindow && IsFullScreen() && screens == 1;
}

bool Window::IsSeen()
{
    const char* driver = gWindow ? SDL_GetCurrentVideoDriver() : nullptr;
    return driver && std::strcmp(driver, "offscreen") != 0 && std::strcmp(driver, "dummy") != 0;
}

void Window::SetIcon(const Image& picture)
{
    if (!gWindow)
        return;
    const int width = picture.width();
    const size_t row = static_cast<size_t>(width) * 4;
    std::vector<uint8_t> fromTop;
    for (int y = picture.height() - 1; y >= 0; --y)
        fromTop.insert(fromTop.end(), picture.pixels().begin() + static_cast<std::ptrdiff_t>(static_cast<size_t>(y) * row),
            picture.pixels().begin() + static_cast<std::ptrdiff_t>(static_cast<size_t>(y + 1) * row));
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(fromTop.data(), width, picture.height(), 32, width * 4, SDL_PIXELFORMAT_RGBA32);
    if (!surface)
        return;
    SDL_SetWindowIcon(gWindow, surface);
    SDL_FreeSurface(surface);
}

// ---------------------------------------------------------------- Its shape

void Window::SwitchFullScreen()
{
    if (!gWindow || !gIsPlayers)
        return;
    if (!IsFullScreen())
    {
        NoteLook();                             // to come back to
        gHome.display = gLook.display;
        SDL_GetWindowPosition(gWindow, &gHome.corner.x, &gHome.corner.y);
        SDL_RestoreWindow(gWindow);             // maximised, it would come back higher than Wayland lets it
        gHome.isAlone = FillScreenAlone();
        SDL_SetWindowFullscreen(gWindow, SDL_WINDOW_FULLSCREEN_DESKTOP);
        return;
    }
    const int display = DisplayWithRoom(SDL_GetWindowDisplayIndex(gWindow));
    const SDL_Point size = KeptSize(display);
    SDL_SetWindowFullscreen(gWindow, 0);
    SDL_SetWindowSize(gWindow, size.x, size.y);
    if (display != gHome.display)
    {
        SetSmallestSize();                      // moves it, too
        SDL_SetWindowPosition(gWindow, SDL_WINDOWPOS_CENTERED_DISPLAY(display), SDL_WINDOWPOS_CENTERED_DISPLAY(display));
    }
    else if (gHome.isAlone)
        SDL_SetWindowPosition(gWindow, gHome.corner.x, gHome.corner.y);
    if (!gLook.isLarge)
        return;
    Maximise();
    if (gHome.isAlone)
        FillScreenAlone();
}

Window::Area Window::PictureArea()
{
    int width = Screen::Width();
    int height = Screen::Height();
    if (gWindow)
        SDL_GL_GetDrawableSize(gWindow, &width, &height);
    const float scale = std::min(static_cast<float>(width) / static_cast<float>(Screen::Width()), static_cast<float>(height) / static_cast<float>(Screen::Height()));
    const int pictureWidth = static_cast<int>(std::lround(static_cast<float>(Screen::Width()) * scale));
    const int pictureHeight = static_cast<int>(std::lround(static_cast<float>(Screen::Height()) * scale));
    return { (width - pictureWidth) / 2, (height - pictureHeight) / 2, pictureWidth, pictureHeight, pictureWidth == width && pictureHeight == height };
}

Vector2 Window::ToPicture(Vector2 part)
{
    int width = Screen::Width();
    int height = Screen::Height();
    if (gWindow)
        SDL_GL_GetDrawableSize(gWindow, &width, &height);
    const Area area = PictureArea();
    const Vector2 pixel(part.x * static_cast<float>(width), (1 - part.y) * static_cast<float>(height));         // the system counts from the top
    return { (pixel.x - static_cast<float>(area.x)) * static_cast<float>(Screen::Width()) / static_cast<float>(area.width),
        (pixel.y - static_cast<float>(area.y)) * static_cast<float>(Screen::Height()) / static_cast<float>(area.height) };
}

Vector2 Window::ToPicture(float x, float y)
{
    int width = Screen::Width();
    int height = Screen::Height();
    if (gWindow)
        SDL_GetWindowSize(gWindow, &width, &height);
    return ToPicture(Vector2(x / static_cast<float>(width), y / static_cast<float>(height)));
}
