#include "Engine/Graphics/SpriteSheets.h"

#include "Engine/Assets/AssetProblems.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Files/Xml.h"
#include "Engine/Graphics/Graphics.h"
#include "Engine/Graphics/SheetPages.h"
#include "Engine/Graphics/SheetPlace.h"
#include "Engine/Graphics/TextureCard.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <deque>
#include <map>

// Around each picture, so that its neighbours stay away from its edges.
static constexpr int kMargin = 2;

namespace
{
// Rows from below, each as high as its highest cell.
struct Page
{
    Ref<Texture> texture;
    int x = 0;
    int y = 0;
    int rowHeight = 0;

    bool Put(SheetPlace& place)
    {
        if (x + place.width > SheetPages::kSize)
        {
            x = 0;
            y += rowHeight;
            rowHeight = 0;
        }
        if (y + place.height > SheetPages::kSize)
            return false;
        place.x = x;
        place.y = y;
        x += place.width;
        rowHeight = std::max(rowHeight, place.height);
        return true;
    }
};

using Sheet = std::deque<SheetPlace>;           // places don't move: sprites know theirs
std::map<std::string, Sheet> gSheets;
std::vector<Page> gPages;

const FrameHook stop(Engine::Part::kStop, 0, [] {
    gSheets.clear();
    gPages.clear();
});

int CellSize(float length)
{
    const int needed = static_cast<int>(std::ceil(length)) + 2 * kMargin;
    return (needed + SheetPages::kCell - 1) / SheetPages::kCell * SheetPages::kCell;
}

bool FitsOnPage(const SpriteSheets::Picture& picture)
{
    return picture.file.ends_with(".svg") && std::max(CellSize(picture.size.x), CellSize(picture.size.y)) <= SheetPages::kSize;
}

void AddPage() { gPages.emplace_back(); }

bool PutAll(int number, const std::vector<SheetPlace*>& places)
{
    Page page = gPages[static_cast<size_t>(number)];
    for (SheetPlace* place : places)
    {
        if (!page.Put(*place))
            return false;
        place->page = number;
    }
    gPages[static_cast<size_t>(number)] = page;
    return true;
}

// Together on one page where they fit: some shaders draw a whole sheet with one texture.
void Pack(std::vector<SheetPlace*> places)
{
    std::stable_sort(places.begin(), places.end(), [](const SheetPlace* a, const SheetPlace* b) { return a->height > b->height; });
    for (int page = 0; page < static_cast<int>(gPages.size()); ++page)
        if (PutAll(page, places))
            return;
    AddPage();
    if (PutAll(static_cast<int>(gPages.size()) - 1, places))
        return;
    for (SheetPlace* place : places)
        if (!PutAll(static_cast<int>(gPages.size()) - 1, { place }))
        {
            AddPage();
            PutAll(static_cast<int>(gPages.size()) - 1, { place });
        }
}

SheetPlace* Find(Sheet& sheet, const SpriteSheets::Picture& picture)
{
    const auto found = std::find_if(sheet.begin(), sheet.end(), [&](const SheetPlace& place) { return place.file == picture.file && place.size == picture.size; });
    return found == sheet.end() ? nullptr : &*found;
}
}

// With a sheet's name: the pictures of the whole sheet are drawn when the texture is first used.
Texture* SpriteSheets::MakePage(int page, const std::string& sheet)
{
    auto card = std::make_shared<Texture::Card>(SheetPages::kSize, SheetPages::kSize);
    card->page = page;
    card->sheet = sheet;
    auto* texture = new Texture(SheetPages::kSize, SheetPages::kSize, std::move(card));
    texture->setName(sheet);
    return texture;
}

std::vector<Sprite*> SpriteSheets::Make(const std::string& name, const std::vector<Picture>& pictures)
{
    Sheet& sheet = gSheets[name];
    std::vector<SheetPlace*> places;
    std::vector<SheetPlace*> unplaced;
    for (const Picture& picture : pictures)
    {
        SheetPlace* place = FitsOnPage(picture) ? Find(sheet, picture) : nullptr;
        if (!place && FitsOnPage(picture))
        {
            place = &sheet.emplace_back(SheetPlace{ .name = picture.name, .file = picture.file, .size = picture.size });
            place->width = CellSize(picture.size.x);
            place->height = CellSize(picture.size.y);
            unplaced.push_back(place);
        }
        places.push_back(place);
    }
    if (!unplaced.empty())
        Pack(unplaced);

    std::vector<Sprite*> sprites;
    for (size_t i = 0; i < pictures.size(); ++i)
        sprites.push_back(MakeSprite(pictures[i], places[i]));
    return sprites;
}

