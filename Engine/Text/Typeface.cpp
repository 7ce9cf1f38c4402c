/*
 * Reads font files and turns their letters into distance pictures, packed on square texture pages.
 * Load() keeps one Typeface for each path; Find() gets a letter's glyphs and advance, from
 * FreeType for a single character and from HarfBuzz for a stack of them. Draw() later joins the
 * glyph outlines, makes the picture and has PutOnPage() store it, and Map() gives the texture of a
 * page. Draw() and Kerning() need a letter that came from Find(), as they work on its parts. All
 * loading goes through the one glyph slot of the face, so what is needed from a glyph must be
 * taken before the next is loaded.
 */
#include "Engine/Text/Typeface.h"

#include "Engine/Core/Log.h"
#include "Engine/Files/Files.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Text/DistanceField.h"
#include "Engine/Text/LetterStacks.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <hb.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <type_traits>
#include <utility>

namespace
{
constexpr int kEm = 64;                 // pixels a letter is drawn with; distances stay smooth up to many times that size
constexpr int kMargin = DistanceField::kReach;
// Side of a page in pixels, and so also the bound for the picture of a single letter.
constexpr int kPageSize = 1024;

// Started at the first call and kept from then on; a failed start is logged once and not tried
// again.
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

// The outlines of all parts of a letter as one, in 64ths of a pixel.
class JoinedOutline
{
public:
    // Copies the points, as the next glyph overwrites them. A contour is given by the index of its
    // last point, counted within its part: after a part of 10 points, a contour ending at 3 ends
    // at 13.
    void Add(const FT_Outline& part, Vector2 place)
    {
        const auto before = static_cast<int>(mPoints.size());
        for (int i = 0; i < part.n_points; ++i)
            mPoints.push_back({ part.points[i].x + std::lround(place.x), part.points[i].y + std::lround(place.y) });
        mTags.insert(mTags.end(), part.tags, part.tags + part.n_points);
        for (int i = 0; i < part.n_contours; ++i)
            mContours.push_back(static_cast<Contour>(part.contours[i] + before));
        mWhole.flags = part.flags;
    }

    // Points into the vectors, so the result holds only until the next Add() and as long as this
    // object lives.
    FT_Outline& Whole()
    {
        mWhole.n_points = static_cast<decltype(mWhole.n_points)>(mPoints.size());
        mWhole.n_contours = static_cast<decltype(mWhole.n_contours)>(mContours.size());
        mWhole.points = mPoints.data();
        mWhole.tags = mTags.data();
        mWhole.contours = mContours.data();
        return mWhole;
    }

private:
    using Contour = std::remove_pointer_t<decltype(FT_Outline::contours)>;
    std::vector<FT_Vector> mPoints;
    std::vector<std::remove_pointer_t<decltype(FT_Outline::tags)>> mTags;
    std::vector<Contour> mContours;
    FT_Outline mWhole{};
};

// The outline must already lie within 0 to width and 0 to height, as the rest is cut off. The
// buffer has to start at zero because FreeType draws onto it without clearing it.
std::vector<uint8_t> Coverage(FT_Outline& outline, int width, int height)
{
    std::vector<uint8_t> coverage(static_cast<size_t>(width * height));
    FT_Bitmap bitmap{};
    bitmap.rows = static_cast<unsigned>(height);
    bitmap.width = static_cast<unsigned>(width);
    bitmap.pitch = -width;              // the first row is the lowest
    bitmap.buffer = coverage.data();
    bitmap.num_grays = 256;
    bitmap.pixel_mode = FT_PIXEL_MODE_GRAY;
    FT_Outline_Get_Bitmap(Library(), &outline, &bitmap);
    return coverage;
}

// Hands the outline's lines over, its bends as short lines.
class OutlineWalk
{
public:
    explicit OutlineWalk(DistanceField& field) : mField(field) {}

    void Run(FT_Outline& outline)
    {
        // The last two values are shift and offset; with both at 0 the points arrive in 64ths of a
        // pixel, and Place() makes pixels of them.
        const FT_Outline_Funcs steps = { &MoveTo, &LineTo, &ConicTo, &CubicTo, 0, 0 };
        FT_Outline_Decompose(&outline, &steps, this);
    }

private:
    static Vector2 Place(const FT_Vector* point) { return Vector2(static_cast<float>(point->x), static_cast<float>(point->y)) / 64; }

