// Texture.h
// A picture on the graphics card. Its pixels are kept until they were sent there; without a window
// it still has its size.
#pragma once

#include "Engine/Assets/Asset.h"
#include "Engine/Graphics/Image.h"

#include <memory>

class Texture final : public Asset
{
public:
    enum class Filter
    {
        kSmooth,
        kNearest,                               // numbers for a shader rather than a picture: they arrive as they are
    };

    explicit Texture(Image image, Filter filter = Filter::kSmooth);
    Texture(int width, int height);             // a target for cameras
    ~Texture() override;

    int width() const { return mWidth; }        // of a sprite sheet: in design pixels
    int height() const { return mHeight; }
    // v = 0 is the bottom row, v = 1 the top; beyond that the picture repeats.
    void Update(const Image& image);            // of any size
    void UpdatePart(int x, int y, const Image& image);
    Image Read() const;                         // the present pixels; of a target: what was drawn last

    struct Card;                                // the graphics card's side
    Card& card() const { return *mCard; }

private:
    friend class SpriteSheets;
    Texture(int width, int height, std::shared_ptr<Card> card);

    int mWidth;
    int mHeight;
    std::shared_ptr<Card> mCard;
};
