// MaterialSettings.h
// How sharp the letters and their outlines are drawn, for each text material and set of fonts.
#pragma once

#include "Engine/Assets/Asset.h"

#include <vector>

class Material;

// Distances from the letter's edge, 0.5 being the edge itself: the outline fades in between the first
// two, the letter between the last two.
struct MaterialSettingsPreset
{
    std::string name;
    float outlineFadeStart = 0;
    float outlineFadeEnd = 0;
    float mainFadeStart = 0;
    float mainFadeEnd = 0;
};

struct MaterialLanguageSetting
{
    std::string language = "en";                // a set of fonts
    std::string preset;                         // its name
};

struct MaterialSetting
{
    Ref<Material> material;
    std::vector<MaterialLanguageSetting> settings;
};

class MaterialSettings final : public DataAsset
{
public:
    std::vector<MaterialSettingsPreset> presets;
    std::vector<MaterialSetting> settings;

private:
    static const AssetClass<MaterialSettings> registered;
};
