// DevGui.h
// Small windows for developers, drawn over the game. Places are pixels from the upper left of the screen, y down.
//
// Whoever has windows listens to OnDraw and shows them there, in every frame anew: buttons answer whether they
// were pressed just now. Things follow each other downwards, in a row to the right. It works without a picture too.
#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Geometry.h"

#include <functional>
#include <string>

class DevGui
{
public:
    static Event<>& OnDraw();                       // once a frame, when the cameras have drawn

    enum class Drag
    {
        kNowhere,
        kTitle,
        kAnywhere,                                  // where nothing in it takes the press
    };
    // Moves the rectangle when the window is dragged, and makes it larger when the content needs it.
    static void Window(int id, const std::string& title, Rect& rect, Drag drag, const std::function<void()>& content);

    static void BeginColumn();
    static void EndColumn();
    static void BeginRow(int parts, float width = 0);   // of equal width, but for those that say their own. 0: as wide as it goes
    static void EndRow();
    static void BeginScroll(Vector2& position);     // takes the room that the rest of the window leaves; keeps the position up to date
    static void EndScroll();

    static void Space(float height);
    static bool Button(const std::string& text, float height);
    static void Label(const std::string& text);
    static void Box(const std::string& text, float width);
    // At a place of the window's own, without a part in the order.
    static bool ButtonAt(const Rect& place, const std::string& text);
    static void BoxAt(const Rect& place, const std::string& text);

    static Color tint();                            // of buttons and boxes
    static void setTint(Color tint);

    static Rect LastRect();                         // of what was placed or ended last, on the screen
    static float BoxWidth(const std::string& text); // that it needs, without any break
    static float TitleHeight();                     // the upper border of a window
};
