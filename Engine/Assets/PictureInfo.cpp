/*
 * Finds out a picture's name, size, pivot and scale from its file alone. Read loads the bytes,
 * takes the name from the path and lets the ending choose between the PNG header and the
 * attributes of the SVG root, which may replace name, pivot and units. The size has to be known
 * before the pivot, which is derived from it. Whatever goes wrong leaves as a FormatError, so
 * callers have one type to catch.
 */
#include "Engine/Assets/PictureInfo.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Files/Formats.h"
#include "Engine/Files/Xml.h"

namespace
{
// "12 34" or "12px"; other units don't occur in the art.
std::vector<float> ReadLengths(const std::string& text)
{
    // Parts that are no number are dropped without a word, so callers check how many came back.
    std::vector<float> lengths;
    for (const std::string& part : Text::Split(Text::Replace(text, "px", ""), " "))
        if (const std::optional<float> length = Numbers::ReadFloat(part))
            lengths.push_back(*length);
    return lengths;
}

Vector2 SizeOfSvg(const XmlReader& root)
{
    const std::vector<float> width = ReadLengths(root.Attribute("width"));
    const std::vector<float> height = ReadLengths(root.Attribute("height"));
    if (width.size() == 1 && height.size() == 1)
        return { width[0], height[0] };
    // Without one plain number each for width and height the viewBox decides: "0 0 64 32" gives 64
    // by 32. If that fails too, a default size goes back, and Read does the final check.
    const std::vector<float> box = ReadLengths(root.Attribute("viewBox"));
    return box.size() == 4 ? Vector2(box[2], box[3]) : Vector2();
}

void ReadSvg(PictureInfo& info, Bytes bytes)
{
    XmlReader root(std::move(bytes));
    if (!root.ReadToFollowing("svg"))
        throw FormatError("it is no SVG");
    info.size = SizeOfSvg(root);
    info.pivot = info.size / 2;
    if (root.HasAttribute("data-name"))
        info.name = root.Attribute("data-name");
    if (root.HasAttribute("data-pivot"))
    {
        const std::vector<float> pivot = ReadLengths(root.Attribute("data-pivot"));
        if (pivot.size() != 2)
            throw FormatError("data-pivot is \"x y\"");
        // SVG counts y downwards from the top, the pivot upwards from the bottom: with a height of
        // 100, "10 30" becomes (10, 70).
        info.pivot = { pivot[0], info.size.y - pivot[1] };
    }
    if (root.HasAttribute("data-units"))
    {
        const std::vector<float> units = ReadLengths(root.Attribute("data-units"));
        if (units.size() != 1 || units[0] <= 0)
            throw FormatError("data-units is a number");
        info.pixelsPerUnit = units[0];
    }
}

void ReadPng(PictureInfo& info, const Bytes& bytes)
{
    // Signature, length and name of the first chunk, then width and height, the highest byte first.
    static constexpr size_t kSizeAt = 16;
    // The length is tested first, so that neither the letters nor the eight bytes of the size are
    // read past the end.
    if (bytes.size() < kSizeAt + 8 || bytes[1] != 'P' || bytes[2] != 'N' || bytes[3] != 'G')
        throw FormatError("it is no PNG");
    const auto number = [&](size_t at) { return static_cast<float>(bytes[at] << 24 | bytes[at + 1] << 16 | bytes[at + 2] << 8 | bytes[at + 3]); };
    info.size = { number(kSizeAt), number(kSizeAt + 4) };
    info.pivot = info.size / 2;
}
}

PictureInfo PictureInfo::Read(const std::string& path)
{
    Bytes bytes;
    if (!Files::Read(path, bytes))
        throw FormatError("the file can't be read");
    PictureInfo info;
    const size_t start = path.rfind('/') + 1;
    // "Art/Cloud.png" gives "Cloud". Without a slash, npos + 1 wraps to 0 and the name starts at
    // the beginning; without a dot the count is huge and substr stops at the end.
    info.name = path.substr(start, path.rfind('.') - start);
    try
    {
        if (path.ends_with(".png"))
            ReadPng(info, bytes);
        else
            ReadSvg(info, std::move(bytes));
    }
    catch (const XmlError& error)
    {
        throw FormatError(error.what());
    }
    if (info.size.x < 1 || info.size.y < 1)
        throw FormatError("the picture has no size");
    return info;
}
