// SheetPlace.h
#pragma once

#include "Engine/Graphics/PictureAtlas.h"
#include "Engine/Maths/Vector.h"

#include <string>

// Where one picture lies: its cell on a page of its sheet, in design pixels, which never changes, and its place on the
// graphics card, which it gets when it's first drawn.
struct SheetPlace
{
    std::string name;
    std::string file;
    Vector2 size;                               // of the picture
    int page = 0;
    int pageSize = 0;                           // both ways
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;
    PictureAtlas::Place onCard;

    // From the page's coordinates to those of the card's texture: scale, then offset.
    float scale = 1;
    Vector2 offset;
};
