// BitmapManager.h
// The fonts that have the letters of the player's language, and the looks of the text materials with them.
#pragma once

#include <string>
#include <vector>

class Font;
class Material;
class MaterialMap;
class MaterialSettings;
class TextBox;
class Texture;
enum class DistanceMapSize;

class BitmapManager
{
public:
    static void LoadResourceData();             // fonts; they're there before any bundle is
    static void LoadAssetBundleData();          // the materials' looks, once the bundle "data" is loaded

    // Gives the text the material of that name, or an own copy of it, and the font that goes with it.
    static void SetupMaterial(TextBox* text, Material* material, bool createInstance);
    static Material* GetMaterial(const Material* material);     // the mapped one of the same name; none when there is no such

    static Font* smallTextFont();
    static Font* bigTextFont();
    static Font* smallNumberFont();
    static Font* bigNumberFont();
    static Texture* smallTextDistanceMap();
    static Texture* bigTextDistanceMap();
    static Texture* smallNumberDistanceMap();
    static Texture* bigNumberDistanceMap();
    static const std::vector<int>& GetLineBreakCharacter();

    static std::string GetCMap();               // the set of fonts for the device's language
};
