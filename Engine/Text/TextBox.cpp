/*
 * Turns a UTF-8 text into lines of letters, tells their size and draws them as textured
 * rectangles. The setters for text, font, width and wrapping only mark the cached Layout as stale,
 * and Measure() redoes the stale part when a size is asked for or the text is drawn, so whatever
 * reads the layout has to go through it. Draw() takes the bounds first, lets PlaceLetters() set
 * the pens within them and then hands over one piece of mesh for each texture. Line height,
 * alignment, anchors and offset aren't cached but read anew at each call.
 */
#include "Engine/Text/TextBox.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/DrawList.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Text/Font.h"
#include "Engine/Text/LetterStacks.h"
#include "Engine/Text/LineBreaks.h"

#include <algorithm>

const ComponentClass<TextBox> TextBox::registered = ComponentClass<TextBox>("TextBox")
    .Base<Renderer>()
    .Field("text", &TextBox::mText)
    .Field("font", &TextBox::mFont)
    .Field("color", &TextBox::mColor)
    .Field("width", &TextBox::mWidth)
    .Field("wordWrap", &TextBox::mWordWrap)
    .Field("lineHeight", &TextBox::mLineHeight)
    .Field("alignment", &TextBox::mAlignment)
    .Field("anchorX", &TextBox::mAnchorX)
    .Field("anchorY", &TextBox::mAnchorY)
    .Field("offset", &TextBox::mOffset);

using Alignment = TextBox::Alignment;
using AnchorX = TextBox::AnchorX;
using AnchorY = TextBox::AnchorY;
static const EnumNames<Alignment> alignments(TextBox::AlignmentMembers);
static const EnumNames<AnchorX> anchorsX(TextBox::AnchorXMembers);
static const EnumNames<AnchorY> anchorsY(TextBox::AnchorYMembers);

// The ways between the letters depend on text and font only: a new width just breaks the lines anew.
struct TextBox::Layout
{
    // Clearing this one is enough after a change of text or font, as Measure() then clears
    // linesValid too.
    bool lettersValid = false;
    bool linesValid = false;
    Life font;
    std::u32string letters;
    std::vector<float> advances;
    std::vector<TextLine> lines;
    float width = 0;                        // of the widest line
};

TextBox::TextBox() : mLayout(std::make_unique<Layout>()) {}
// Defined here because the unique_ptr needs the complete Layout to delete it, and the header only
// declares it.
TextBox::~TextBox() = default;

Font* TextBox::font() const { return mFont; }
Font& TextBox::usedFont() const { return mFont ? *mFont : *Font::Default(); }

void TextBox::setText(const std::string& text)
{
    mText = text;
    mLayout->lettersValid = false;
}

void TextBox::setFont(Font* font)
{
    mFont = font;
    mLayout->lettersValid = false;
}

void TextBox::setWidth(float width)
{
    mWidth = width;
    mLayout->linesValid = false;
}

void TextBox::setWordWrap(bool wrap)
{
    mWordWrap = wrap;
    mLayout->linesValid = false;
}

// The registered fields are bound to the members themselves, so no setter runs for them and the
// layout has to be marked stale here.
void TextBox::FieldsSet()
{
    Renderer::FieldsSet();
    mLayout->lettersValid = false;
}

TextBox::Layout& TextBox::Measure() const
{
    Layout& layout = *mLayout;
    const Font& font = usedFont();
    if (!layout.lettersValid || !layout.font.isAlive())
    {
        layout.letters = LetterStacks::Join(Text::FromUtf8(mText));
        // Must come before measuring, since the advances and the indices in the lines count the
        // letters that are left. A carriage return before a newline goes here, so the pair counts
        // as one letter.
        std::erase_if(layout.letters, [](char32_t letter) { return letter < ' ' && letter != '\n' && letter != '\t'; });
        const size_t count = layout.letters.size();
        layout.advances.resize(count);
        // Kerning is added to the advance of the left letter of a pair, so a line's pen only has
        // to add up advances. The last letter has no right neighbour and gets none.
        for (size_t i = 0; i < count; ++i)
            layout.advances[i] = font.Advance(layout.letters[i]) + (i + 1 < count ? font.Kerning(layout.letters[i], layout.letters[i + 1]) : 0);
        // Remembered so that the letters are measured anew once this font is gone, even if no
        // setter was called.
        layout.font = Life::Of(&font);
        layout.lettersValid = true;
        layout.linesValid = false;
    }
    if (!layout.linesValid)
    {
        // A width that was taken from the text itself must hold it, whatever was rounded on the way.
        const float limit = mWordWrap && mWidth > 0 ? mWidth * 1.0001f : Maths::kInfinity;
        // At a width of 10 the limit is 10.001. Without word wrap, or with a width of 0 or less,
        // it is infinite.
        layout.lines = LineBreaks::Break(layout.letters, layout.advances, limit);
        layout.width = 0;
        for (const TextLine& line : layout.lines)
            layout.width = std::max(layout.width, line.width);
        layout.linesValid = true;
    }
    return layout;
}

int TextBox::lineCount() const { return static_cast<int>(Measure().lines.size()); }

// Looks at the letters on both sides of each line's start. The first line has none before it, and
// an empty line has none of its own, which at the end of the text would be an index past the last
// letter.
int TextBox::tornWords() const
{
    const Layout& layout = Measure();
    return static_cast<int>(std::ranges::count_if(layout.lines, [&](const TextLine& line) {
        return line.first > 0 && line.first < line.end && LineBreaks::TearsWord(layout.letters[line.first - 1], layout.letters[line.first]);
    }));
}

