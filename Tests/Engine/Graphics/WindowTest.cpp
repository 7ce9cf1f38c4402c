// A window that changes, and the picture in it.
#include "Engine/Core/Engine.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/Preferences.h"
#include "Engine/Graphics/Graphics.h"
#include "Engine/Graphics/PictureOrder.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Platform/Window.h"
#include "Engine/Platform/WindowState.h"
#include "Tests/Engine/Basics/TemporaryFolder.h"

#include <algorithm>
#include <csignal>
#include <cstdlib>

// The fixture starts no engine. Each test sets its preferences first and then calls Engine::Start
// and Engine::Stop itself, some of them more than once.
class WindowTest : public TemporaryFolder
{
};

TEST_F(WindowTest, PressesFindTheirPlaceOnThePicture)
{
    Engine::Start({ .window = false, .width = 1600, .height = 900, .sound = false });
    // Whole numbers are pixels counted down from the window's top, while the picture counts up
    // from its bottom: the top left corner is at height 900.
    EXPECT_EQ(Window::ToPicture(0, 0), Vector2(0, 900));
    // A vector holds shares of the window instead: half of 1600 is 800, and 1 is the bottom edge,
    // height 0.
    EXPECT_EQ(Window::ToPicture(Vector2(0.5f, 1)), Vector2(800, 0));
    EXPECT_TRUE(Window::PictureArea().isWhole);
    Engine::Stop();
}

// However the player left it. Pages and dialogs need their room: a very narrow or wide one keeps a margin.
TEST_F(WindowTest, ThePictureHasTheWindowsShapeAndTheScreensHeight)
{
    // Has to be set before the engine starts SDL's video. The last 0 keeps a driver that the
    // caller has already chosen.
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    Preferences::SetInt("window.large", 0);
    int highest = 0;
    // Shapes are held between 4:3 and 2.6. 340 by 690 is about 0.49 and gets 4:3, 960 by 320 is 3
    // and gets 2.6; the two in the middle keep their own.
    const struct { int width; int height; float shape; } cases[] = { { 340, 690, 4 / 3.f }, { 800, 600, 4 / 3.f }, { 900, 500, 1.8f }, { 960, 320, 2.6f } };
    for (const auto& window : cases)
    {
        Preferences::SetInt("window.width", window.width);
        Preferences::SetInt("window.height", window.height);
        // With width and height 0 the size comes from the preferences set above.
        Engine::Start({ .width = 0, .height = 0, .sound = false });
        EXPECT_FALSE(Window::IsOnlyThingShown());
        EXPECT_NEAR(static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height()), window.shape, 0.005f) << window.width;
        highest = std::max(highest, Screen::Height());
        EXPECT_EQ(Screen::Height(), highest) << "pixels mean the same in each";
        const Window::Area area = Window::PictureArea();
        // True for just the two middle cases, whose shape is within the limits and needs no
        // margin.
        EXPECT_EQ(area.isWhole, window.width >= 800 && window.width < 960);
        // Looser than the check of the screen, as a small area rounds to whole pixels more
        // coarsely.
        EXPECT_NEAR(static_cast<float>(area.width) / static_cast<float>(area.height), window.shape, 0.01f);
        Engine::Frame();
        EXPECT_EQ(Graphics::ReadWindow().width(), Screen::Width());
        // While frames wait, the picture read back has the screen's width; without it, the width
        // of the area in the window. It is switched back before the next read and the next start.
        PictureOrder::SetFramesWait(false);     // as for players
        Engine::Frame();
        PictureOrder::SetFramesWait(true);
        EXPECT_EQ(Graphics::ReadWindow().width(), area.width) << "only what is seen is drawn";
        Engine::Stop();
    }
}

