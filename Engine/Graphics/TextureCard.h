// TextureCard.h
// A texture's side on the graphics card. Every texture there is an array, most of them with one layer: the
// pages of the sprite sheets share a few, so that pictures of many sheets are drawn in one go.
// Colours are kept multiplied by their alpha: edges stay clean at any size.
#pragma once

#include "Engine/Graphics/Texture.h"

struct Texture::Card
{
    Card(int cardWidth, int cardHeight) : width(cardWidth), height(cardHeight) {}
    Card(const Card&) = delete;
    ~Card();

    void Put(const Image& image, int x, int y); // sends a part
    void Prepare();                             // everything is there for drawing
    unsigned Frame();                           // to draw into it
    Image Read() const;

    int width;                                  // pixels; other than the texture's for a sheet
    int height;
    Filter filter = Filter::kSmooth;
    bool isTarget = false;
    bool repeats = true;                        // beyond its edges
    Image waiting;                              // what was not sent yet
    std::string file;                           // or where that comes from,
    float fileScale = 1;                        // drawn larger than it was designed

    unsigned name = 0;                          // 0: not there yet
    bool needsLevels = false;                   // the smaller sizes are out of date
    unsigned frame = 0;
    unsigned depth = 0;

    int page = -1;                              // of the sprite sheets; it has no name of its own then
    std::string sheet;                          // whose pictures must all be there
};

void MultiplyByAlpha(Image& image);
void DivideByAlpha(Image& image);
