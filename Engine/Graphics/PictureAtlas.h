// PictureAtlas.h
// The one texture on the graphics card that holds the pictures of sprites, so that all of them can be drawn in one go.
// Each gets its place when it's first drawn; the texture grows with them. Their smaller sizes lie beside them, each in
// a cell of its own, so that none shines into its neighbour.
#pragma once

#include "Engine/Graphics/PictureOrder.h"

#include <cstddef>

class PictureAtlas
{
public:
    static constexpr int kLargest = 1024;       // design pixels, both ways: larger pictures have a texture of their own
    static constexpr int kLevels = 3;           // its own size and the smaller ones

    struct Place
    {
        int layer = -1;                         // not there
        int x = 0;                              // pixels
        int y = 0;
        int width = 0;
        int height = 0;
        int seen = 0;                           // the last frame that showed it
    };
    // The sides are multiples of 4 pixels. When there's no room left, what wasn't seen for long loses its place.
    static void Put(Place& place, const PictureOrder::Levels& picture);

    // Pixels on the card for a design pixel: more than one, as much is drawn larger than it was designed.
    static float Scale();
    static int Size();                          // pixels of a layer, both ways
    static unsigned Name();                     // changes when it grows
    static size_t Bytes();                      // on the card
    static void Open();                         // rather than when the first picture comes: it takes a moment
    static void Forget();                       // the context is gone
};
