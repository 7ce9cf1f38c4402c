/*
 * Lays pictures out on the pages of named sheets, makes sprites for them and draws their pixels
 * when they are needed. Make looks for a cell or packs a new one, then builds a texture and a
 * sprite on it; a picture that suits no page gets a texture of its own. The layout is in design
 * pixels and stays as it is once packed, while Order and Draw bring a cell's pixels to the card
 * later. Sprites and textures point into gSheets, so those pointers end when it is cleared at
 * kStop.
 */
#include "Engine/Graphics/SpriteSheets.h"

#include "Engine/Assets/AssetProblems.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/Xml.h"
#include "Engine/Graphics/Graphics.h"
#include "Engine/Graphics/PictureAtlas.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/SheetPlace.h"
#include "Engine/Graphics/TextureCard.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <deque>
#include <map>
#include <optional>

// Around each picture, so that its neighbours stay away from its edges.
static constexpr int kMargin = 2;
static constexpr int kCell = 8;                 // cells begin at multiples of this: their smaller sizes lie on whole pixels, too
static constexpr int kPageStep = 64;
static constexpr float kDesignedHeight = 720;   // of the screen

namespace
{
// Rows from below, each as high as its highest cell.
struct Page
{
    // A new page is as large as one can be; SmallestPage makes tighter ones.
    int width = PictureAtlas::kLargest;
    int height = PictureAtlas::kLargest;
    int x = 0;
    int y = 0;
    int rowHeight = 0;

    // Puts the cell to the right of the last one, or into a new row. On failure the place keeps
    // its old position, but the page may have begun a new row already, so callers work on a copy
    // or give the page up.
    bool Put(SheetPlace& place)
    {
        // On a page 64 wide, cells of 40 and 32 don't fit side by side: the second begins at x =
        // 0, above the first.
        if (x + place.width > width)
        {
            x = 0;
            y += rowHeight;
            rowHeight = 0;
        }
        if (x + place.width > width || y + place.height > height)
            return false;
        place.x = x;
        place.y = y;
        x += place.width;
        rowHeight = std::max(rowHeight, place.height);
        return true;
    }
};

// Where the pictures lie on its pages doesn't depend on where the graphics card has them: shapes are laid out by it.
struct Sheet
{
    std::deque<SheetPlace> places;              // they don't move: sprites know theirs
    std::vector<Page> pages;
};
std::map<std::string, Sheet> gSheets;

const FrameHook stop(Engine::Part::kStop, 0, [] { gSheets.clear(); });

// The margin is counted on both sides before rounding up: 21.5 needs 22 + 4 = 26 and gets 32,
// while 20 needs exactly 24.
int CellSize(float length)
{
    const int needed = static_cast<int>(std::ceil(length)) + 2 * kMargin;
    return (needed + kCell - 1) / kCell * kCell;
}

// Few are large both ways, and room for them is hard to find among others.
bool FitsOnPage(const SpriteSheets::Picture& picture)
{
    // The longer side may fill a page, the shorter one only two fifths of it. Sides are compared
    // as cells, with their margins.
    const auto [shorter, longer] = std::minmax({ CellSize(picture.size.x), CellSize(picture.size.y) });
    return picture.file.ends_with(".svg") && longer <= PictureAtlas::kLargest && shorter <= PictureAtlas::kLargest * 2 / 5;
}

// All or nothing: the page is changed as a copy and written back only when each place has fitted.
// After a failure some places hold positions that don't count; Pack tries on until another call
// overwrites them.
bool PutAll(Sheet& sheet, size_t number, const std::vector<SheetPlace*>& places)
{
    Page page = sheet.pages[number];
    for (SheetPlace* place : places)
    {
        if (!page.Put(*place))
            return false;
        place->page = static_cast<int>(number);
        place->pageWidth = page.width;
        place->pageHeight = page.height;
    }
    sheet.pages[number] = page;
    return true;
}

// The page with the smallest area that takes all of them; none when one isn't enough.
std::optional<Page> SmallestPage(const std::vector<SheetPlace*>& places)
{
    std::optional<Page> best;
    // Each width is tried at full height. The positions this leaves in the places are those of the
    // last try, so the caller has to put them again on the page it gets.
    for (int width = kPageStep; width <= PictureAtlas::kLargest; width += kPageStep)
    {
        Page page{ .width = width };
        if (!std::ranges::all_of(places, [&page](SheetPlace* place) { return page.Put(*place); }))
            continue;
        // The last row isn't in y yet. The height is cut to what is used, so such a page has no
        // room above its last row.
        const int height = page.y + page.rowHeight;
        // With equal areas the narrower page stays, as it came first.
        if (!best || width * height < best->width * best->height)
            best = Page{ .width = width, .height = height };
    }
    return best;
}

// Together on one page where they fit: some shaders draw a whole sheet with one texture.
void Pack(Sheet& sheet, std::vector<SheetPlace*> places)
{
    // From the highest to the lowest, so that cells in a row differ little and waste less room.
    // Equal heights keep the order they were given in, which keeps the layout predictable.
    std::stable_sort(places.begin(), places.end(), [](const SheetPlace* a, const SheetPlace* b) { return a->height > b->height; });
    // Pages that exist come first, where they still have room for the whole group.
    for (size_t page = 0; page < sheet.pages.size(); ++page)
        if (PutAll(sheet, page, places))
            return;
    if (const std::optional<Page> page = SmallestPage(places))
    {
        sheet.pages.push_back(*page);
        PutAll(sheet, sheet.pages.size() - 1, places);
        return;
    }
    // Too many for one page: they go one by one onto the last page, and onto a new full one when
    // it has no room. There each fits, since FitsOnPage let no side pass the largest page. The
    // test for an empty list comes first because size() - 1 would wrap around.
    for (SheetPlace* place : places)
        if (sheet.pages.empty() || !PutAll(sheet, sheet.pages.size() - 1, { place }))
        {
            sheet.pages.emplace_back();
            PutAll(sheet, sheet.pages.size() - 1, { place });
        }
}

// The file and the exact size decide, not the name: the same file in another size has a cell of
// its own.
SheetPlace* Find(Sheet& sheet, const SpriteSheets::Picture& picture)
{
    const auto found = std::find_if(sheet.places.begin(), sheet.places.end(), [&](const SheetPlace& place) { return place.file == picture.file && place.size == picture.size; });
    return found == sheet.places.end() ? nullptr : &*found;
}
}

