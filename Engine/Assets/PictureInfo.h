// PictureInfo.h
// What a picture's file says about it, read without drawing it.
#pragma once

#include "Engine/Maths/Vector.h"

#include <string>

struct PictureInfo
{
    std::string name;                   // the file's, or data-name
    Vector2 size;                       // pixels
    Vector2 pivot;                      // pixels from the lower left; the middle unless data-pivot says otherwise
    float pixelsPerUnit = 100;          // or data-units

    // Throws FormatError when the file is none.
    static PictureInfo Read(const std::string& path);
};
