// The part of Image that knows file formats.

#include "Engine/Core/Log.h"
#include "Engine/Graphics/Image.h"

#include <SDL_image.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <memory>

namespace
{
// Lets the smart pointer free the surface on each early return.
struct FreeSurface
{
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

// The library's first row is the highest one, ours the lowest.
std::optional<Image> ToImage(const Surface& loaded)
{
    // RGBA32 means the bytes red, green, blue, alpha in memory, whatever the processor's byte
    // order. A picture that failed to load and one that can't be converted both end as an empty
    // optional.
    const Surface surface(loaded ? SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr);
    if (!surface)
        return std::nullopt;
    Image image(surface->w, surface->h);
    const size_t row = static_cast<size_t>(surface->w) * 4;
    // Row by row, because the surface may pad its rows up to the pitch while ours lie close
    // together. With a height of 3, row 0 of the surface becomes our row 2.
    for (int y = 0; y < surface->h; ++y)
        std::memcpy(image.pixels().data() + static_cast<size_t>(surface->h - 1 - y) * row, static_cast<const uint8_t*>(surface->pixels) + y * surface->pitch, row);
    return image;
}

// Copies into a surface of four bytes a pixel first, as ours are, and lets the library convert
// that to the wanted format. On failure the result is null and SDL_GetError tells the reason,
// which ToPng and ToJpeg log.
Surface ToSurface(const Image& image, SDL_PixelFormatEnum format)
{
    if (image.isEmpty())                        // the library's writers would end the program
    {
        SDL_SetError("it is empty");
        return {};
    }
    Surface surface(SDL_CreateRGBSurfaceWithFormat(0, image.width(), image.height(), 32, SDL_PIXELFORMAT_RGBA32));
    if (!surface)
        return surface;
    const size_t row = static_cast<size_t>(image.width()) * 4;
    for (int y = 0; y < image.height(); ++y)
        std::memcpy(static_cast<uint8_t*>(surface->pixels) + y * surface->pitch, image.pixels().data() + static_cast<size_t>(image.height() - 1 - y) * row, row);
    return Surface(SDL_ConvertSurfaceFormat(surface.get(), format, 0));
}

// A stream of the library that ends in a list of bytes.
struct ByteStream
{
    SDL_RWops* stream = SDL_AllocRW();
    Bytes bytes;
    size_t position = 0;

    ByteStream()
    {
        stream->type = SDL_RWOPS_UNKNOWN;
        stream->hidden.unknown.data1 = this;
        stream->size = [](SDL_RWops* s) { return static_cast<Sint64>(Self(s).bytes.size()); };
        stream->seek = [](SDL_RWops* s, Sint64 offset, int whence) {
            const size_t base = whence == RW_SEEK_CUR ? Self(s).position : whence == RW_SEEK_END ? Self(s).bytes.size() : 0;
            // A negative offset wraps around in the cast and the sum wraps back: from 10, an
            // offset of -4 leads to 6.
            Self(s).position = base + static_cast<size_t>(offset);
            return static_cast<Sint64>(Self(s).position);
        };
        // Nothing can be read back; the stream only serves writers.
        stream->read = [](SDL_RWops*, void*, size_t, size_t) { return size_t(0); };
        stream->write = [](SDL_RWops* s, const void* data, size_t size, size_t count) {
            ByteStream& self = Self(s);
            const size_t length = size * count;
            // Writing in the middle overwrites and keeps the rest: with 100 bytes, 8 more at
            // position 4 leave the size at 100, but at position 100 they make it 108.
            self.bytes.resize(std::max(self.bytes.size(), self.position + length));
            std::memcpy(self.bytes.data() + self.position, data, length);
            self.position += length;
            // The library expects the number of items here, not of bytes.
            return count;
        };
        // Nothing to close: the bytes belong to this object, and the destructor frees the stream
        // itself.
        stream->close = [](SDL_RWops*) { return 0; };
    }
    // The stream holds a pointer to this object, and a copy would also free the same stream twice.
    ByteStream(const ByteStream&) = delete;
    ~ByteStream() { SDL_FreeRW(stream); }

    static ByteStream& Self(SDL_RWops* s) { return *static_cast<ByteStream*>(s->hidden.unknown.data1); }
};
}

Bytes Image::ToPng() const
{
    ByteStream out;
    const Surface surface = ToSurface(*this, SDL_PIXELFORMAT_RGBA32);
    // The 0 tells the library to leave the stream open, since ByteStream frees it.
    if (!surface || IMG_SavePNG_RW(surface.get(), out.stream, 0) != 0)
    {
        LogError(std::string("A picture can't be written: ") + SDL_GetError());
        return {};
    }
    // A member isn't moved by a plain return; without the move all bytes would be copied.
    return std::move(out.bytes);
}

Bytes Image::ToJpeg(int quality) const
{
    ByteStream out;
    // JPEG has no transparency, so three bytes a pixel are enough.
    const Surface surface = ToSurface(*this, SDL_PIXELFORMAT_RGB24);
    if (!surface || IMG_SaveJPG_RW(surface.get(), out.stream, 0, quality) != 0)
    {
        LogError(std::string("A picture can't be written: ") + SDL_GetError());
        return {};
    }
    return std::move(out.bytes);
}

std::optional<Image> Image::Decode(const Bytes& bytes)
{
    if (bytes.empty())
        return std::nullopt;
    // The stream reads straight from the caller's bytes, so they must stay until it is closed.
    SDL_RWops* stream = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    // Both checks put the stream back to where it was, so loading begins at the first byte.
    const bool isKnown = IMG_isPNG(stream) || IMG_isJPG(stream);
    const Surface surface(isKnown ? IMG_Load_RW(stream, 0) : nullptr);
    SDL_RWclose(stream);
    return ToImage(surface);
}

// A side of 0 follows from the other one by the picture's proportions; two zeros give the
// picture's own size.
static Surface DrawSvgAt(const Bytes& bytes, int width, int height)
{
    SDL_RWops* stream = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    Surface surface(IMG_LoadSizedSVG_RW(stream, width, height));
    SDL_RWclose(stream);
    return surface;
}

std::optional<Image> Image::DrawSvg(const Bytes& bytes, float scale, Vector2 size)
{
    static constexpr std::string_view kRoot = "<svg";
    if (std::search(bytes.begin(), bytes.end(), kRoot.begin(), kRoot.end()) == bytes.end())
        return std::nullopt;
    // Without a size the picture is drawn once just to measure it. At scale 1 that drawing is
    // already the result, and a given size isn't used.
    if (size == Vector2::zero() || scale == 1)
    {
        const Surface surface = DrawSvgAt(bytes, 0, 0);
        if (!surface || scale == 1)
            return ToImage(surface);
        size = { static_cast<float>(surface->w), static_cast<float>(surface->h) };
    }
    // The library takes whole pixels only: the side that gives the scale exactly, else the longer one, tells it.
    size *= scale;
    // A size of 33 x 20 at scale 1.5 becomes 49.5 x 30: only the height is whole, so 30 is handed
    // over. For 45.75 x 30.75 neither is, and the longer side goes in as 46.
    const bool byWidth = size.x == std::round(size.x) || (size.y != std::round(size.y) && size.x > size.y);
    return ToImage(byWidth ? DrawSvgAt(bytes, static_cast<int>(std::round(size.x)), 0) : DrawSvgAt(bytes, 0, static_cast<int>(std::round(size.y))));
}
