// SheetPlace.h
#pragma once

#include "Engine/Graphics/PictureAtlas.h"
#include "Engine/Graphics/PictureOrder.h"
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
    int pageWidth = 0;
    int pageHeight = 0;
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;
    PictureAtlas::Place onCard;
    PictureOrder order;

    // From the page's coordinates to those of the card's texture: scaled, then moved.
    Vector2 scale() const { return Vector2(static_cast<float>(pageWidth), static_cast<float>(pageHeight)) / PictureAtlas::kLargest; }
    Vector2 offset() const
    {
        const float toPixels = PictureAtlas::Scale();
        return Vector2(static_cast<float>(onCard.x) - static_cast<float>(x) * toPixels, static_cast<float>(onCard.y) - static_cast<float>(y) * toPixels) /
               static_cast<float>(PictureAtlas::Size());
    }
};
