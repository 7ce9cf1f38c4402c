#include "Engine/Text/Typeface.h"

#include "Engine/Core/Log.h"
#include "Engine/Files/Files.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Text/DistanceField.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <algorithm>
#include <map>
#include <utility>

namespace
{
constexpr int kEm = 64;                 // pixels a letter is drawn with; distances stay smooth up to many times that size
constexpr int kMargin = DistanceField::kReach;
constexpr int kPageSize = 1024;

FT_Library Library()
{
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        if (FT_Init_FreeType(&made) != 0)
            LogError("The font library can't be started.");
        return made;
    }();
    return library;
}

// The library's first row is the highest one, ours the lowest.
std::vector<uint8_t> Coverage(const FT_Bitmap& bitmap, int width, int height)
{
    std::vector<uint8_t> coverage(static_cast<size_t>(width * height));
    for (int y = 0; y < static_cast<int>(bitmap.rows); ++y)
        std::copy_n(bitmap.buffer + y * bitmap.pitch, bitmap.width, coverage.begin() + (height - 1 - kMargin - y) * width + kMargin);
    return coverage;
}

// Hands the outline's lines over, its bends as short lines.
class OutlineWalk
{
public:
    OutlineWalk(DistanceField& field, Vector2 corner) : mField(field), mCorner(corner) {}

    void Run(FT_Outline& outline)
    {
        const FT_Outline_Funcs steps = { &MoveTo, &LineTo, &ConicTo, &CubicTo, 0, 0 };
        FT_Outline_Decompose(&outline, &steps, this);
    }

private:
    Vector2 Place(const FT_Vector* point) const { return Vector2(static_cast<float>(point->x), static_cast<float>(point->y)) / 64 - mCorner; }

    void BendTo(Vector2 a, Vector2 b, Vector2 end)
    {
        const Vector2 start = mAt;
        const int lines = std::max(1, CeilToInt((Distance(start, a) + Distance(a, b) + Distance(b, end)) / 2));
        for (int i = 1; i <= lines; ++i)
        {
            const float t = static_cast<float>(i) / static_cast<float>(lines);
            const float s = 1 - t;
            LineTo(start * (s * s * s) + a * (3 * s * s * t) + b * (3 * s * t * t) + end * (t * t * t));
        }
    }
    void LineTo(Vector2 end)
    {
        mField.AddLine(mAt, end);
        mAt = end;
    }

    static OutlineWalk& Self(void* walk) { return *static_cast<OutlineWalk*>(walk); }
    static int MoveTo(const FT_Vector* to, void* walk)
    {
        Self(walk).mAt = Self(walk).Place(to);
        return 0;
    }
    static int LineTo(const FT_Vector* to, void* walk)
    {
        Self(walk).LineTo(Self(walk).Place(to));
        return 0;
    }
    static int ConicTo(const FT_Vector* control, const FT_Vector* to, void* walk)
    {
        OutlineWalk& self = Self(walk);
        const Vector2 middle = self.Place(control);
        const Vector2 end = self.Place(to);
        self.BendTo(self.mAt + (middle - self.mAt) * (2.f / 3), end + (middle - end) * (2.f / 3), end);
        return 0;
    }
    static int CubicTo(const FT_Vector* a, const FT_Vector* b, const FT_Vector* to, void* walk)
    {
        Self(walk).BendTo(Self(walk).Place(a), Self(walk).Place(b), Self(walk).Place(to));
        return 0;
    }

    DistanceField& mField;
    Vector2 mCorner;
    Vector2 mAt;
};

Image ToImage(const std::vector<uint8_t>& distances, int width, int height)
{
    Image image(width, height);
    uint8_t* pixel = image.pixels().data();
    for (const uint8_t distance : distances)
        pixel = std::fill_n(pixel, 4, distance);
    return image;
}
}

struct Typeface::File
{
    Bytes bytes;                        // the face reads from them
    FT_Face face = nullptr;
    ~File()
    {
        if (face)
            FT_Done_Face(face);
    }
};

Typeface* Typeface::Load(const std::string& path)
{
    static auto* known = new std::map<std::string, std::unique_ptr<Typeface>>;
    if (const auto found = known->find(path); found != known->end())
        return found->second.get();

    auto file = std::make_unique<File>();
    if (!Files::Read(path, file->bytes))
        LogError("No such font: " + path);
    else if (FT_New_Memory_Face(Library(), file->bytes.data(), static_cast<FT_Long>(file->bytes.size()), 0, &file->face) != 0 || !FT_IS_SCALABLE(file->face))
        LogError("Not a font: " + path);
    else
        return ((*known)[path] = std::unique_ptr<Typeface>(new Typeface(std::move(file)))).get();
    (*known)[path] = nullptr;
    return nullptr;
}

