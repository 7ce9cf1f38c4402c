// Window.h
// The window and what the system tells it. The only place that knows the windowing library, together
// with the other sources of this folder.
#pragma once

#include <string>

class Window
{
public:
    // False when there's no display; the game goes on without a picture.
    static bool Open(const std::string& title, int width, int height);
    static void Close();
    static bool IsOpen();
    static bool HasContext();                   // an OpenGL 3.3 core context, current on this thread
    static void Show();                         // the finished picture
    static void PollEvents();                   // feeds Input, AppEvents and Engine::Quit
    static void Wait(double seconds);           // sleeps, but no longer than until something happens
    static void KeepScreenOn(bool on);
    static void ComeToFront();
};
