// Canvas.h
// The picture that the window's cameras draw on. It stays readable after it was shown.
#pragma once

#include "Engine/Graphics/Image.h"

class Canvas
{
public:
    static void Open();
    // From now on everything is drawn here. It may have fewer pixels than the picture: returns how many to one of that,
    // along a side.
    static float Bind();
    static float BindLandscape();               // may have still fewer where the processor draws, and is enlarged when it's finished
    static void FinishLandscape();
    static void SetDetail(float detail);        // 1: as many
    static float detail();
    static void Clear();
    static void CopyToWindow();
    static Image Read();                        // what was copied last
    static void Forget();                       // the context is gone
};
