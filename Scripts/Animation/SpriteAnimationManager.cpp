/*
 * Finds sprites and materials among the resources, singly by path or as a group out of one sheet.
 */
#include "Scripts/Animation/SpriteAnimationManager.h"

#include "Engine/Assets/Assets.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"

std::map<std::string, Sprite*> SpriteAnimationManager::LoadFrames(const std::string& atlasName, const std::string& spriteName)
{
    std::map<std::string, Sprite*> frames;
    // Of several sprites with the same name the first is kept, as emplace does not overwrite.
    // Without a match the map is empty.
    for (Sprite* sprite : Assets::ResourcesIn<Sprite>(atlasName))
        if (Text::Contains(sprite->name(), spriteName))
            frames.emplace(sprite->name(), sprite);
    return frames;
}

Sprite* SpriteAnimationManager::LoadFrame(const std::string& spriteName) { return Assets::Resource<Sprite>(spriteName); }

Material* SpriteAnimationManager::LoadMaterial(const std::string& materialName) { return Assets::Resource<Material>(materialName); }
