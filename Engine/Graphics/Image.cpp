/*
 * Keeps pixels row by row in one block of bytes; reading, writing and cutting out parts find their
 * place in it through the same offset.
 */
#include "Engine/Graphics/Image.h"

#include "Engine/Graphics/DrawList.h"
#include "Engine/Maths/Maths.h"

#include <algorithm>
#include <cstring>

// Widened before multiplying, so large pictures don't overflow an int. The bytes start at 0.
Image::Image(int width, int height) : mWidth(width), mHeight(height), mPixels(static_cast<size_t>(width) * static_cast<size_t>(height) * 4)
{
}

static size_t Offset(const Image& image, int x, int y)
{
    // In a picture 10 wide, x 3 and y 2 give (20 + 3) * 4 = 92.
    return (static_cast<size_t>(y) * static_cast<size_t>(image.width()) + static_cast<size_t>(x)) * 4;
}

Color Image::GetPixel(int x, int y) const
{
    // Without pixels the clamping below would have no valid range.
    if (isEmpty())
        return Color::clear();
    const uint8_t* pixel = mPixels.data() + Offset(*this, Clamp(x, 0, mWidth - 1), Clamp(y, 0, mHeight - 1));
    const auto part = [pixel](int channel) { return static_cast<float>(pixel[channel]) / 255; };
    return { part(0), part(1), part(2), part(3) };
}

void Image::SetPixel(int x, int y, Color color)
{
    if (x < 0 || y < 0 || x >= mWidth || y >= mHeight)
        return;
    const uint32_t packed = PackColor(color);
    std::memcpy(mPixels.data() + Offset(*this, x, y), &packed, sizeof(packed));
}

Image Image::Part(int x, int y, int width, int height) const
{
    Image part(std::max(width, 0), std::max(height, 0));
    // Only the overlap is copied; the rest stays transparent. With x -2 and width 5, columns 0 to
    // 2 land in columns 2 to 4.
    const int left = std::max(x, 0);
    const int right = std::min(x + width, mWidth);
    if (left >= right)
        return part;
    for (int row = std::max(y, 0); row < std::min(y + height, mHeight); ++row)
        std::memcpy(part.mPixels.data() + Offset(part, left - x, row - y), mPixels.data() + Offset(*this, left, row), static_cast<size_t>(right - left) * 4);
    return part;
}
