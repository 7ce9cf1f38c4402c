// The part of AssetFolder that makes sprites and textures.

#include "Engine/Assets/AssetFolder.h"
#include "Engine/Assets/AssetProblems.h"
#include "Engine/Assets/PictureInfo.h"
#include "Engine/Files/Formats.h"
#include "Engine/Graphics/SpriteSheets.h"
#include "Engine/Graphics/Texture.h"

// Makes every entry of the same file that has this maker and isn't made yet, not just the one
// asked for, so that they go into SpriteSheets together. A picture that can't be read is reported
// and stays unmade, so a later call tries it again.
void AssetFolder::MakeSprites(Entry& entry)
{
    std::vector<Entry*> entries;
    std::vector<SpriteSheets::Picture> pictures;
    for (Entry& other : entry.file->entries)
    {
        if (other.make != &MakeSprites || other.made)
            continue;
        try
        {
            const PictureInfo info = PictureInfo::Read(other.picture);
            pictures.push_back({ info.name, other.picture, info.size, info.pivot, info.pixelsPerUnit });
            // Both lists grow only after Read succeeded, so index i means the same picture in
            // each. The loop at the end relies on this, and on Make returning one sprite per
            // picture in their order.
            entries.push_back(&other);
        }
        catch (const FormatError& error)
        {
            AssetProblems::Report(other.picture, error.what());
        }
    }
    const std::vector<Sprite*> sprites = SpriteSheets::Make(entry.file->name, pictures);
    for (size_t i = 0; i < entries.size(); ++i)
        entries[i]->made = sprites[i];
}

void AssetFolder::MakeSheetTexture(Entry& entry)
{
    // The sprites go first: the texture is asked for by the file's name, under which MakeSprites
    // hands over the pictures.
    MakeSprites(entry);
    entry.made = SpriteSheets::MakeTexture(entry.file->name);
}

void AssetFolder::MakeTexture(Entry& entry)
{
    try
    {
        const PictureInfo info = PictureInfo::Read(entry.picture);
        entry.made = SpriteSheets::MakeTexture({ entry.name.substr(entry.name.rfind('/') + 1), entry.picture, info.size });
    }
    catch (const FormatError& error)
    {
        AssetProblems::Report(entry.picture, error.what());
    }
}
