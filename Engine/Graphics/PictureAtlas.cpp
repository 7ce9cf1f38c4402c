#include "Engine/Graphics/PictureAtlas.h"

#include "Engine/Core/Time.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/TextureCard.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <functional>
#include <iterator>
#include <tuple>
#include <utility>
#include <vector>

namespace
{
struct Spot
{
    int layer;
    int x;
    int y;
};

// Pictures of about the same height stand side by side on shelves.
class Layout
{
public:
    int layers() const { return static_cast<int>(mFilled.size()); }

    // There's always one: layers are added as needed.
    Spot Find(int width, int height)
    {
        Shelf* shelf = FindShelf(width, height, height + height / 4);
        if (!shelf)
            shelf = AddShelf(height);
        if (!shelf)
            shelf = FindShelf(width, height, PictureAtlas::Size());
        if (!shelf)
        {
            mFilled.push_back(0);
            shelf = AddShelf(height);
        }
        return { shelf->layer, std::exchange(shelf->x, shelf->x + width), shelf->y };
    }

private:
    struct Shelf
    {
        int layer;
        int y;
        int height;
        int x;                                  // where the next one goes
    };

    Shelf* FindShelf(int width, int height, int mostHeight)
    {
        Shelf* best = nullptr;
        for (Shelf& shelf : mShelves)
            if (shelf.height >= height && shelf.height <= mostHeight && shelf.x + width <= PictureAtlas::Size() && (!best || shelf.height < best->height))
                best = &shelf;
        return best;
    }

    Shelf* AddShelf(int height)
    {
        for (size_t layer = 0; layer < mFilled.size(); ++layer)
            if (mFilled[layer] + height <= PictureAtlas::Size())
            {
                mShelves.push_back({ static_cast<int>(layer), std::exchange(mFilled[layer], mFilled[layer] + height), height, 0 });
                return &mShelves.back();
            }
        return nullptr;
    }

    std::vector<Shelf> mShelves;
    std::vector<int> mFilled;                   // of each layer: up to where its shelves reach
};

float gScale = 0;
unsigned gName = 0;
int gLayers = 0;
int gLastTidy = 0;
Layout gLayout;
std::vector<PictureAtlas::Place*> gPlaces;
}

float PictureAtlas::Scale()
{
    if (gScale == 0)
        gScale = Screen::Height() <= 800 ? 1.5f : Screen::Height() <= 1200 ? 1.75f : 2.5f;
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
    gLastTidy = 0;
    gLayout = {};
    gPlaces.clear();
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

// Into the texture that is bound, on the card alone: nothing comes back to the program's memory.
static void CopyPart(unsigned from, Spot source, unsigned to, Spot target, int width, int height)
{
    static const bool isDirect = epoxy_gl_version() >= 43 || epoxy_has_gl_extension("GL_ARB_copy_image");
    for (int level = 0; level < PictureAtlas::kLevels; ++level)
    {
        if (isDirect)
        {
            glCopyImageSubData(from, GL_TEXTURE_2D_ARRAY, level, source.x >> level, source.y >> level, source.layer, to, GL_TEXTURE_2D_ARRAY, level, target.x >> level,
                target.y >> level, target.layer, width >> level, height >> level, 1);
            continue;
        }
        glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, from, level, source.layer);
        glCopyTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, target.x >> level, target.y >> level, target.layer, source.x >> level, source.y >> level, width >> level, height >> level);
    }
}

// 'copy' takes over from the one before.
template <class Copy> static void Replace(int layers, const Copy& copy)
{
    const unsigned before = std::exchange(gName, Create(layers));
    int frameBefore = 0;
    unsigned frame = 0;
    glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &frameBefore);
    glGenFramebuffers(1, &frame);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, frame);
    copy(before);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, static_cast<unsigned>(frameBefore));
    glDeleteFramebuffers(1, &frame);
    glDeleteTextures(1, &before);
    gLayers = layers;
}

// What it holds stays where it is: a picture of the window may be half collected.
static void Grow(int layers)
{
    Replace(layers, [](unsigned before) {
        for (int layer = 0; layer < gLayers; ++layer)
            CopyPart(before, { layer, 0, 0 }, gName, { layer, 0, 0 }, PictureAtlas::Size(), PictureAtlas::Size());
    });
}

void PictureAtlas::Tidy()
{
    if (Time::Frame() < gLastTidy + kForgotten)
        return;
    gLastTidy = Time::Frame();
    std::vector<Place*> kept;
    std::ranges::copy_if(gPlaces, std::back_inserter(kept), [](const Place* place) { return place->seen + kForgotten > Time::Frame(); });
    std::ranges::stable_sort(kept, std::greater(), [](const Place* place) { return place->height; });
    Layout layout;
    std::vector<Spot> spots;
    for (const Place* place : kept)
        spots.push_back(layout.Find(place->width, place->height));
    const int layers = layout.layers() + 1;     // with room for what comes next
    if (layers >= gLayers)
        return;

    Replace(layers, [&](unsigned before) {
        for (size_t i = 0; i < kept.size(); ++i)
            CopyPart(before, { kept[i]->layer, kept[i]->x, kept[i]->y }, gName, spots[i], kept[i]->width, kept[i]->height);
    });
    for (Place* place : gPlaces)
        place->layer = -1;
    for (size_t i = 0; i < kept.size(); ++i)
        std::tie(kept[i]->layer, kept[i]->x, kept[i]->y) = std::tuple(spots[i].layer, spots[i].x, spots[i].y);
    gPlaces = std::move(kept);
    gLayout = std::move(layout);
}

// ---------------------------------------------------------------- Pictures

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

void PictureAtlas::Put(Place& place, Image picture)
{
    MultiplyByAlpha(picture);
    const Spot spot = gLayout.Find(picture.width(), picture.height());
    if (gLayout.layers() > gLayers)
        Grow(gLayout.layers());
    place = { spot.layer, spot.x, spot.y, picture.width(), picture.height(), Time::Frame() };
    gPlaces.push_back(&place);

    glBindTexture(GL_TEXTURE_2D_ARRAY, gName);
    for (int level = 0; level < kLevels; ++level)
    {
        if (level > 0)
            picture = Halve(picture);
        glTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, place.x >> level, place.y >> level, place.layer, picture.width(), picture.height(), 1, GL_RGBA, GL_UNSIGNED_BYTE,
            picture.pixels().data());
    }
}