    void BendTo(Vector2 a, Vector2 b, Vector2 end)
    {
        const Vector2 start = mAt;
        // About one line for every two pixels of the way over the control points: 9 pixels give 5
        // lines. At least one is needed to arrive at the end when all points coincide.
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
    // FreeType itself leads each contour back to its start, so there is no step for closing. A
    // result other than 0 from any of these steps would stop the walk.
    static int MoveTo(const FT_Vector* to, void* walk)
    {
        Self(walk).mAt = Place(to);
        Self(walk).mField.BeginContour();
        return 0;
    }
    static int LineTo(const FT_Vector* to, void* walk)
    {
        Self(walk).LineTo(Place(to));
        return 0;
    }
    // Raises the quadratic bend to an equal cubic one, whose control points lie two thirds of the
    // way from each end to the middle. From (0, 0) over (3, 3) to (6, 0) they are (2, 2) and (4,
    // 2).
    static int ConicTo(const FT_Vector* control, const FT_Vector* to, void* walk)
    {
        OutlineWalk& self = Self(walk);
        const Vector2 middle = Place(control);
        const Vector2 end = Place(to);
        self.BendTo(self.mAt + (middle - self.mAt) * (2.f / 3), end + (middle - end) * (2.f / 3), end);
        return 0;
    }
    static int CubicTo(const FT_Vector* a, const FT_Vector* b, const FT_Vector* to, void* walk)
    {
        Self(walk).BendTo(Place(a), Place(b), Place(to));
        return 0;
    }

    DistanceField& mField;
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
    // Runs before the members are destroyed, so the bytes still exist while the face is closed. It
    // also closes a face that Load() opened but turned down as not scalable.
    ~File()
    {
        if (face)
            FT_Done_Face(face);
    }
};

Typeface* Typeface::Load(const std::string& path)
{
    // Never deleted, so the pointers handed out stay valid until the program ends.
    static auto* known = new std::map<std::string, std::unique_ptr<Typeface>>;
    // A path that failed before is found here as null, so it is neither read nor logged again.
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
        // The order of these names decides the order of asking, whatever order the paths were
        // listed in. The leading slash makes the whole file name match, not just its end.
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
    // Sets the size for the outlines in Draw(). Measures are loaded with FT_LOAD_NO_SCALE, in font
    // units, and divided by the units per em instead: a height of 1400 at 2000 units gives 0.7.
    FT_Set_Pixel_Sizes(mFile->face, 0, kEm);
    if (FT_Load_Char(mFile->face, 'H', FT_LOAD_NO_SCALE) == 0 && mFile->face->glyph->metrics.height > 0)
        mCapitalHeight = static_cast<float>(mFile->face->glyph->metrics.height) / static_cast<float>(mFile->face->units_per_EM);
}

Typeface::~Typeface() = default;

Typeface::Letter* Typeface::Find(char32_t code)
{
    // A code the file lacks is kept too, with no parts, so the file is asked only once for it.
    // Pointers to letters stay valid as more are added, since an unordered_map doesn't move its
    // elements.
    const auto [place, isNew] = mLetters.try_emplace(code);
    Letter& letter = place->second;
    if (isNew)
    {
        const std::u32string_view stack = LetterStacks::Parts(code);
        letter = stack.empty() ? Read(code) : ReadStack(stack);
    }
    return letter.parts.empty() ? nullptr : &letter;
}

Typeface::Letter Typeface::Read(char32_t code) const
{
    Letter letter;
    const FT_UInt index = FT_Get_Char_Index(mFile->face, code);
    // FreeType gives index 0 for a character the file doesn't have.
    if (index == 0)
        return letter;
    letter.parts = { { index, {} } };
    if (FT_Load_Glyph(mFile->face, index, FT_LOAD_NO_SCALE) == 0)
        letter.advance = static_cast<float>(mFile->face->glyph->metrics.horiAdvance) / static_cast<float>(mFile->face->units_per_EM);
    return letter;
}

// The file tells where each mark belongs, and which have a smaller form over others.
Typeface::Letter Typeface::ReadStack(std::u32string_view letters) const
{
    // HarfBuzz reads the font's bytes in place, so they must outlast the blob, which is released
    // before returning.
    hb_blob_t* blob = hb_blob_create(reinterpret_cast<const char*>(mFile->bytes.data()), static_cast<unsigned>(mFile->bytes.size()),
        HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    // The same face number as in Load(), so that the glyph indices mean the same glyphs to
    // FreeType.
    hb_face_t* face = hb_face_create(blob, 0);
    hb_font_t* font = hb_font_create(face);
    hb_buffer_t* buffer = hb_buffer_create();
    hb_buffer_add_utf32(buffer, reinterpret_cast<const uint32_t*>(letters.data()), static_cast<int>(letters.size()), 0, static_cast<int>(letters.size()));
    // Script and direction have to be set before shaping; they are taken from the letters
    // themselves.
    hb_buffer_guess_segment_properties(buffer);
    hb_shape(font, buffer, nullptr, 0);

    unsigned count = 0;
    const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    const float em = static_cast<float>(mFile->face->units_per_EM);
    Letter letter;
    // After shaping, codepoint holds a glyph index, not a character. Offsets count from the pen as
    // moved so far: after a base 0.6 wide, a mark with offset -0.3 and no advance is placed at
    // 0.3, and the whole stays 0.6 wide. A new HarfBuzz font is scaled in font units, hence the
    // division.
    for (unsigned i = 0; i < count; ++i)
    {
        letter.parts.push_back({ glyphs[i].codepoint, { letter.advance + static_cast<float>(places[i].x_offset) / em, static_cast<float>(places[i].y_offset) / em } });
        letter.advance += static_cast<float>(places[i].x_advance) / em;
    }
    if (std::ranges::find(letter.parts, 0u, &Letter::Part::index) != letter.parts.end())
        letter = {};                    // the file lacks one of them

    hb_buffer_destroy(buffer);
    hb_font_destroy(font);
    hb_face_destroy(face);
    hb_blob_destroy(blob);
    return letter;
}

// Only the glyphs that meet count: the last part of the left letter and the first of the right.
// Without a kerning table, or on failure, it is 0.
float Typeface::Kerning(const Letter& left, const Letter& right) const
{
    FT_Vector kerning{};
    if (!FT_HAS_KERNING(mFile->face) || FT_Get_Kerning(mFile->face, left.parts.back().index, right.parts.front().index, FT_KERNING_UNSCALED, &kerning) != 0)
        return 0;
    return static_cast<float>(kerning.x) / static_cast<float>(mFile->face->units_per_EM);
}

const Typeface::Letter& Typeface::Draw(Letter& letter)
{
    if (letter.drawn)
        return letter;
    // Set before the work, so that a letter that gets no picture isn't tried at each call; its
    // page stays -1.
    letter.drawn = true;
    JoinedOutline joined;
    // Places are in ems and the outline in 64ths of a pixel, so 0.5 becomes 2048, which is 32
    // pixels.
    for (const Letter::Part& part : letter.parts)
        if (FT_Load_Glyph(mFile->face, part.index, FT_LOAD_NO_HINTING) == 0)
            joined.Add(mFile->face->glyph->outline, part.place * (kEm * 64));
    FT_Outline& outline = joined.Whole();
    FT_BBox box;
    FT_Outline_Get_CBox(&outline, &box);
    // The shift rounds down, below zero too, and adding 63 first rounds up: -10 becomes pixel -1
    // and 130 becomes 3. So the picture covers every pixel touched, with the margin around it.
    const int left = static_cast<int>(box.xMin >> 6) - kMargin;
    const int bottom = static_cast<int>(box.yMin >> 6) - kMargin;
    const int width = static_cast<int>((box.xMax + 63) >> 6) + kMargin - left;
    const int height = static_cast<int>((box.yMax + 63) >> 6) + kMargin - bottom;
    if (outline.n_points == 0 || width >= kPageSize || height >= kPageSize)
        return letter;
    letter.box = { static_cast<float>(left) / kEm, static_cast<float>(bottom) / kEm, static_cast<float>(width) / kEm, static_cast<float>(height) / kEm };

    // Moves the picture's lower left corner to 0, 0, which both the coverage and the walk along
    // the outline count from. The box in ems is taken beforehand and keeps the place relative to
    // the pen.
    FT_Outline_Translate(&outline, -left * 64, -bottom * 64);
    DistanceField field(Coverage(outline, width, height), width, height);
    OutlineWalk(field).Run(outline);
    PutOnPage(letter, width, height, field.Distances());
    return letter;
}

void Typeface::PutOnPage(Letter& letter, int width, int height, const std::vector<uint8_t>& distances)
{
    // Rows first, then pages, because a new row may be the one that no longer fits. With the pen
    // at 1000, a picture 60 wide would end at 1060, so it starts a row above the highest picture
    // of the last one. One pixel stays free between neighbours, so that smoothing doesn't mix
    // them.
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
    // An existing texture gets just the new part. Without one nothing is lost, as Map() builds it
    // from the page's distances.
    if (page.texture)
        page.texture->UpdatePart(mPenX, mPenY, ToImage(distances, width, height));
    mPenX += width + 1;
    mRowHeight = std::max(mRowHeight, height);
}

// Page 0 can be asked for before any letter is drawn; it is then made empty, and PutOnPage() goes
// on to fill it. Other pages must exist already, so the -1 of a blank must not be passed.
Texture* Typeface::Map(int page)
{
    if (mPages.empty())
        mPages.push_back({ std::vector<uint8_t>(kPageSize * kPageSize), nullptr });
    Page& wanted = mPages[static_cast<size_t>(page)];
    if (!wanted.texture)
        wanted.texture = new Texture(ToImage(wanted.distances, kPageSize, kPageSize));
    return wanted.texture;
}