// The anchor is a point of the box, and the centre is moved away from it by half the size.
// Anchored left and top without offset, a text of 4 by 2 has its centre at (2, -1) and reaches
// from 0 to 4 and from -2 to 0. Justified text of several lines takes the whole set width, as its
// lines are stretched to it; a single line keeps its own.
Bounds TextBox::meshBounds() const
{
    const Layout& layout = Measure();
    const bool justified = mAlignment == Alignment::kJustify && layout.lines.size() > 1 && mWordWrap;
    const Vector3 size(justified ? std::max(mWidth, layout.width) : layout.width, static_cast<float>(layout.lines.size()) * mLineHeight);
    const float x = mAnchorX == AnchorX::kLeft ? 0.5f : mAnchorX == AnchorX::kRight ? -0.5f : 0;
    const float y = mAnchorY == AnchorY::kBottom ? 0.5f : mAnchorY == AnchorY::kTop ? -0.5f : 0;
    return Bounds(mOffset + Vector3(size.x * x, size.y * y), size);
}

// The scale is negative for a mirrored object, but a size must not be.
float TextBox::renderedWidth() const { return meshBounds().size().x * std::abs(transform()->worldScale().x); }
float TextBox::renderedHeight() const { return meshBounds().size().y * std::abs(transform()->worldScale().y); }

Material* TextBox::defaultMaterial() const
{
    static Ref<Material> material;
    if (!material)
        material = new Material("Custom/TextGradient");
    return material;
}

struct TextBox::Placed
{
    Font::Letter letter;
    Vector2 pen;                            // on the baseline
};

// The result is one list shared by all text boxes and holds only until the next call, so it has to
// be used up before another text is placed.
const std::vector<TextBox::Placed>& TextBox::PlaceLetters(const Layout& layout, const Bounds& bounds) const
{
    static std::vector<Placed> placed;      // keeps its memory from text to text
    placed.clear();
    const Font& font = usedFont();
    // Half a line below the top is the middle of the first line; from there it goes down 0.5 and
    // up by the font's baseline. With the top at 0, a line height of 2 and a baseline of 0.3 this
    // gives -1.2.
    float baseline = bounds.max().y - mLineHeight / 2 - 0.5f + font.baseline();
    for (const TextLine& line : layout.lines)
    {
        const float room = bounds.size().x - line.width;
        float pen = bounds.min().x + (mAlignment == Alignment::kCenter ? room / 2 : mAlignment == Alignment::kRight ? room : 0);
        float stretch = 0;                  // of each blank
        if (mAlignment == Alignment::kJustify && !line.endsParagraph)
        {
            // The free room is shared out evenly: 3 units left and two blanks give 1.5 more for
            // each. A line without blanks stays at the left, and so does the last line of a
            // paragraph.
            const auto blanks = std::count_if(layout.letters.begin() + line.first, layout.letters.begin() + line.end, LineBreaks::IsBlank);
            stretch = blanks > 0 ? room / static_cast<float>(blanks) : 0;
        }

        for (size_t i = line.first; i < line.end; ++i)
        {
            // A letter without a map isn't drawn, but its advance below still moves the pen, so
            // the rest stays where Measure() reckoned it.
            const char32_t letter = layout.letters[i];
            if (LineBreaks::IsBlank(letter))
                pen += stretch;
            else if (const Font::Letter drawn = font.Draw(letter); drawn.map)
                placed.push_back({ drawn, { pen, baseline } });
            pen += layout.advances[i];
        }
        baseline -= mLineHeight;
    }
    return placed;
}

void TextBox::Draw(DrawList& list, const Camera&)
{
    const Bounds bounds = meshBounds();
    const std::vector<Placed>& placed = PlaceLetters(Measure(), bounds);
    // Mostly there is one map; letters of a fallback font come from others.
    static std::vector<Texture*> maps;
    maps.clear();
    for (const Placed& p : placed)
        if (std::find(maps.begin(), maps.end(), p.letter.map) == maps.end())
            maps.push_back(p.letter.map);
    for (Texture* map : maps)
        AddLetters(list, placed, map, bounds.center.z);
}

void TextBox::AddLetters(DrawList& list, const std::vector<Placed>& placed, Texture* map, float depth) const
{
    const auto isOnMap = [map](const Placed& p) { return p.letter.map == map; };
    const int count = static_cast<int>(std::count_if(placed.begin(), placed.end(), isOnMap));
    // The piece has room for just these letters, so the loop below must pick them by the same test
    // as the count.
    const DrawList::Piece piece = list.Add(*sharedMaterial(), map, count * 4, count * 6);
    const Matrix4& toWorld = transform()->localToWorld();
    const uint32_t color = PackColor(mColor);
    DrawVertex* vertex = piece.vertices;
    uint32_t* index = piece.indices;
    uint32_t first = 0;
    for (const Placed& p : placed)
    {
        if (!isOnMap(p))
            continue;
        const Rect& box = p.letter.box;
        const Rect& uv = p.letter.uv;
        // Clockwise from the lower left, with y upwards in both the letter's box and its part of
        // the texture. The two triangles below rely on this order.
        for (const Vector2 corner : { Vector2(0, 0), Vector2(0, 1), Vector2(1, 1), Vector2(1, 0) })
            *vertex++ = { toWorld.Point({ p.pen.x + box.x + corner.x * box.width, p.pen.y + box.y + corner.y * box.height, depth }),
                { uv.x + corner.x * uv.width, uv.y + corner.y * uv.height }, {}, color };
        // Indices count from the start of the piece: the second letter gets 4, 5, 6 and 4, 6, 7.
        for (const uint32_t corner : { 0u, 1u, 2u, 0u, 2u, 3u })
            *index++ = first + corner;
        first += 4;
    }
}