std::vector<Sprite*> SpriteSheets::Make(const std::string& name, const std::vector<Picture>& pictures)
{
    // Made when the name is new. Later calls with the same name add to the sheet and share the
    // cells that it has.
    Sheet& sheet = gSheets[name];
    std::vector<SheetPlace*> places;
    std::vector<SheetPlace*> unplaced;
    for (const Picture& picture : pictures)
    {
        // Stays null for what doesn't fit on a page; MakeSprite takes that as the sign for a
        // texture of its own.
        SheetPlace* place = FitsOnPage(picture) ? Find(sheet, picture) : nullptr;
        if (!place && FitsOnPage(picture))
        {
            // It is in the sheet at once, so the same picture further on in this list finds it and
            // isn't packed twice.
            place = &sheet.places.emplace_back(SheetPlace{ .name = picture.name, .file = picture.file, .size = picture.size });
            place->width = CellSize(picture.size.x);
            place->height = CellSize(picture.size.y);
            unplaced.push_back(place);
        }
        // One entry for each picture, null or not, because the loop at the end pairs them by
        // index.
        places.push_back(place);
    }
    // Only new cells are packed. Moving older ones would make the rectangles of existing sprites
    // wrong.
    if (!unplaced.empty())
        Pack(sheet, unplaced);

    std::vector<Sprite*> sprites;
    for (size_t i = 0; i < pictures.size(); ++i)
        sprites.push_back(MakeSprite(name, pictures[i], places[i]));
    return sprites;
}

// Without a place it has a texture of its own.
Sprite* SpriteSheets::MakeSprite(const std::string& sheet, const Picture& picture, SheetPlace* place)
{
    if (!place)
    {
        Texture* own = MakeTexture(picture);
        own->card().repeats = false;
        return new Sprite(picture.name, own, { 0, 0, picture.size.x, picture.size.y }, picture.pivot, picture.pixelsPerUnit);
    }
    // Each sprite has a texture object of its own for the page, since the place set on its card is
    // this picture's alone.
    Texture* own = MakePage(sheet, *place);
    own->card().place = place;
    own->setName(picture.name);
    // Leaves out the margin, so it covers the picture and not its cell.
    const Rect rect{ static_cast<float>(place->x + kMargin), static_cast<float>(place->y + kMargin), picture.size.x, picture.size.y };
    auto* sprite = new Sprite(picture.name, own, rect, picture.pivot, picture.pixelsPerUnit);
    sprite->mPlace = place;
    return sprite;
}

void SpriteSheets::EndOwnTexture(const Sprite& sprite) { DestroyNow(sprite.mTexture); }

