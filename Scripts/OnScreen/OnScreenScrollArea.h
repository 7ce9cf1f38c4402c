// OnScreenScrollArea.h
// A part of a window whose content may be longer than the window.
#pragma once

#include "Engine/Maths/Geometry.h"
#include "Scripts/OnScreen/OnScreenElement.h"

class OnScreenScrollArea : public OnScreenElement
{
public:
    Vector2 scrollPosition;
    bool updateRect = false;                    // only then it knows where it was drawn
    Rect rect;

    void Begin();                               // the content is drawn between these two
    void End();
    void Draw() override {}
};
