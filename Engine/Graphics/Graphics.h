// Graphics.h
// The drawing of a frame. The platform's window gives it a context; without one nothing is drawn
// and everything else still works.
#pragma once

#include "Engine/Graphics/Image.h"
#include "Engine/Maths/Vector.h"

class Material;

class Graphics
{
public:
    static bool HasContext();
    static bool HasCard();                      // otherwise the processor draws
    // Off: frames are played without being drawn, many times faster where there's no graphics card.
    static void SetDrawing(bool drawing);
    static bool IsDrawing();
    static Image ReadWindow();                  // what the last frame showed

    // Over the picture of a camera, in its OnAfterRender. Lines are as wide as 'width' in the world.
    static void DrawLine(Vector3 from, Vector3 to, float width, Color color, const Material& material);
    static void DrawQuad(const Vector3 (&corners)[4], Color color, const Material& material);

    struct Figures
    {
        int drawCalls = 0;
        int triangles = 0;
        int renderers = 0;
        size_t textureBytes = 0;                // on the graphics card
    };
    static const Figures& LastFrame();
};
