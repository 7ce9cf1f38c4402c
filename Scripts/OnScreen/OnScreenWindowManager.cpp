/*
 * Keeps the list of developer windows, draws them together with a main window that toggles them,
 * and hands the pad's commands on. Windows add and remove themselves through RegisterWindow and
 * UnregisterWindow. The pad's focus is either in the main window, where focusedButton counts the
 * rows, or in mHighlightedWindow; mGamepadMainWindowHighligted tells which. Clicking a row moves
 * the focus into its window, and hiding that window brings it back.
 */
#include "Scripts/OnScreen/OnScreenWindowManager.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Dev/DevGui.h"
#include "Engine/Graphics/Screen.h"
#include "Scripts/DebugStuff/Cheats.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/OnScreen/OnScreenButton.h"
#include "Scripts/OnScreen/OnScreenInputModule.h"
#include "Scripts/OnScreen/OnScreenWindow.h"

#include <algorithm>

const ComponentClass<OnScreenWindowManager> OnScreenWindowManager::registered =
    ComponentClass<OnScreenWindowManager>("OnScreenWindowManager")
        .Field("gamepadDragSpeed", &OnScreenWindowManager::gamepadDragSpeed)
        .Field("developerWindows", &OnScreenWindowManager::developerWindows);

Ref<OnScreenWindowManager> OnScreenWindowManager::sInstance;

float OnScreenWindowManager::BUTTON_HEIGHT()
{
    // Worked out at the first call and then kept, so a later change of resolution doesn't alter
    // it. The division is in whole numbers: a height of 1080 gives 67, and TITLE_HEIGHT then 22.
    static const float height = static_cast<float>(Screen::Height() / 16);
    return height;
}

int OnScreenWindowManager::TITLE_HEIGHT() { return static_cast<int>(BUTTON_HEIGHT() / 3); }

float OnScreenWindowManager::SCROLLBAR_WIDTH()
{
    static const auto width = static_cast<float>(Screen::Width() / 70);
    return width;
}

void OnScreenWindowManager::Created()
{
    // A second manager removes itself before it hooks into DevGui, so the windows aren't drawn
    // twice.
    if (sInstance)
        return Destroy(this);
    sInstance = this;
    mMainWindowRect = { 20, 20, static_cast<float>(Screen::Width() / 4), 20 };
    DevGui::OnDraw().Add(this, &OnScreenWindowManager::DrawWindows);
    // Everything below is for development builds alone; the drawing hook above is set in the
    // others too.
    if (!Engine::options().development)
        return;
    if (developerWindows)
        developerWindows->setActive(true);
    Config::EnableCheats(true);
    if (Cheats* cheats = GlobalGameObjects::Cheats())
        cheats->EnableCheats(true);
}

void OnScreenWindowManager::Start()
{
    mInputModule = Get<OnScreenInputModule>();
    // The module starts switched off and follows SetGamePadInput from then on.
    if (mInputModule)
        mInputModule->setEnabled(false);
}

void OnScreenWindowManager::SetGamePadInput(bool on)
{
    mGamePadInput = on;
    if (mInputModule)
        mInputModule->setEnabled(on);
}

// ---------------------------------------------------------------- The windows

void OnScreenWindowManager::RegisterWindow(OnScreenWindow* window)
{
    // The max makes the range 0 to 0 for a window wider than the screen, which then starts at the
    // left edge.
    window->rect.x = Random::Float(0, std::max(static_cast<float>(Screen::Width()) - window->rect.width, 0.f));
    window->rect.y = Random::Float(0, std::max(static_cast<float>(Screen::Height()) - window->rect.height, 0.f));
    // Counted up before use, so the first window gets 1; 0 is the id that DrawWindows gives the
    // main window.
    window->windowId = ++mLastWindowId;
    window->setShow(false);
    windows.push_back(window);
}

void OnScreenWindowManager::UnregisterWindow(OnScreenWindow* window)
{
    std::erase(windows, window);
    // The list may have become shorter than the focused row: with the focus on row 4 of five
    // windows, it moves to row 3.
    FocusEntry(focusedButton);
}

bool OnScreenWindowManager::InputIsOnWindow(Vector2 position) const
{
    // The position counts from the lower left and the rectangle from the upper left, so y is
    // turned over first.
    if (showWindowManager && mMainWindowRect.Contains({ position.x, static_cast<float>(Screen::Height()) - position.y }))
        return true;
    const auto isOn = [&](const auto& window) { return window && window->show() && window->IsInputOnGUI(position); };
    return std::any_of(windows.begin(), windows.end(), isOn);
}

bool OnScreenWindowManager::HasVisibleWindows(bool countMainWindow) const
{
    const auto isShown = [](const auto& window) { return window && window->show(); };
    return (countMainWindow && showWindowManager) || std::any_of(windows.begin(), windows.end(), isShown);
}

