// SpriteAnimationManager.h
// Pictures and materials among the resources, by their path.
#pragma once

#include <map>
#include <string>

class Material;
class Sprite;

class SpriteAnimationManager
{
public:
    // The pictures of a sheet whose name has that part, by name.
    static std::map<std::string, Sprite*> LoadFrames(const std::string& atlasName, const std::string& spriteName);
    static Sprite* LoadFrame(const std::string& spriteName);
    static Material* LoadMaterial(const std::string& materialName);
};
