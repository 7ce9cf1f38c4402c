// Image.h
// Pixels in memory: 8-bit red, green, blue, alpha; the first row is the lowest.
#pragma once

#include "Engine/Files/Files.h"
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Vector.h"

#include <cstdint>
#include <optional>

class Image
{
public:
    Image() = default;
    Image(int width, int height);                               // transparent

    int width() const { return mWidth; }
    int height() const { return mHeight; }
    bool isEmpty() const { return mPixels.empty(); }
    std::vector<uint8_t>& pixels() { return mPixels; }          // 4 bytes each
    const std::vector<uint8_t>& pixels() const { return mPixels; }
    Color GetPixel(int x, int y) const;                         // from the lower left; clamped to the edge
    void SetPixel(int x, int y, Color color);
    Image Part(int x, int y, int width, int height) const;

    Bytes ToPng() const;
    Bytes ToJpeg(int quality = 100) const;                      // without alpha
    static std::optional<Image> Decode(const Bytes& bytes);     // PNG or JPEG; none when broken
    // Draws an SVG at a multiple of its own size, which it's faster to know.
    static std::optional<Image> DrawSvg(const Bytes& bytes, float scale, Vector2 size = {});

private:
    int mWidth = 0;
    int mHeight = 0;
    std::vector<uint8_t> mPixels;
};