void OnScreenWindowManager::DrawWindows()
{
    if (showWindowManager)
        DevGui::Window(0, "Windows", mMainWindowRect, DevGui::Drag::kAnywhere, [this] { DrawMainWindow(); });
    // Goes by index and reads the size anew each time, so a list that changes during the drawing
    // leaves no invalid iterator behind.
    for (size_t i = 0; i < windows.size(); ++i)
        if (OnScreenWindow* window = windows[i]; window && window->show())
        {
            window->StayOnScreen();
            DevGui::Window(window->windowId, window->windowTitle(), window->rect, DevGui::Drag::kAnywhere, [window] { window->Draw(); });
        }
}

void OnScreenWindowManager::DrawMainWindow()
{
    for (size_t i = 0; i < windows.size(); ++i)
    {
        OnScreenWindow* window = windows[i];
        if (!window)
            continue;
        // The button lives for this one draw, so its highlight has to be set again each time.
        OnScreenButton entry(window->windowTitle(), [window] { window->setShow(!window->show()); });
        if (mGamePadInput && mGamepadMainWindowHighligted && static_cast<int>(i) == focusedButton)
            entry.OnGamepadActive();
        entry.Draw();
    }
}

// ---------------------------------------------------------------- The pad

void OnScreenWindowManager::HighlightWindow(OnScreenWindow* window)
{
    mHighlightedWindow = window;
    mGamepadMainWindowHighligted = false;
    window->GamepadSelect();
    window->setShow(true);
}

// With three windows, 5 becomes 2 and -1 becomes 0. An empty list gives an upper limit of -1; the
// outer max still lifts that to 0, where std::clamp would be undefined.
void OnScreenWindowManager::FocusEntry(int index) { focusedButton = std::max(std::min(index, static_cast<int>(windows.size()) - 1), 0); }

void OnScreenWindowManager::ToWindow(void (OnScreenWindow::*command)())
{
    // The command is dropped while the main window has the focus or when the highlighted window is
    // gone. That is why the callers can call this without asking who has the focus.
    if (!mGamepadMainWindowHighligted && mHighlightedWindow)
        (mHighlightedWindow.get()->*command)();
}

void OnScreenWindowManager::GamepadInputUp()
{
    if (!HasVisibleWindows(true))
        return;
    if (mGamepadMainWindowHighligted)
        FocusEntry(focusedButton - 1);
    ToWindow(&OnScreenWindow::GamepadInputUp);
}

void OnScreenWindowManager::GamepadInputDown()
{
    if (!HasVisibleWindows(true))
        return;
    if (mGamepadMainWindowHighligted)
        FocusEntry(focusedButton + 1);
    ToWindow(&OnScreenWindow::GamepadInputDown);
}

void OnScreenWindowManager::GamepadInputLeft()
{
    // The main window is a single column, so left and right matter only when another window is
    // shown.
    if (HasVisibleWindows(false))
        ToWindow(&OnScreenWindow::GamepadInputLeft);
}

void OnScreenWindowManager::GamepadInputRight()
{
    if (HasVisibleWindows(false))
        ToWindow(&OnScreenWindow::GamepadInputRight);
}

void OnScreenWindowManager::GamepadInputClick()
{
    if (!HasVisibleWindows(true))
        return;
    if (!mGamepadMainWindowHighligted)
        return ToWindow(&OnScreenWindow::GamepadInputClick);
    // An empty list leaves focusedButton at 0, which would be no valid index here.
    if (!windows.empty())
        HighlightWindow(windows[static_cast<size_t>(focusedButton)]);
    // On coming back, the main window starts at its first row again.
    focusedButton = 0;
}

void OnScreenWindowManager::GamepadInputHighlightMainWindow()
{
    if (!HasVisibleWindows(true))
        return;
    mHighlightedWindow = nullptr;
    mGamepadMainWindowHighligted = true;
}

void OnScreenWindowManager::GamepadInputHide()
{
    if (!HasVisibleWindows(true))
        return;
    // Hiding goes in two steps: the first press closes the highlighted window and returns to the
    // list, the next closes the list and flips the pad input.
    if (mGamepadMainWindowHighligted)
    {
        showWindowManager = false;
        return SetGamePadInput(!mGamePadInput);
    }
    if (mHighlightedWindow)
        mHighlightedWindow->setShow(false);
    GamepadInputHighlightMainWindow();
}

void OnScreenWindowManager::GamepadInputDrag(Vector2 direction)
{
    if (!HasVisibleWindows(true))
        return;
    const Vector2 way = direction * (gamepadDragSpeed * RealTimesystem::RealDeltaTime());
    if (!mGamepadMainWindowHighligted && !mHighlightedWindow)
        return;
    // A reference, so the window itself moves. StayOnScreen doesn't pull it back, since dragging
    // changes no size.
    Rect& rect = mGamepadMainWindowHighligted ? mMainWindowRect : mHighlightedWindow->rect;
    rect.x += way.x;
    rect.y += way.y;
}

void OnScreenWindowManager::GamepadInputToggleWindows()
{
    showWindowManager = !showWindowManager;
    // Closing the list closes the other windows with it; opening it brings none of them back.
    if (!showWindowManager)
        for (size_t i = 0; i < windows.size(); ++i)
            if (windows[i])
                windows[i]->setShow(false);
    // After opening, this puts the focus on the list. After closing, nothing is visible and the
    // call returns at once, so the old focus stays until the next opening.
    GamepadInputHighlightMainWindow();
}