// Without a place it has a texture of its own.
Sprite* SpriteSheets::MakeSprite(const Picture& picture, SheetPlace* place)
{
    if (!place)
    {
        Texture* own = MakeTexture(picture);
        own->card().repeats = false;
        return new Sprite(picture.name, own, { 0, 0, picture.size.x, picture.size.y }, picture.pivot, picture.pixelsPerUnit);
    }
    Ref<Texture>& page = gPages[static_cast<size_t>(place->page)].texture;
    if (!page)
        page = MakePage(place->page, "");
    const Rect rect{ static_cast<float>(place->x + kMargin), static_cast<float>(place->y + kMargin), picture.size.x, picture.size.y };
    auto* sprite = new Sprite(picture.name, page, rect, picture.pivot, picture.pixelsPerUnit);
    sprite->mPlace = place;
    return sprite;
}

void SpriteSheets::EndOwnTexture(const Sprite& sprite)
{
    if (!sprite.mPlace)
        DestroyNow(sprite.mTexture);
}

Texture* SpriteSheets::MakeTexture(const Picture& picture)
{
    const float scale = picture.file.ends_with(".svg") ? SheetPages::Scale() : 1;
    const auto pixels = [](float length) { return static_cast<int>(std::ceil(length)); };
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
    if (file.ends_with(".svg"))
        FindBreak(file, std::move(bytes));
    if (image)
        return std::move(*image);
    AssetProblems::Report(file, "the picture can't be read");
    return Image(static_cast<int>(std::ceil(size.x * scale)), static_cast<int>(std::ceil(size.y * scale)));
}

static void Insert(const Image& picture, Image& into, int x, int y)
{
    const int width = std::min(picture.width(), into.width() - x);
    const int height = std::min(picture.height(), into.height() - y);
    for (int row = 0; row < height; ++row)
        std::memcpy(into.pixels().data() + (static_cast<size_t>(y + row) * static_cast<size_t>(into.width()) + static_cast<size_t>(x)) * 4,
            picture.pixels().data() + static_cast<size_t>(row) * static_cast<size_t>(picture.width()) * 4, static_cast<size_t>(width) * 4);
}

void SpriteSheets::Draw(SheetPlace& place)
{
    if (place.drawn || !Graphics::HasContext())
        return;
    place.drawn = true;
    const float scale = SheetPages::Scale();
    const auto scaled = [scale](int length) { return static_cast<int>(std::lround(static_cast<float>(length) * scale)); };
    Image cell(scaled(place.width), scaled(place.height));
    Insert(DrawFile(place.file, place.size, scale), cell, scaled(kMargin), scaled(kMargin));
    SheetPages::Put(place.page, place.x, place.y, std::move(cell));
}

void SpriteSheets::DrawAll(const std::string& sheet)
{
    for (SheetPlace& place : gSheets[sheet])
        Draw(place);
}

Image SpriteSheets::ReadPage(int page)
{
    Image image(SheetPages::kSize, SheetPages::kSize);
    for (const auto& [name, sheet] : gSheets)
        for (const SheetPlace& place : sheet)
            if (place.page == page)
                Insert(DrawFile(place.file, place.size, 1), image, place.x + kMargin, place.y + kMargin);
    return image;
}

Texture* SpriteSheets::MakeTexture(const std::string& name)
{
    const auto sheet = gSheets.find(name);
    if (sheet == gSheets.end() || sheet->second.empty())
        return nullptr;
    return MakePage(sheet->second.front().page, name);
}

// Two texels for each picture: its lower left and its upper right corner, each number in two bytes.
SpriteSheets::Lookup SpriteSheets::MakeLookup(const std::string& name)
{
    const Sheet& sheet = gSheets[name];
    const int width = std::max(1, static_cast<int>(sheet.size())) * 2;
    Image image(width, 1);
    Lookup lookup{ .pixelSizeX = 1 / static_cast<float>(width) };
    uint8_t* byte = image.pixels().data();
    const auto write = [&byte](float pixels) {
        const auto number = static_cast<unsigned>(std::lround(pixels / SheetPages::kSize * 65535));
        *byte++ = static_cast<uint8_t>(number >> 8);
        *byte++ = static_cast<uint8_t>(number & 255);
    };
    for (const SheetPlace& place : sheet)
    {
        lookup.places.push_back({ place.name, { (static_cast<float>(lookup.places.size()) * 2 + 0.5f) * lookup.pixelSizeX, 0.5f } });
        const Vector2 corner(static_cast<float>(place.x + kMargin), static_cast<float>(place.y + kMargin));
        for (const float pixels : { corner.x, corner.y, corner.x + place.size.x, corner.y + place.size.y })
            write(pixels);
    }
    lookup.texture = new Texture(std::move(image), Texture::Filter::kNearest);
    return lookup;
}
