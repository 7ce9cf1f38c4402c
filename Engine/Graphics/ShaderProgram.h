// ShaderProgram.h
// A shader on the graphics card.
#pragma once

#include "Engine/Graphics/Look.h"

class ShaderProgram
{
public:
    static void MakeNext();                     // one ahead, in each frame until all are there: it takes a moment
    // Made now when it's new. Binds it with the camera's matrix (16 numbers).
    static void Use(int shader, const float* viewProjection);
    static void Set(const Look& look);          // of the shader in use
    static void Forget();                       // the context is gone
};
