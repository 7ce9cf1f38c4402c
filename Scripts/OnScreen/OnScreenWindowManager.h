// OnScreenWindowManager.h
// Keeps the developer windows: a main window lists them and opens them. It is in the game in every build, since
// presses on a window must not reach the pasture; only development builds have a way to show one.
//
// The pad can work them: the left stick goes from control to control, A presses, the right stick moves the window,
// X goes back to the main window, B hides.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Geometry.h"

#include <vector>

class OnScreenInputModule;
class OnScreenWindow;

class OnScreenWindowManager : public Behaviour
{
public:
    static OnScreenWindowManager* instance() { return sInstance; }

    // Pixels, from the size that the screen had at first.
    static float BUTTON_HEIGHT();
    static int TITLE_HEIGHT();
    static float SCROLLBAR_WIDTH();

    void RegisterWindow(OnScreenWindow* window);                // somewhere on the screen, closed
    void UnregisterWindow(OnScreenWindow* window);

    bool InputIsOnWindow(Vector2 position) const;               // as Input counts: from the lower left
    bool HasVisibleWindows(bool countMainWindow) const;
    void HighlightWindow(OnScreenWindow* window);               // gives it the pad's focus, and opens it

    bool GamePadInput() const { return mGamePadInput; }         // the pad works the windows, not the game
    void SetGamePadInput(bool on);
    void GamepadInputToggleWindows();                           // shows the main window, or closes everything
    bool IsMainWindowShown() const { return showWindowManager; }

    void GamepadInputUp();
    void GamepadInputDown();
    void GamepadInputLeft();
    void GamepadInputRight();
    void GamepadInputClick();
    void GamepadInputHighlightMainWindow();
    void GamepadInputHide();
    void GamepadInputDrag(Vector2 direction);

protected:
    void Created() override;
    void Start() override;

private:
    static const ComponentClass<OnScreenWindowManager> registered;
    static Ref<OnScreenWindowManager> sInstance;

    void DrawWindows();
    void DrawMainWindow();
    void FocusEntry(int index);
    void ToWindow(void (OnScreenWindow::*command)());

    float gamepadDragSpeed = 10;                                // pixels per second; set in the scene
    Ref<SceneObject> developerWindows;                          // the object with the windows: only development builds have them
    bool mGamePadInput = false;
    Ref<OnScreenInputModule> mInputModule;
    bool showWindowManager = false;
    std::vector<Ref<OnScreenWindow>> windows;
    Rect mMainWindowRect;
    bool mGamepadMainWindowHighligted = true;
    Ref<OnScreenWindow> mHighlightedWindow;
    int focusedButton = 0;                                      // in the main window
    int mLastWindowId = 0;                                      // the main window's own
};
