// WindowState.h
// Whether the program is shown and has the focus, told to the game in pairs. A hidden window is the phone's
// background: the game is paused there, and the screen may go dark. A lost focus alone is not, unless another window now covers the game.
#pragma once

class WindowState
{
public:
    static void SetFocus(bool focused);
    static void SetShown(bool shown);
    static bool HasFocus();
    static void KeepScreenOn(bool on);          // as long as the window is shown
    static void Reset();
};