const std::vector<Typeface*>& Typeface::Fallbacks()
{
    static const std::vector<Typeface*> fallbacks = [] {
        std::vector<Typeface*> found;
        std::vector<std::string> installed;
        for (const char* ending : { ".ttf", ".otf", ".ttc" })
            for (std::string& path : Files::List("/usr/share/fonts/", ending, true))
                installed.push_back(std::move(path));
        for (const char* name : { "/DejaVuSans-Bold.ttf", "/NotoSansCJK-Bold.ttc", "/NotoSansThai-Bold.ttf", "/DroidSansFallbackFull.ttf", "/wqy-microhei.ttc" })
            for (const std::string& path : installed)
                if (path.ends_with(name))
                    if (Typeface* typeface = Load(path))
                        found.push_back(typeface);
        return found;
    }();
    return fallbacks;
}

Typeface::Typeface(std::unique_ptr<File> file) : mFile(std::move(file))
{
    FT_Set_Pixel_Sizes(mFile->face, 0, kEm);
    if (FT_Load_Char(mFile->face, 'H', FT_LOAD_NO_SCALE) == 0 && mFile->face->glyph->metrics.height > 0)
        mCapitalHeight = static_cast<float>(mFile->face->glyph->metrics.height) / static_cast<float>(mFile->face->units_per_EM);
}

Typeface::~Typeface() = default;

Typeface::Letter* Typeface::Find(char32_t code)
{
    const auto [place, isNew] = mLetters.try_emplace(code);
    Letter& letter = place->second;
    if (isNew)
    {
        letter.index = FT_Get_Char_Index(mFile->face, code);
        if (letter.index != 0 && FT_Load_Glyph(mFile->face, letter.index, FT_LOAD_NO_SCALE) == 0)
            letter.advance = static_cast<float>(mFile->face->glyph->metrics.horiAdvance) / static_cast<float>(mFile->face->units_per_EM);
    }
    return letter.index != 0 ? &letter : nullptr;
}

float Typeface::Kerning(const Letter& left, const Letter& right) const
{
    FT_Vector kerning{};
    if (!FT_HAS_KERNING(mFile->face) || FT_Get_Kerning(mFile->face, left.index, right.index, FT_KERNING_UNSCALED, &kerning) != 0)
        return 0;
    return static_cast<float>(kerning.x) / static_cast<float>(mFile->face->units_per_EM);
}

const Typeface::Letter& Typeface::Draw(Letter& letter)
{
    if (letter.drawn)
        return letter;
    letter.drawn = true;
    const FT_GlyphSlot glyph = mFile->face->glyph;
    if (FT_Load_Glyph(mFile->face, letter.index, FT_LOAD_NO_HINTING) != 0 || glyph->outline.n_points == 0)
        return letter;
    if (FT_Render_Glyph(glyph, FT_RENDER_MODE_NORMAL) != 0 || glyph->bitmap.width == 0)
        return letter;

    const int width = static_cast<int>(glyph->bitmap.width) + 2 * kMargin;
    const int height = static_cast<int>(glyph->bitmap.rows) + 2 * kMargin;
    if (width >= kPageSize || height >= kPageSize)
        return letter;
    const Vector2 corner(static_cast<float>(glyph->bitmap_left - kMargin), static_cast<float>(glyph->bitmap_top + kMargin - height));
    letter.box = { corner.x / kEm, corner.y / kEm, static_cast<float>(width) / kEm, static_cast<float>(height) / kEm };

    DistanceField field(Coverage(glyph->bitmap, width, height), width, height);
    // Rendering moved the outline into the picture.
    FT_Load_Glyph(mFile->face, letter.index, FT_LOAD_NO_HINTING);
    OutlineWalk(field, corner).Run(glyph->outline);
    PutOnPage(letter, width, height, field.Distances());
    return letter;
}

void Typeface::PutOnPage(Letter& letter, int width, int height, const std::vector<uint8_t>& distances)
{
    if (mPenX + width > kPageSize)
    {
        mPenX = 0;
        mPenY += std::exchange(mRowHeight, 0) + 1;
    }
    if (mPages.empty() || mPenY + height > kPageSize)
    {
        mPages.push_back({ std::vector<uint8_t>(kPageSize * kPageSize), nullptr });
        mPenX = mPenY = mRowHeight = 0;
    }
    letter.page = static_cast<int>(mPages.size()) - 1;
    const auto part = [](int pixels) { return static_cast<float>(pixels) / kPageSize; };
    letter.uv = { part(mPenX), part(mPenY), part(width), part(height) };

    Page& page = mPages.back();
    for (int y = 0; y < height; ++y)
        std::copy_n(distances.data() + y * width, width, page.distances.data() + (mPenY + y) * kPageSize + mPenX);
    if (page.texture)
        page.texture->UpdatePart(mPenX, mPenY, ToImage(distances, width, height));
    mPenX += width + 1;
    mRowHeight = std::max(mRowHeight, height);
}

Texture* Typeface::Map(int page)
{
    if (mPages.empty())
        mPages.push_back({ std::vector<uint8_t>(kPageSize * kPageSize), nullptr });
    Page& wanted = mPages[static_cast<size_t>(page)];
    if (!wanted.texture)
        wanted.texture = new Texture(ToImage(wanted.distances, kPageSize, kPageSize));
    return wanted.texture;
}
