/*
 * Holds pixels in memory until something is drawn with them, then moves them into an OpenGL array
 * texture. While a card's name is 0, updates go to its waiting image; Prepare makes the texture,
 * from that image or by drawing a file or a sheet's page, and later updates go straight to the
 * graphics card. Cards drawn from files can lose their texture through Forget and get it back at a
 * later Prepare. The byte total and the list of those cards are shared without a lock, so SetUp,
 * Forget and the destructor must keep both in step.
 */
#include "Engine/Graphics/Texture.h"

#include "Engine/Core/Time.h"
#include "Engine/Graphics/Graphics.h"
#include "Engine/Graphics/PictureAtlas.h"
#include "Engine/Graphics/SpriteSheets.h"
#include "Engine/Graphics/TextureCard.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <cstring>
#include <vector>

void MultiplyByAlpha(Image& image)
{
    for (size_t i = 0; i < image.pixels().size(); i += 4)
    {
        uint8_t* pixel = image.pixels().data() + i;
        if (pixel[3] == 255)
            continue;
        // Adding 127 rounds to the nearest value: 200 at alpha 128 becomes 25727 / 255 = 100.
        for (int channel = 0; channel < 3; ++channel)
            pixel[channel] = static_cast<uint8_t>((pixel[channel] * pixel[3] + 127) / 255);
    }
}

void DivideByAlpha(Image& image)
{
    for (size_t i = 0; i < image.pixels().size(); i += 4)
    {
        uint8_t* pixel = image.pixels().data() + i;
        // At alpha 0 the colour is lost already, and there would be a division by zero.
        if (pixel[3] == 255 || pixel[3] == 0)
            continue;
        // The way back isn't exact: 100 at alpha 128 gives 25564 / 128 = 199, where 200 went in.
        // The limit is for channels above their alpha, which would wrap around in a byte.
        for (int channel = 0; channel < 3; ++channel)
            pixel[channel] = static_cast<uint8_t>(std::min(255, (pixel[channel] * 255 + pixel[3] / 2) / pixel[3]));
    }
}

// ---------------------------------------------------------------- The texture

Texture::Texture(Image image, Filter filter) : mWidth(image.width()), mHeight(image.height()), mCard(std::make_shared<Card>(mWidth, mHeight))
{
    mCard->filter = filter;
    mCard->waiting = std::move(image);
}

Texture::Texture(int width, int height) : mWidth(width), mHeight(height), mCard(std::make_shared<Card>(width, height)) { mCard->isTarget = true; }

Texture::Texture(int width, int height, std::shared_ptr<Card> card) : mWidth(width), mHeight(height), mCard(std::move(card)) {}

Texture::~Texture() = default;

void Texture::Update(const Image& image)
{
    // A texture's storage has a fixed size, and a card with a file would draw that file again, so
    // both cases get a new card. Only the filter is carried over; other settings of the card
    // return to their defaults.
    if (image.width() != mWidth || image.height() != mHeight || !mCard->file.empty())
    {
        const Filter filter = mCard->filter;
        mCard = std::make_shared<Card>(image.width(), image.height());
        mCard->filter = filter;
        mWidth = image.width();
        mHeight = image.height();
    }
    if (mCard->name != 0)
        return mCard->Put(image, 0, 0);
    mCard->waiting = image;
}

void Texture::UpdatePart(int x, int y, const Image& image)
{
    // A part that sticks out on any side is dropped whole, not cut.
    if (x < 0 || y < 0 || x + image.width() > mCard->width || y + image.height() > mCard->height)
        return;
    if (mCard->name != 0)
        return mCard->Put(image, x, y);
    if (mCard->waiting.isEmpty())
        mCard->waiting = Image(mCard->width, mCard->height);
    const size_t row = static_cast<size_t>(image.width()) * 4;
    // Rows are copied one by one because the part is narrower than the whole: in a texture 4 wide,
    // a part at (1, 2) starts at byte (2 * 4 + 1) * 4 = 36.
    for (int i = 0; i < image.height(); ++i)
        std::memcpy(mCard->waiting.pixels().data() + (static_cast<size_t>(y + i) * static_cast<size_t>(mWidth) + static_cast<size_t>(x)) * 4,
            image.pixels().data() + static_cast<size_t>(i) * row, row);
}