Texture* SpriteSheets::MakeTexture(const Picture& picture)
{
    // It's hardly ever shown larger than it was designed, unlike the small ones.
    const float screen = static_cast<float>(Screen::Height()) / kDesignedHeight;
    // A screen 1080 high gives 1.5, if the atlas's scale isn't smaller. A small screen doesn't go
    // below the design size, and files other than SVG keep their own pixels.
    const float scale = picture.file.ends_with(".svg") ? std::clamp(screen, 1.f, PictureAtlas::Scale()) : 1;
    const auto pixels = [](float length) { return static_cast<int>(std::ceil(length)); };
    // The card counts real pixels and the texture below design pixels: a picture 100 wide at 1.5
    // has 150 on the card.
    auto card = std::make_shared<Texture::Card>(pixels(picture.size.x * scale), pixels(picture.size.y * scale));
    card->file = picture.file;
    card->fileScale = scale;
    auto* texture = new Texture(pixels(picture.size.x), pixels(picture.size.y), std::move(card));
    texture->setName(picture.name);
    return texture;
}

// The library draws what stands before a break and says nothing.
static void FindBreak(const std::string& file, Bytes bytes)
{
    try
    {
        // Reads to the end only to run into the error, if there is one. It is reported and goes no
        // further, so the picture that was drawn is still used.
        for (XmlReader reader(std::move(bytes)); reader.Read();)
            ;
    }
    catch (const XmlError& error)
    {
        AssetProblems::Report(file, error.what());
    }
}

Image SpriteSheets::DrawFile(const std::string& file, Vector2 size, float scale)
{
    Bytes bytes;
    Files::Read(file, bytes);
    std::optional<Image> image = file.ends_with(".svg") ? Image::DrawSvg(bytes, scale, size) : Image::Decode(bytes);
    // After the drawing, because the bytes are given away here.
    if (file.ends_with(".svg"))
        FindBreak(file, std::move(bytes));
    if (image)
        return std::move(*image);
    AssetProblems::Report(file, "the picture can't be read");
    // Callers get an image of the size they asked for even so, and can go on without a case for
    // failure.
    return Image(static_cast<int>(std::ceil(size.x * scale)), static_cast<int>(std::ceil(size.y * scale)));
}

// Copies rows as they are, without blending. What would stick out to the right or above is cut: 30
// columns at x = 100 in an image 120 wide become 20. The corner has to lie inside the image.
static void Insert(const Image& picture, Image& into, int x, int y)
{
    const int width = std::min(picture.width(), into.width() - x);
    const int height = std::min(picture.height(), into.height() - y);
    for (int row = 0; row < height; ++row)
        std::memcpy(into.pixels().data() + (static_cast<size_t>(y + row) * static_cast<size_t>(into.width()) + static_cast<size_t>(x)) * 4,
            picture.pixels().data() + static_cast<size_t>(row) * static_cast<size_t>(picture.width()) * 4, static_cast<size_t>(width) * 4);
}

// True also means that there is nothing to wait for: no texture, or no context to draw for.
bool SpriteSheets::DrawAhead(const Sprite& sprite) { return !sprite.texture() || DrawAhead(*sprite.texture()); }
bool SpriteSheets::DrawAhead(const Texture& texture) { return !Graphics::HasContext() || texture.card().Prepare(); }

void SpriteSheets::Forget(const Sprite& sprite)
{
    if (Graphics::HasContext() && sprite.texture())
        sprite.texture()->card().Forget();
}

void SpriteSheets::Order(const Sprite& sprite)
{
    SheetPlace* place = sprite.texture() ? sprite.texture()->card().place : nullptr;
    // A layer below 0 means that the cell isn't on the card. Those that are there need no new
    // drawing.
    if (place && place->onCard.layer < 0 && Graphics::HasContext())
        place->order.Begin(DrawingOf(*place));
}

static int Scaled(int length) { return static_cast<int>(std::lround(static_cast<float>(length) * PictureAtlas::Scale())); }

// The function keeps copies of what it needs and no reference to the place, so it doesn't depend
// on the place when it runs. The picture is set in by the scaled margin, which leaves the border
// of the cell free.
PictureOrder::Draw SpriteSheets::DrawingOf(const SheetPlace& place)
{
    return [scale = PictureAtlas::Scale(), width = Scaled(place.width), height = Scaled(place.height), file = place.file, size = place.size, margin = Scaled(kMargin)] {
        Image cell(width, height);
        Insert(DrawFile(file, size, scale), cell, margin, margin);
        return PictureOrder::MakeLevels(std::move(cell), PictureAtlas::kLevels);
    };
}

