// TextureCard.h
// A texture's side on the graphics card. Every texture there is an array, most of them with one layer. Those of sprites
// have none of their own: their pictures lie in the PictureAtlas, so that all of them are drawn in one go.
// Colours are kept multiplied by their alpha: edges stay clean at any size.
#pragma once

#include "Engine/Graphics/PictureOrder.h"
#include "Engine/Graphics/Texture.h"

struct SheetPlace;

struct Texture::Card
{
    Card(int cardWidth, int cardHeight) : width(cardWidth), height(cardHeight) {}
    Card(const Card&) = delete;
    ~Card();

    void Put(const Image& image, int x, int y); // sends a part
    bool Prepare();                             // for drawing; false: its picture isn't there yet
    unsigned Frame();                           // to draw into it
    Image Read() const;
    void SetUp();
    std::function<Image()> Drawing() const;
    bool DrawFromFile();
    size_t Bytes() const;
    static size_t BytesOfAll();
    void Forget();                              // until it's seen again; only what can be drawn from its file
    // The one that nobody has seen for the longest time, when they take more than two fifths as much as the PictureAtlas.
    static void ForgetUnseen();

    int width;                                  // pixels; other than the texture's for a sheet
    int height;
    Filter filter = Filter::kSmooth;
    bool isTarget = false;
    bool repeats = true;                        // beyond its edges
    Image waiting;                              // what was not sent yet
    std::string file;                           // or where that comes from,
    std::string sheet;                          // or whose pictures it shows,
    int page = 0;
    float fileScale = 1;                        // drawn larger than it was designed
    PictureOrder order;                         // of that
    PictureOrder::Levels kept;                  // who came back once will come again: no need to draw it anew
    bool wasDrawn = false;

    unsigned name = 0;                          // 0: not there yet
    int seen = 0;                               // the last frame that needed it
    bool needsLevels = false;                   // the smaller sizes are out of date
    unsigned frame = 0;
    unsigned depth = 0;

    SheetPlace* place = nullptr;                // of a sprite's picture: it has no name of its own then
};

void MultiplyByAlpha(Image& image);
void DivideByAlpha(Image& image);
