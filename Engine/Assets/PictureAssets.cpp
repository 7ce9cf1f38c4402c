// The part of AssetFolder that makes pictures.

#include "Engine/Assets/AssetFolder.h"
#include "Engine/Assets/AssetProblems.h"
#include "Engine/Assets/PictureInfo.h"
#include "Engine/Files/Formats.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/Texture.h"

void AssetFolder::MakeSprite(Entry& entry)
{
    try
    {
        const PictureInfo info = PictureInfo::Read(entry.picture);
        MakeTexture(entry);
        auto* texture = As<Texture>(entry.made);
        entry.made = new Sprite(info.name, texture, { 0, 0, info.size.x, info.size.y }, info.pivot, info.pixelsPerUnit);
    }
    catch (const FormatError& error)
    {
        AssetProblems::Report(entry.picture, error.what());
    }
}

void AssetFolder::MakeTexture(Entry& entry)
{
    Bytes bytes;
    Files::Read(entry.picture, bytes);
    const std::optional<Image> image = entry.picture.ends_with(".svg") ? Image::DrawSvg(bytes, 1) : Image::Decode(bytes);
    if (!image)
        return AssetProblems::Report(entry.picture, "the picture can't be read");
    auto* texture = new Texture(*image);
    texture->setName(entry.name.substr(entry.name.rfind('/') + 1));
    entry.made = texture;
}
