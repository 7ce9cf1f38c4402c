// SpriteSheets.h
// Gives each picture of a sheet its rectangle on one of the sheet's pages, so that shapes can be laid out. The picture
// itself is drawn when it's first needed, as large as the window asks for, and lies in the PictureAtlas.
#pragma once

#include "Engine/Graphics/PictureOrder.h"
#include "Engine/Graphics/Sprite.h"

#include <functional>
#include <string>
#include <utility>
#include <vector>

class SpriteSheets
{
public:
    struct Picture
    {
        std::string name;
        std::string file;                       // SVG or PNG
        Vector2 size;                           // design pixels
        Vector2 pivot;                          // design pixels from the lower left
        float pixelsPerUnit = 100;
    };

    // One sprite for each picture, in their order. A sheet that was made before keeps its places.
    static std::vector<Sprite*> Make(const std::string& sheet, const std::vector<Picture>& pictures);

    // Rather than when it's first seen: large ones take long. Draws beside the game; whoever asks again hears whether it's there.
    static bool DrawAhead(const Sprite& sprite);
    static bool DrawAhead(const Texture& texture);
    static void Order(const Sprite& sprite);    // likewise, but the graphics card gets it only when it's seen
    // A large picture that nobody will see for long: the graphics card needs its memory for others.
    static void Forget(const Sprite& sprite);

    // When the sprite itself ends: its texture, which nobody else has, goes, too.
    static void EndOwnTexture(const Sprite& sprite);

    // The whole sheet as a texture of the caller's own: Sprite::rect() and textureSize() tell where a picture
    // lies on it. None for an unknown sheet.
    static Texture* MakeTexture(const std::string& sheet);

    // A picture as a texture of its own, for what repeats or is larger than a page. Drawn when it's first needed, too.
    static Texture* MakeTexture(const Picture& picture);

    // For shaders that keep a picture inside its rectangle ("_LookupTex", "_PixelSizeX").
    struct Lookup
    {
        Texture* texture = nullptr;
        float pixelSizeX = 0;
        std::vector<std::pair<std::string, Vector2>> places;        // by the picture's name
    };
    static Lookup MakeLookup(const std::string& sheet);

private:
    friend class Sprite;
    friend class Texture;
    static PictureOrder::Draw DrawingOf(const SheetPlace& place);
    static bool Draw(SheetPlace& place);        // into the atlas, unless that was done; false: it isn't there yet
    static std::function<Image()> PageDrawing(const std::string& sheet, int page, float scale);     // for any thread
    static Image DrawFile(const std::string& file, Vector2 size, float scale);
    static Sprite* MakeSprite(const std::string& sheet, const Picture& picture, SheetPlace* place);
    static Texture* MakePage(const std::string& sheet, const SheetPlace& place);       // that it lies on
};
