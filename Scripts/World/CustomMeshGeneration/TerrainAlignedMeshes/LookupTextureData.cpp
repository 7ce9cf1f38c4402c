/*
 * Builds a lookup texture from the named sheet and keeps the place of each picture in a list that
 * is searched by name. FieldsSet has to run before GetUvForSprite can find anything. The texture
 * belongs to this asset and is destroyed with it.
 */
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/LookupTextureData.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/SpriteSheets.h"
#include "Engine/Graphics/Texture.h"

const AssetClass<LookupTextureData> LookupTextureData::registered =
    AssetClass<LookupTextureData>("LookupTextureData").Field("sheet", &LookupTextureData::sheet);

LookupTextureData::~LookupTextureData() { Destroy(texture); }

// Made of the sheet as it is now: where its pictures lie is nowhere written down.
void LookupTextureData::FieldsSet()
{
    const SpriteSheets::Lookup lookup = SpriteSheets::MakeLookup(sheet);
    texture = lookup.texture;
    pixelSize = { lookup.pixelSizeX, 1 };
    for (const auto& [name, uv] : lookup.places)
        data.push_back({ name, uv });
}

Vector2 LookupTextureData::GetUvForSprite(const std::string& spriteName) const
{
    // The name must match exactly, and the first entry that has it wins.
    for (const NameToUv& entry : data)
        if (entry.IsName(spriteName))
            return entry.uv;
    LogWarning("Couldn't find Sprite \"" + spriteName + "\" in object: " + sheet + "!");
    return {};
}
