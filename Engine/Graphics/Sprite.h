// Sprite.h
// A picture cut from a texture, with a pivot and a size in world units. Its rectangle is in design
// pixels, so that no layout depends on the window.
#pragma once

#include "Engine/Assets/Asset.h"
#include "Engine/Maths/Geometry.h"

#include <cstdint>
#include <vector>

class Image;
class Texture;
struct SheetPlace;

class Sprite final : public Asset
{
public:
    Sprite(const std::string& name, Ref<Texture> texture, Rect rect, Vector2 pivot, float pixelsPerUnit = 100);
    static Sprite* FromTexture(Texture* texture, float pixelsPerUnit = 100);        // all of it, pivot in the middle

    Texture* texture() const;                   // shows this sprite's part of its sheet only
    Rect rect() const { return mRect; }         // design pixels in the sheet, from the lower left
    Vector2 textureSize() const;                // design pixels
    Vector2 pivot() const { return mPivot; }    // design pixels from the rectangle's lower left
    float pixelsPerUnit() const { return mPixelsPerUnit; }
    Vector2 size() const { return { mRect.width / mPixelsPerUnit, mRect.height / mPixelsPerUnit }; }
    Bounds bounds() const;                      // around the pivot, in units

    // The shape that is drawn: a quad.
    const std::vector<Vector2>& vertices() const { return mVertices; }      // units from the pivot
    const std::vector<Vector2>& uv() const { return mUv; }
    const std::vector<uint16_t>& triangles() const { return mTriangles; }
    Image Pixels() const;                       // of its rectangle, in design pixels
    bool IsPaintedAt(Vector2 place) const;      // units from the pivot; it has holes, and room around it

private:
    friend class SpriteSheets;
    Ref<Texture> mTexture;
    SheetPlace* mPlace = nullptr;               // of a sheet's picture
    Rect mRect;
    Vector2 mPivot;
    float mPixelsPerUnit;
    std::vector<Vector2> mVertices;
    std::vector<Vector2> mUv;
    std::vector<uint16_t> mTriangles;
    mutable std::vector<bool> mPainted;         // of its pixels; empty: nobody has asked yet
};
