// Graphics.h
// The drawing of a frame. The platform's window gives it a context; without one nothing is drawn
// and everything else still works.
#pragma once

#include "Engine/Graphics/Image.h"

class Graphics
{
public:
    static bool HasContext();
    static Image ReadWindow();                  // what the last frame showed

    struct Figures
    {
        int drawCalls = 0;
        int triangles = 0;
        int renderers = 0;
    };
    static const Figures& LastFrame();
};
