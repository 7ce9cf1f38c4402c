// SpriteSheets.h
// Places the pictures of a sheet on large shared pages, so that what lies on them can be drawn in one go.
// A sprite has its rectangle at once; its picture is drawn there when it's first needed, as large as the
// window asks for.
#pragma once

#include "Engine/Graphics/Sprite.h"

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

    // When the sprite itself ends: the texture that nobody else has goes, too.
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
    static void Draw(SheetPlace& place);        // onto its page, unless that was done
    static void DrawAll(const std::string& sheet);
    static Image DrawFile(const std::string& file, Vector2 size, float scale);
    static Image ReadPage(int page);
    static Sprite* MakeSprite(const Picture& picture, SheetPlace* place);
    static Texture* MakePage(int page, const std::string& sheet);
};