Image Texture::Read() const
{
    // Sheets and files are drawn anew at their designed scale, whatever size the graphics card
    // holds.
    if (!mCard->sheet.empty())
        return SpriteSheets::PageDrawing(mCard->sheet, mCard->page, 1)();
    if (!mCard->file.empty())
        return SpriteSheets::DrawFile(mCard->file, {}, 1);
    if (mCard->name != 0)
        return mCard->Read();
    return mCard->waiting.isEmpty() ? Image(mWidth, mHeight) : mCard->waiting;
}

// ---------------------------------------------------------------- The graphics card's side

// They are hardly ever shown much smaller than they are.
static constexpr int kLevelsOfFiles = 5;

static size_t gBytes = 0;
static std::vector<Texture::Card*> gFromFiles;          // that are on the graphics card

size_t Texture::Card::BytesOfAll() { return gBytes; }

size_t Texture::Card::Bytes() const
{
    const size_t pixels = static_cast<size_t>(width) * static_cast<size_t>(height) * 4;
    // Each smaller level has a quarter of the pixels, and 1 + 1/4 + 1/16 + ... approaches 4/3.
    // Filter, size and isTarget mustn't change while the texture exists, or gBytes would lose a
    // different amount than it gained.
    return filter == Filter::kSmooth && !isTarget ? pixels * 4 / 3 : pixels;       // with the smaller sizes
}

void Texture::Card::Forget()
{
    // Only cards in the list can be drawn again; for others the texture may hold the only copy of
    // the pixels.
    if (std::erase(gFromFiles, this) == 0)
        return;
    gBytes -= Bytes();
    glDeleteTextures(1, &name);
    name = 0;
}

void Texture::Card::ForgetUnseen()
{
    constexpr int kForgotten = 600;             // frames
    // The total counts targets and sent images too, though only cards from files can be given up.
    // At most one goes per call, and one last seen in frame 1000 goes from frame 1600 on.
    if (gFromFiles.empty() || gBytes <= PictureAtlas::Bytes() * 2 / 5)
        return;
    Card* oldest = *std::ranges::min_element(gFromFiles, {}, &Card::seen);
    if (oldest->seen + kForgotten <= Time::Frame())
        oldest->Forget();
}

Texture::Card::~Card()
{
    // Otherwise ForgetUnseen would follow a pointer to a dead card. The bytes are taken off even
    // when the context is gone and nothing can be deleted.
    std::erase(gFromFiles, this);
    if (name != 0)
        gBytes -= Bytes();
    if (name == 0 || !Graphics::HasContext())
        return;
    glDeleteTextures(1, &name);
    glDeleteFramebuffers(1, &frame);
    glDeleteRenderbuffers(1, &depth);
}

void Texture::Card::SetUp()
{
    // Leaves the new texture bound, without storage: the callers' glTexImage3D relies on that
    // binding.
    glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D_ARRAY, name);
    gBytes += Bytes();
    const bool smooth = filter == Filter::kSmooth;
    const bool hasLevels = smooth && !isTarget;
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAG_FILTER, smooth ? GL_LINEAR : GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, hasLevels ? GL_LINEAR_MIPMAP_LINEAR : smooth ? GL_LINEAR : GL_NEAREST);
    const int beyond = repeats && !isTarget ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, beyond);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, beyond);
    glTexParameterf(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_LOD_BIAS, -0.5f);
}