bool SpriteSheets::Draw(SheetPlace& place)
{
    // Noted in each call, also when the cell is on the card already.
    place.onCard.seen = Time::Frame();
    if (place.onCard.layer >= 0 || !Graphics::HasContext())
        return true;
    const PictureOrder::Levels levels = place.order.Take(Scaled(place.width) * Scaled(place.height), DrawingOf(place));
    // No levels yet: false tells the caller that the picture can't be shown this time.
    if (levels.empty())
        return false;
    PictureAtlas::Put(place.onCard, levels);
    return true;
}

// Gives a function that draws a whole page. The parts are copied out now, so later additions to
// the sheet don't reach it. The page must exist in the sheet.
std::function<Image()> SpriteSheets::PageDrawing(const std::string& name, int page, float scale)
{
    struct Part
    {
        std::string file;
        Vector2 size;
        int x;
        int y;
    };
    const auto scaled = [scale](int length) { return static_cast<int>(std::lround(static_cast<float>(length) * scale)); };
    const Sheet& sheet = gSheets[name];
    const Page& shape = sheet.pages[static_cast<size_t>(page)];
    std::vector<Part> parts;
    for (const SheetPlace& place : sheet.places)
        if (place.page == page)
            parts.push_back({ place.file, place.size, scaled(place.x + kMargin), scaled(place.y + kMargin) });
    return [parts = std::move(parts), width = scaled(shape.width), height = scaled(shape.height), scale] {
        Image image(width, height);
        for (const Part& part : parts)
            Insert(DrawFile(part.file, part.size, scale), image, part.x, part.y);
        return image;
    };
}

Texture* SpriteSheets::MakeTexture(const std::string& name)
{
    const auto sheet = gSheets.find(name);
    if (sheet == gSheets.end() || sheet->second.places.empty())
        return nullptr;
    // The page comes from the first place; a sheet with several pages isn't covered by this one
    // texture.
    return MakePage(name, sheet->second.places.front());
}

Texture* SpriteSheets::MakePage(const std::string& sheet, const SheetPlace& place)
{
    const float scale = PictureAtlas::Scale();
    const auto scaled = [scale](int length) { return static_cast<int>(std::lround(static_cast<float>(length) * scale)); };
    // As with single pictures, the card has the scaled size and the texture the one in design
    // pixels, so layouts don't depend on the scale.
    auto card = std::make_shared<Texture::Card>(scaled(place.pageWidth), scaled(place.pageHeight));
    card->sheet = sheet;
    card->page = place.page;
    card->fileScale = scale;
    card->repeats = false;
    auto* texture = new Texture(place.pageWidth, place.pageHeight, std::move(card));
    texture->setName(sheet);
    return texture;
}

// Two texels for each picture: its lower left and its upper right corner, each number in two bytes.
SpriteSheets::Lookup SpriteSheets::MakeLookup(const std::string& name)
{
    const std::deque<SheetPlace>& sheet = gSheets[name].places;
    // An empty sheet still gets two texels, so neither the image nor the division below meets a
    // width of 0.
    const int width = std::max(1, static_cast<int>(sheet.size())) * 2;
    Image image(width, 1);
    Lookup lookup{ .pixelSizeX = 1 / static_cast<float>(width) };
    uint8_t* byte = image.pixels().data();
    // The high byte goes first, as Number in the fragment shader expects: 0.5 becomes 32768,
    // written as 128 and 0.
    const auto write = [&byte](float part) {
        const auto number = static_cast<unsigned>(std::lround(part * 65535));
        *byte++ = static_cast<uint8_t>(number >> 8);
        *byte++ = static_cast<uint8_t>(number & 255);
    };
    for (const SheetPlace& place : sheet)
    {
        // Points at the middle of the picture's first texel: the third of four pictures is at (4 +
        // 0.5) / 8 = 0.5625. One pixelSizeX further is the texel with its upper right corner.
        lookup.places.push_back({ place.name, { (static_cast<float>(lookup.places.size()) * 2 + 0.5f) * lookup.pixelSizeX, 0.5f } });
        const Vector2 corner(static_cast<float>(place.x + kMargin), static_cast<float>(place.y + kMargin));
        for (const Vector2 point : { corner, corner + place.size })
        {
            // Parts of the page's size, like the texture coordinates that the shader compares them
            // with.
            write(point.x / static_cast<float>(place.pageWidth));
            write(point.y / static_cast<float>(place.pageHeight));
        }
    }
    // Nearest, because blending neighbouring texels would mix the bytes of different numbers.
    lookup.texture = new Texture(std::move(image), Texture::Filter::kNearest);
    return lookup;
}
