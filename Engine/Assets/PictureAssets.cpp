// The part of AssetFolder that makes pictures.

#include "Engine/Assets/AssetFolder.h"
#include "Engine/Assets/AssetProblems.h"
#include "Engine/Graphics/Texture.h"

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
