// A window that changes while the picture keeps its size.
#include "Engine/Core/Engine.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/Preferences.h"
#include "Engine/Graphics/Graphics.h"
#include "Engine/Graphics/PictureOrder.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Platform/Window.h"
#include "Engine/Platform/WindowState.h"
#include "Tests/Engine/Basics/TemporaryFolder.h"

#include <csignal>
#include <cstdlib>

class WindowTest : public TemporaryFolder
{
};

TEST_F(WindowTest, PressesFindTheirPlaceOnThePicture)
{
    Engine::Start({ .window = false, .width = 1600, .height = 900, .sound = false });
    EXPECT_EQ(Window::ToPicture(0, 0), Vector2(0, 900));
    EXPECT_EQ(Window::ToPicture(Vector2(0.5f, 1)), Vector2(800, 0));
    EXPECT_TRUE(Window::PictureArea().isWhole);
    Engine::Stop();
}

TEST_F(WindowTest, APlayersWindowTellsThePicturesSize)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    Engine::Start({ .width = 0, .height = 0, .sound = false });
    EXPECT_GT(Screen::Width(), 0);
    const Window::Area area = Window::PictureArea();
    EXPECT_EQ(area.width, Screen::Width());
    EXPECT_EQ(area.height, Screen::Height());
    EXPECT_TRUE(area.isWhole);
    Engine::Stop();
}

// However the player left the window: pages and dialogs need their room, and he may want the whole screen again.
TEST_F(WindowTest, AWindowOfAnyShapeShowsTheWholeScreensPicture)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    Engine::Start({ .width = 0, .height = 0, .sound = false });
    const int width = Screen::Width();
    EXPECT_TRUE(Window::IsOnlyThingShown());
    Engine::Stop();
    Preferences::SetInt("window.full", 0);
    Preferences::SetInt("window.width", 340);
    Preferences::SetInt("window.height", 690);
    Engine::Start({ .width = 0, .height = 0, .sound = false });
    EXPECT_EQ(Screen::Width(), width);
    EXPECT_FALSE(Window::IsOnlyThingShown());
    const Window::Area area = Window::PictureArea();
    EXPECT_EQ(area.width, 340);
    EXPECT_GT(area.y, 200);
    EXPECT_FALSE(area.isWhole);
    Engine::Frame();
    EXPECT_EQ(Graphics::ReadWindow().width(), width);
    PictureOrder::SetFramesWait(false);         // as for players
    Engine::Frame();
    PictureOrder::SetFramesWait(true);
    EXPECT_EQ(Graphics::ReadWindow().width(), area.width) << "only what is seen is drawn";
    Engine::Stop();
}

TEST_F(WindowTest, ShowsFewerFramesWhereNobodyMinds)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    Engine::Start({ .sound = false });
    const int usual = Time::TargetFrameRate();
    EXPECT_GE(usual, 60);
    WindowState::SetFocus(false);
    EXPECT_EQ(Time::TargetFrameRate(), 30);
    WindowState::SetFocus(true);
    EXPECT_EQ(Time::TargetFrameRate(), usual);
    Window::SetCalm(true);
    EXPECT_EQ(Time::TargetFrameRate(), Graphics::HasContext() && !Graphics::HasCard() ? 30 : usual);
    Window::SetCalm(false);
    EXPECT_EQ(Time::TargetFrameRate(), usual);
    Engine::Stop();
}

extern "C" int SDL_IsScreenSaverEnabled();      // what the window's library tells the desktop

TEST_F(WindowTest, TheScreenMayGoDarkWhileNobodySeesTheGame)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    Engine::Start({ .sound = false });
    WindowState::KeepScreenOn(true);
    EXPECT_FALSE(SDL_IsScreenSaverEnabled());
    WindowState::SetShown(false);
    EXPECT_TRUE(SDL_IsScreenSaverEnabled());
    WindowState::SetShown(true);
    EXPECT_FALSE(SDL_IsScreenSaverEnabled());
    Engine::Stop();
    EXPECT_TRUE(SDL_IsScreenSaverEnabled());
}

// The shell and the system both tell of it, and the game still has to save.
TEST_F(WindowTest, AClosedTerminalClosesIt)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    std::signal(SIGHUP, SIG_DFL);
    Engine::Start({ .sound = false });
    raise(SIGHUP);
    raise(SIGHUP);
    Engine::Run();
    Engine::Stop();
}
