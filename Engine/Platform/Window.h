// Window.h
// The window and what the system tells it. The only place that knows the windowing library, together
// with the other sources of this folder.
#pragma once

#include "Engine/Maths/Vector.h"

#include <string>

class Image;

class Window
{
public:
    // False when there's no display; the game goes on without a picture. 0 x 0: as the player left it, maximised at first.
    static bool Open(const std::string& title, int width, int height);
    static void Close();
    static bool IsOpen();
    static bool HasContext();                   // an OpenGL 3.3 core context, current on this thread
    static void Show();                         // the finished picture, when the display takes the next one
    static void FollowDisplay();                // in its rate of frames; again when the window came to another display
    static void FollowSize();                   // the picture takes the window's shape; again when that has changed
    static void SetCalm(bool calm);             // little moves: without a graphics card 30 frames a second do, as without the focus
    static void PollEvents();                   // feeds Input, AppEvents and Engine::Quit
    static void Wait(double seconds);           // sleeps, but no longer than until something happens
    static void KeepScreenOn(bool on);          // WindowState's, which knows whether it's seen
    static void ComeToFront();
    static bool IsOnlyThingShown();             // it fills the only display: one that takes the focus then covers it
    static bool IsSeen();                       // not when the system only pretends to have a display
    static void SetIcon(const Image& picture);

    // The window may have any size and shape. In a very narrow or wide one the picture stands in the middle.
    static void SwitchFullScreen();
    static void NoteLook();                     // whenever the system tells of a change
    static void KeepLook();                     // as noted, for the next start: needs no display any more
    struct Area                                 // in the window's finest pixels, from the lower left
    {
        int x;
        int y;
        int width;
        int height;
        bool isWhole;                           // nothing is left beside it
    };
    static Area PictureArea();
    static Vector2 ToPicture(float x, float y); // from where the system says something happened
    static Vector2 ToPicture(Vector2 part);     // the same by parts of the window

    // A dialog of the system, which the game waits for. False: the player chose the other answer, or there's no window.
    static bool Ask(const std::string& title, const std::string& message, const std::string& yes, const std::string& no);
};
