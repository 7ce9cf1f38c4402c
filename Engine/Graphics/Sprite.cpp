/*
 * Turns a rectangle of a texture into a quad around its pivot, and answers which of its places are
 * painted. The constructor lays out corners, texture coordinates and triangles once; bounds relies
 * on their order. IsPaintedAt reads the pixels on its first call and keeps one bit for each.
 */
#include "Engine/Graphics/Sprite.h"

#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/SheetPlace.h"
#include "Engine/Graphics/SpriteSheets.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Maths/Maths.h"

Sprite::Sprite(const std::string& name, Ref<Texture> texture, Rect rect, Vector2 pivot, float pixelsPerUnit)
    : mTexture(texture), mRect(rect), mPivot(pivot), mPixelsPerUnit(pixelsPerUnit)
{
    setName(name);
    const Vector2 sheet = textureSize();
    // From the lower left by the upper left to the upper right and the lower right. Corners 0 and
    // 2 are the diagonal that both triangles share and bounds uses.
    for (const Vector2 corner : { Vector2(0, 0), Vector2(0, 1), Vector2(1, 1), Vector2(1, 0) })
    {
        const Vector2 pixel = corner * Vector2(rect.width, rect.height);
        // 200 by 100 pixels with the pivot at (100, 50) and 100 pixels per unit reach from (-1,
        // -0.5) to (1, 0.5).
        mVertices.push_back((pixel - pivot) / pixelsPerUnit);
        mUv.push_back({ (rect.x + pixel.x) / sheet.x, (rect.y + pixel.y) / sheet.y });
    }
    mTriangles = { 0, 1, 2, 0, 2, 3 };
}

Sprite* Sprite::FromTexture(Texture* texture, float pixelsPerUnit)
{
    const Vector2 size(static_cast<float>(texture->width()), static_cast<float>(texture->height()));
    return new Sprite(texture->name(), texture, { 0, 0, size.x, size.y }, size / 2, pixelsPerUnit);
}

Texture* Sprite::texture() const { return mTexture; }

Vector2 Sprite::textureSize() const
{
    // One by one without a texture, so that the constructor's divisions stay defined.
    return mTexture ? Vector2(static_cast<float>(mTexture->width()), static_cast<float>(mTexture->height())) : Vector2::one();
}

Bounds Sprite::bounds() const { return Bounds::MinMax(mVertices[0], mVertices[2]); }

Image Sprite::Pixels() const
{
    // A sheet's picture is drawn from its file at design size, whether or not it is on the card.
    if (mPlace)
        return SpriteSheets::DrawFile(mPlace->file, mPlace->size, 1);
    if (!mTexture)
        return {};
    return mTexture->Read().Part(static_cast<int>(mRect.x), static_cast<int>(mRect.y), static_cast<int>(mRect.width), static_cast<int>(mRect.height));
}

bool Sprite::IsPaintedAt(Vector2 place) const
{
    constexpr float kLeast = 0.4f;              // shadows and glows are none of it
    const Vector2 pixel = place * mPixelsPerUnit + mPivot;
    if (!Rect{ 0, 0, mRect.width, mRect.height }.Contains(pixel))
        return false;
    const int width = CeilToInt(mRect.width);
    if (mPainted.empty())
    {
        const Image picture = Pixels();
        for (int i = 0; i < width * CeilToInt(mRect.height); ++i)
            mPainted.push_back(picture.GetPixel(i % width, i / width).a >= kLeast);
    }
    // Rows follow each other: with a width of 10, pixel (3, 2) is entry 23.
    return mPainted[static_cast<size_t>(static_cast<int>(pixel.y) * width + static_cast<int>(pixel.x))];
}
