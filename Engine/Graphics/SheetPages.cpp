/*
 * Keeps pages as layers of array textures, kPagesInBook to a texture. Name finds a page's texture
 * and creates it when it is first asked for, Layer tells which layer is the page's, and Put
 * uploads a picture there together with its smaller levels. Sizes and positions on the card depend
 * on Scale, which is chosen once and then holds until Forget.
 */
#include "Engine/Graphics/SheetPages.h"

#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/TextureCard.h"

#include <epoxy/gl.h>

#include <utility>
#include <vector>

static constexpr int kLevels = 3;
static constexpr int kPagesInBook = 4;

static std::vector<unsigned> gBooks;            // textures of several pages each
// 0 until Scale has chosen.
static float gScale = 0;

float SheetPages::Scale()
{
    // A screen 1080 high gets 2. A later change of the window doesn't alter it, since the textures
    // made so far have their size from it.
    if (gScale == 0)
        gScale = Screen::Height() <= 800 ? 1.5f : Screen::Height() <= 1200 ? 2.f : 2.5f;
    return gScale;
}

void SheetPages::Forget()
{
    gBooks.clear();
    gScale = 0;
}

// With a scale of 1.5 the levels are 1536, 768 and 384 wide.
static int SizeOfLevel(int level) { return static_cast<int>(SheetPages::kSize * SheetPages::Scale()) >> level; }

static unsigned CreateBook()
{
    unsigned name = 0;
    glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D_ARRAY, name);
    // Without this GL would expect levels down to a single pixel and treat the texture as
    // incomplete.
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAX_LEVEL, kLevels - 1);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    // Leans towards the larger level, for a sharper picture.
    glTexParameterf(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_LOD_BIAS, -0.5f);
    for (int level = 0; level < kLevels; ++level)
        glTexImage3D(GL_TEXTURE_2D_ARRAY, level, GL_RGBA8, SizeOfLevel(level), SizeOfLevel(level), kPagesInBook, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    return name;
}

unsigned SheetPages::Name(int page)
{
    // Page 5 is in book 1, on layer 1. Books that are skipped keep the name 0 until they are
    // needed.
    const auto book = static_cast<size_t>(page / kPagesInBook);
    if (book >= gBooks.size())
        gBooks.resize(book + 1);
    if (gBooks[book] == 0)
        gBooks[book] = CreateBook();
    return gBooks[book];
}

int SheetPages::Layer(int page) { return page % kPagesInBook; }

// The mean of four pixels each; sides are even.
static Image Halve(const Image& image)
{
    Image half(image.width() / 2, image.height() / 2);
    const size_t row = static_cast<size_t>(image.width()) * 4;
    uint8_t* to = half.pixels().data();
    for (int y = 0; y < half.height(); ++y)
    {
        const uint8_t* from = image.pixels().data() + static_cast<size_t>(y) * 2 * row;
        // Each step goes two pixels, 8 bytes, to the right in both rows. The 2 that is added
        // rounds the mean instead of cutting it off.
        for (int x = 0; x < half.width(); ++x, from += 8)
            for (int channel = 0; channel < 4; ++channel)
                *to++ = static_cast<uint8_t>((from[channel] + from[channel + 4] + from[row + static_cast<size_t>(channel)] + from[row + static_cast<size_t>(channel) + 4] + 2) / 4);
    }
    return half;
}

void SheetPages::Put(int page, int x, int y, Image picture)
{
    MultiplyByAlpha(picture);
    glBindTexture(GL_TEXTURE_2D_ARRAY, Name(page));
    // A cell that begins at 8 lies at 12, 6 and 3 on the three levels with a scale of 1.5, so
    // halving loses nothing.
    int left = static_cast<int>(static_cast<float>(x) * Scale());
    int bottom = static_cast<int>(static_cast<float>(y) * Scale());
    for (int level = 0; level < kLevels; ++level)
    {
        glTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, left, bottom, Layer(page), picture.width(), picture.height(), 1, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels().data());
        picture = Halve(picture);
        left /= 2;
        bottom /= 2;
    }
}