TEST_F(WindowTest, TheWholeScreenIsKeptAndLeft)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    Engine::Start({ .width = 0, .height = 0, .sound = false });
    EXPECT_FALSE(Window::IsOnlyThingShown()) << "at first there's a frame with a button to close it";
    Window::SwitchFullScreen();
    EXPECT_TRUE(Window::IsOnlyThingShown());
    Engine::Frame();
    // Writes the preferences while the window still exists, so the check needn't wait for
    // Engine::Stop.
    Window::KeepLook();
    EXPECT_EQ(Preferences::GetInt("window.full"), 1) << "all that is done when the display goes away";
    Engine::Stop();
    // A window size is stored beside the full screen. It must not shape the picture now, but it is
    // what leaving the full screen goes back to.
    Preferences::SetInt("window.width", 400);
    Preferences::SetInt("window.height", 200);
    Engine::Start({ .width = 0, .height = 0, .sound = false });
    EXPECT_TRUE(Window::IsOnlyThingShown());
    const Window::Area area = Window::PictureArea();
    EXPECT_EQ(area.width, Screen::Width());
    EXPECT_EQ(area.height, Screen::Height());
    EXPECT_TRUE(area.isWhole);
    Window::SwitchFullScreen();
    // The new size arrives with a frame's events. 400 by 200 is 2:1, within the limits, so the
    // picture takes that shape.
    Engine::Frame();
    EXPECT_EQ(Screen::Width(), 2 * Screen::Height()) << "a wider picture, as soon as the system tells";
    Engine::Stop();
}

TEST_F(WindowTest, ItsSizeIsKeptWhereTheSystemDoesntMaximiseIt)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    Engine::Start({ .width = 0, .height = 0, .sound = false });
    Engine::Stop();
    // No size was stored before, so this one was written by the run itself.
    EXPECT_GT(Preferences::GetInt("window.width"), 0);
}

TEST_F(WindowTest, ShowsFewerFramesWhereNobodyMinds)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    Engine::Start({ .sound = false });
    const int usual = Time::TargetFrameRate();
    EXPECT_GE(usual, 60);
    // Losing the focus lowers the rate at once, without a frame in between, and gaining it
    // restores the usual one.
    WindowState::SetFocus(false);
    EXPECT_EQ(Time::TargetFrameRate(), 30);
    WindowState::SetFocus(true);
    EXPECT_EQ(Time::TargetFrameRate(), usual);
    Window::SetCalm(true);
    // Calm saves frames only where there is a context but no graphics card, so what is wanted
    // depends on the machine that runs the test.
    EXPECT_EQ(Time::TargetFrameRate(), Graphics::HasContext() && !Graphics::HasCard() ? 30 : usual);
    Window::SetCalm(false);
    EXPECT_EQ(Time::TargetFrameRate(), usual);
    Engine::Stop();
}

// Declared by hand instead of including SDL's header; the C linkage is needed to find the
// library's function.
extern "C" int SDL_IsScreenSaverEnabled();      // what the window's library tells the desktop

TEST_F(WindowTest, TheScreenMayGoDarkWhileNobodySeesTheGame)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    Engine::Start({ .sound = false });
    WindowState::KeepScreenOn(true);
    EXPECT_FALSE(SDL_IsScreenSaverEnabled());
    WindowState::SetShown(false);
    EXPECT_TRUE(SDL_IsScreenSaverEnabled());
    // The wish to keep the screen on outlasts the hiding: nobody asks again, yet the saver is off
    // once more. Only Engine::Stop gives it up.
    WindowState::SetShown(true);
    EXPECT_FALSE(SDL_IsScreenSaverEnabled());
    Engine::Stop();
    EXPECT_TRUE(SDL_IsScreenSaverEnabled());
}

// The shell and the system both tell of it, and the game still has to save.
TEST_F(WindowTest, AClosedTerminalClosesIt)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    // A process started with nohup inherits this signal as ignored. The default makes the start
    // the same everywhere.
    std::signal(SIGHUP, SIG_DFL);
    Engine::Start({ .sound = false });
    raise(SIGHUP);
    // A second signal must find a handler too, as the default action would end the process before
    // the game can save.
    raise(SIGHUP);
    // Has to return by itself because of the signals; nothing else here ends the loop.
    Engine::Run();
    Engine::Stop();
}
