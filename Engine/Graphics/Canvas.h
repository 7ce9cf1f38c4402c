// Canvas.h
// The picture that the window's cameras draw on. It stays readable after it was shown.
#pragma once

#include "Engine/Graphics/Image.h"

class Canvas
{
public:
    static void Open(int width, int height);
    static void Bind();                         // from now on everything is drawn here
    static void Clear();
    static void CopyToWindow();
    static Image Read();                        // what was copied last
    static void Forget();                       // the context is gone
};
