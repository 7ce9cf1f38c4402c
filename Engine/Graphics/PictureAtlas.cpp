/*
 * Packs the pictures of sprites into the layers of one OpenGL array texture. Put asks the grid for
 * a free rectangle, giving up places not seen lately before it grows, and then sends the picture's
 * levels there. The grid, the texture's name and the list of places are shared by the whole file
 * and must change together: the grid's layers are the texture's layers. The list points to the
 * callers' own Place objects, so each has to stay at its address while it's listed. The texture
 * calls need a current context.
 */
#include "Engine/Graphics/PictureAtlas.h"

#include "Engine/Core/Time.h"
#include "Engine/Graphics/PictureGrid.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/TextureCard.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <optional>
#include <utility>
#include <vector>

// What a full pasture needs. Growing takes a moment without a graphics card, so it's better done at the start.
static constexpr int kUsualLayers = 4;

namespace
{
float gScale = 0;
unsigned gName = 0;
PictureGrid gGrid;
std::vector<PictureAtlas::Place*> gPlaces;
}

float PictureAtlas::Scale()
{
    // Chosen once and then kept until the context goes, as the grid and the texture are both sized
    // by it. A screen 1080 pixels high gives 1.75, so a layer has 1792 pixels a side.
    if (gScale == 0)
        gScale = Screen::Height() <= 800 ? 1.5f : Screen::Height() <= 1200 ? 1.75f : Screen::Height() <= 1600 ? 2.f : 2.25f;
    return gScale;
}

int PictureAtlas::Size() { return static_cast<int>(kLargest * Scale()); }
unsigned PictureAtlas::Name() { return gName; }

size_t PictureAtlas::Bytes()
{
    // Four bytes a pixel over all levels. At a scale of 1.75 that's 1792, 896 and 448 pixels a
    // side, together 16,859,136 bytes for each layer.
    size_t bytes = 0;
    for (int level = 0; level < PictureAtlas::kLevels; ++level)
        bytes += static_cast<size_t>(Size() >> level) * static_cast<size_t>(Size() >> level) * 4;
    return bytes * static_cast<size_t>(gGrid.layers());
}

void PictureAtlas::Forget()
{
    // Nothing is deleted on the card, as the texture went with its context. A scale of 0 has it
    // chosen again for the screen as it is then.
    gScale = 0;
    gName = 0;
    gGrid = PictureGrid();
    gPlaces.clear();
}

// ---------------------------------------------------------------- The texture

static unsigned Create(int layers)
{
    unsigned name = 0;
    glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D_ARRAY, name);
    // Without this limit OpenGL would expect levels down to a single pixel and take the texture as
    // incomplete.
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

// From the texture before, on the card alone: nothing comes back to the program's memory.
static void CopyLayers(unsigned from, int count)
{
    // Copying between textures directly came with OpenGL 4.3. Older cards read each layer through
    // a framebuffer instead.
    static const bool isDirect = epoxy_gl_version() >= 43 || epoxy_has_gl_extension("GL_ARB_copy_image");
    int frameBefore = 0;
    unsigned frame = 0;
    glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &frameBefore);
    glGenFramebuffers(1, &frame);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, frame);
    for (int level = 0; level < PictureAtlas::kLevels; ++level)
    {
        const int size = PictureAtlas::Size() >> level;
        if (isDirect)
            glCopyImageSubData(from, GL_TEXTURE_2D_ARRAY, level, 0, 0, 0, gName, GL_TEXTURE_2D_ARRAY, level, 0, 0, 0, size, size, count);
        for (int layer = 0; layer < count && !isDirect; ++layer)
        {
            glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, from, level, layer);
            // Writes to the bound texture, which is the new one: Create leaves it bound.
            glCopyTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, 0, 0, layer, 0, 0, size, size);
        }
    }
    glBindFramebuffer(GL_READ_FRAMEBUFFER, static_cast<unsigned>(frameBefore));
    glDeleteFramebuffers(1, &frame);
}

// What it holds stays where it is: a picture of the window may be half collected.
static void Grow()
{
    // Layers are only added at the end, so all places stay valid. The first call makes four, each
    // later one adds a single layer. The grid goes first, since Create takes its count.
    const int before = gGrid.layers();
    if (before == 0)
        gGrid = PictureGrid(PictureAtlas::Size());
    for (int layer = before; layer < std::max(before + 1, kUsualLayers); ++layer)
        gGrid.AddLayer();
    // CopyLayers writes to gName, so the new name has to be there before it runs, and the old
    // texture must last until it's done.
    const unsigned old = std::exchange(gName, Create(gGrid.layers()));
    if (before > 0)
        CopyLayers(old, before);
    // The first time the old name is 0, which OpenGL ignores.
    glDeleteTextures(1, &old);
}

void PictureAtlas::Open()
{
    if (gGrid.layers() == 0)
        Grow();
}

static void Forget(int age)
{
    // The age is in frames: with 60, a place last seen in frame 100 goes from frame 160 on. A
    // layer of -1 tells its owner that the picture is no longer there.
    std::erase_if(gPlaces, [age](PictureAtlas::Place* place) {
        if (place->seen + age > Time::Frame())
            return false;
        gGrid.Free({ place->layer, place->x, place->y }, place->width, place->height);
        place->layer = -1;
        return true;
    });
}

// What wasn't seen for the longest time makes room first: drawing it again takes less time than growing.
static PictureGrid::Spot FindRoom(int width, int height)
{
    std::optional<PictureGrid::Spot> spot = gGrid.Find(width, height);
    // Tries 3600, 1800, 900, 450, 225 and 112 frames, and stops as soon as there's room. What was
    // seen less than 112 frames ago keeps its place.
    for (int age = 3600; !spot && age > 60; age /= 2)
    {
        Forget(age);
        spot = gGrid.Find(width, height);
    }
    // Ends only for a picture no larger than a layer, which a new, empty one can hold.
    while (!spot)
    {
        Grow();
        spot = gGrid.Find(width, height);
    }
    return *spot;
}

// ---------------------------------------------------------------- Pictures

void PictureAtlas::Put(Place& place, const PictureOrder::Levels& picture)
{
    const int width = picture[0].width();
    const int height = picture[0].height();
    const PictureGrid::Spot spot = FindRoom(width, height);
    // Overwrites the place without freeing what it held, so it's meant for one whose layer is -1.
    place = { spot.layer, spot.x, spot.y, width, height, Time::Frame() };
    gPlaces.push_back(&place);

    glBindTexture(GL_TEXTURE_2D_ARRAY, gName);
    for (int level = 0; level < kLevels; ++level)
    {
        const Image& image = picture[static_cast<size_t>(level)];
        // Cells of 16 pixels halve to 8 and 4, so places stay whole and apart on each level: x =
        // 48 becomes 24, then 12. The picture must bring all three levels.
        glTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, place.x >> level, place.y >> level, place.layer, image.width(), image.height(), 1, GL_RGBA, GL_UNSIGNED_BYTE,
            image.pixels().data());
    }
}