void Texture::Card::Put(const Image& image, int x, int y)
{
    Image multiplied;
    const Image* sent = &image;
    // Multiplied in a copy, as the image is the caller's. With kNearest the numbers go out
    // unchanged.
    if (filter == Filter::kSmooth)
    {
        multiplied = image;
        MultiplyByAlpha(multiplied);
        sent = &multiplied;
    }
    glBindTexture(GL_TEXTURE_2D_ARRAY, name);
    glTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, x, y, 0, image.width(), image.height(), 1, GL_RGBA, GL_UNSIGNED_BYTE, sent->pixels().data());
    // Only marked here, so that many parts sent between two drawings cost one rebuilding of the
    // levels in Prepare.
    needsLevels = filter == Filter::kSmooth;
}

// From its file, or of its sheet.
std::function<Image()> Texture::Card::Drawing() const
{
    if (!sheet.empty())
        return SpriteSheets::PageDrawing(sheet, page, fileScale);
    // Captures copies and not the card, so the drawing can outlive it. Width and height are
    // already scaled: 300 pixels at scale 1.5 ask for a design size of 200.
    return [path = file, scale = fileScale, wide = width, high = height] {
        const Vector2 size(static_cast<float>(wide), static_cast<float>(high));
        return SpriteSheets::DrawFile(path, size / scale, scale).Part(0, 0, wide, high);
    };
}

bool Texture::Card::DrawFromFile()
{
    PictureOrder::Levels picture = std::move(kept);
    if (picture.empty())
    {
        const int levels = sheet.empty() ? kLevelsOfFiles : PictureAtlas::kLevels;      // smaller ones of a sheet would mix neighbours
        picture = order.Take(width * height, [drawing = Drawing(), levels] { return PictureOrder::MakeLevels(drawing(), levels); });
    }
    // The name is still 0, so the next Prepare asks again.
    if (picture.empty())
        return false;
    SetUp();
    gFromFiles.push_back(this);
    // Without this limit OpenGL would expect levels down to 1 x 1 and treat the texture as
    // incomplete.
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAX_LEVEL, static_cast<int>(picture.size()) - 1);
    for (int level = 0; const Image& image : picture)
        glTexImage3D(GL_TEXTURE_2D_ARRAY, level++, GL_RGBA8, image.width(), image.height(), 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels().data());
    // The first drawing isn't kept, the second is; from the third on, the levels come from kept
    // without any drawing.
    if (std::exchange(wasDrawn, true))
        kept = std::move(picture);
    return true;
}

bool Texture::Card::Prepare()
{
    if (place)
        return SpriteSheets::Draw(*place);
    seen = Time::Frame();
    if (name == 0 && (!file.empty() || !sheet.empty()))
        return DrawFromFile();
    if (name == 0)
    {
        SetUp();
        glTexImage3D(GL_TEXTURE_2D_ARRAY, 0, GL_RGBA8, width, height, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
        // Storage made from nullptr has undefined contents, so even a texture without pixels gets
        // a blank image. The exchange also frees the waiting copy.
        if (!isTarget)
            Put(waiting.isEmpty() ? Image(width, height) : std::exchange(waiting, {}), 0, 0);
    }
    if (std::exchange(needsLevels, false))
    {
        glBindTexture(GL_TEXTURE_2D_ARRAY, name);
        glGenerateMipmap(GL_TEXTURE_2D_ARRAY);
    }
    return true;
}

unsigned Texture::Card::Frame()
{
    // The texture must exist before its layer can be attached. The framebuffer is left bound only
    // when it's made here, not when an earlier one is returned.
    Prepare();
    if (frame != 0)
        return frame;
    glGenRenderbuffers(1, &depth);
    glBindRenderbuffer(GL_RENDERBUFFER, depth);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, width, height);
    glGenFramebuffers(1, &frame);
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    glFramebufferTextureLayer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, name, 0, 0);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depth);
    return frame;
}

Image Texture::Card::Read() const
{
    Image image(width, height);
    glBindTexture(GL_TEXTURE_2D_ARRAY, name);
    glGetTexImage(GL_TEXTURE_2D_ARRAY, 0, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels().data());
    // Undoes the multiplication from Put, so that the image can be sent again.
    if (filter == Filter::kSmooth)
        DivideByAlpha(image);
    return image;
}
