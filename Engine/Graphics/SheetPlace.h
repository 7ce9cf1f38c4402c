// SheetPlace.h
#pragma once

#include "Engine/Maths/Vector.h"

#include <string>

// Where one picture lies on the pages of the sprite sheets: its cell, in design pixels.
struct SheetPlace
{
    std::string name;
    std::string file;
    Vector2 size;                               // of the picture
    int page = 0;
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;
    bool drawn = false;
};
