// Canvas.h
// The picture that the window's cameras draw on. It stays readable after it was shown.
#pragma once

#include "Engine/Graphics/Image.h"

class Canvas
{
public:
    static void Open(int width, int height);
    static void Bind();                         // from now on everything is drawn here
    // The same for a landscape. Where the processor draws, it may have fewer pixels, and is enlarged when it's finished:
    // returns how many to one of the picture, along a side.
    static float BindLandscape();
    static void FinishLandscape();
    static void SetDetail(float detail);        // 1: as many
    static float detail();
    static void Clear();
    static void CopyToWindow();
    static Image Read();                        // what was copied last
    static void Forget();                       // the context is gone
};
