#include "Engine/Graphics/PictureAtlas.h"

#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/TextureCard.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <utility>
#include <vector>

namespace
{
// Pictures of about the same height side by side.
struct Shelf
{
    int layer;
    int y;
    int height;
    int x;                                      // where the next one goes

    bool Takes(int width, int wantedHeight, int mostHeight) const
    {
        return height >= wantedHeight && height <= mostHeight && x + width <= PictureAtlas::Size();
    }
};

float gScale = 0;
unsigned gName = 0;
int gLayers = 0;
std::vector<Shelf> gShelves;
std::vector<int> gFilled;                       // of each layer: up to where its shelves reach
}

float PictureAtlas::Scale()
{
    if (gScale == 0)
        gScale = Screen::Height() <= 800 ? 1.5f : Screen::Height() <= 1200 ? 2.f : 2.5f;
    return gScale;
}

int PictureAtlas::Size() { return static_cast<int>(kLargest * Scale()); }
unsigned PictureAtlas::Name() { return gName; }

size_t PictureAtlas::Bytes()
{
    size_t bytes = 0;
    for (int level = 0; level < PictureAtlas::kLevels; ++level)
        bytes += static_cast<size_t>(Size() >> level) * static_cast<size_t>(Size() >> level) * 4;
    return bytes * static_cast<size_t>(gLayers);
}

void PictureAtlas::Forget()
{
    gScale = 0;
    gName = 0;
    gLayers = 0;
    gShelves.clear();
    gFilled.clear();
}

// ---------------------------------------------------------------- The texture

static unsigned Create(int layers)
{
    unsigned name = 0;
    glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D_ARRAY, name);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAX_LEVEL, PictureAtlas::kLevels - 1);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexParameterf(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_LOD_BIAS, -0.5f);
    for (int level = 0; level < PictureAtlas::kLevels; ++level)
        glTexImage3D(GL_TEXTURE_2D_ARRAY, level, GL_RGBA8, PictureAtlas::Size() >> level, PictureAtlas::Size() >> level, layers, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    return name;
}

// On the card alone: nothing comes back to the program's memory.
static void CopyLayers(unsigned from, int count)
{
    int drawnTo = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &drawnTo);
    unsigned frame = 0;
    glGenFramebuffers(1, &frame);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, frame);
    for (int layer = 0; layer < count; ++layer)
        for (int level = 0; level < PictureAtlas::kLevels; ++level)
        {
            const int size = PictureAtlas::Size() >> level;
            glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, from, level, layer);
            glCopyTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, 0, 0, layer, 0, 0, size, size);
        }
    glBindFramebuffer(GL_READ_FRAMEBUFFER, static_cast<unsigned>(drawnTo));
    glDeleteFramebuffers(1, &frame);
}

static void Grow()
{
    const unsigned before = std::exchange(gName, Create(gLayers + 1));
    if (gLayers > 0)
        CopyLayers(before, gLayers);
    glDeleteTextures(1, &before);
    ++gLayers;
    gFilled.push_back(0);
}

// ---------------------------------------------------------------- Places

static Shelf* FindShelf(int width, int height, int mostHeight)
{
    Shelf* best = nullptr;
    for (Shelf& shelf : gShelves)
        if (shelf.Takes(width, height, mostHeight) && (!best || shelf.height < best->height))
            best = &shelf;
    return best;
}

static Shelf* AddShelf(int height)
{
    for (size_t layer = 0; layer < gFilled.size(); ++layer)
        if (gFilled[layer] + height <= PictureAtlas::Size())
        {
            gShelves.push_back({ static_cast<int>(layer), std::exchange(gFilled[layer], gFilled[layer] + height), height, 0 });
            return &gShelves.back();
        }
    return nullptr;
}

static PictureAtlas::Place FindPlace(int width, int height)
{
    Shelf* shelf = FindShelf(width, height, height + height / 4);
    if (!shelf)
        shelf = AddShelf(height);
    if (!shelf)
        shelf = FindShelf(width, height, PictureAtlas::Size());
    if (!shelf)
    {
        Grow();
        shelf = AddShelf(height);
    }
    return { shelf->layer, std::exchange(shelf->x, shelf->x + width), shelf->y };
}

// The mean of four pixels each; sides are even.
static Image Halve(const Image& image)
{
    Image half(image.width() / 2, image.height() / 2);
    const size_t row = static_cast<size_t>(image.width()) * 4;
    uint8_t* to = half.pixels().data();
    for (int y = 0; y < half.height(); ++y)
    {
        const uint8_t* from = image.pixels().data() + static_cast<size_t>(y) * 2 * row;
        for (int x = 0; x < half.width(); ++x, from += 8)
            for (int channel = 0; channel < 4; ++channel)
                *to++ = static_cast<uint8_t>((from[channel] + from[channel + 4] + from[row + static_cast<size_t>(channel)] + from[row + static_cast<size_t>(channel) + 4] + 2) / 4);
    }
    return half;
}

PictureAtlas::Place PictureAtlas::Put(Image picture)
{
    MultiplyByAlpha(picture);
    const Place place = FindPlace(picture.width(), picture.height());
    glBindTexture(GL_TEXTURE_2D_ARRAY, gName);
    for (int level = 0; level < PictureAtlas::kLevels; ++level)
    {
        if (level > 0)
            picture = Halve(picture);
        glTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, place.x >> level, place.y >> level, place.layer, picture.width(), picture.height(), 1, GL_RGBA, GL_UNSIGNED_BYTE,
            picture.pixels().data());
    }
    return place;
}
