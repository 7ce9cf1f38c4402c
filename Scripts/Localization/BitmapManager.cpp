/*
 * Chooses the set of fonts that suits the device's language and gives texts the matching fonts and
 * materials. LoadResourceData settles the name of the set and fills the table of fonts and
 * distance maps; LoadAssetBundleData must come after it, since it uses both to fit out the
 * materials and to pick the line break characters. From then on SetupMaterial can look a text's
 * material up by name and apply the mapped one with its font. All state lies in file-wide
 * variables, so everybody who calls these static methods shares one language.
 */
#include "Scripts/Localization/BitmapManager.h"

#include "Engine/Assets/Assets.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Text/Font.h"
#include "Engine/Text/TextBox.h"
#include "CoreFramework/Framework.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/Localization/CMap.h"
#include "Scripts/Localization/LineBreakCharacter.h"
#include "Scripts/Localization/MaterialMap.h"
#include "Scripts/Localization/MaterialSettings.h"

#include <algorithm>

namespace
{
struct Letters
{
    Ref<Font> font;
    Ref<Texture> distanceMap;
};
// The enum's values 0 to 3 serve as indices here, so the order of the enum and that of the names
// in LoadResourceData must stay the same.
Letters gLetters[4];                            // by DistanceMapSize

std::string gCmap;
Ref<MaterialMap> gMatMap;
std::vector<int> gLineBreakCharacter;

// T_UNDEFINED is -1 and would index before the array, hence null for it.
Letters* Find(DistanceMapSize size) { return size == DistanceMapSize::T_UNDEFINED ? nullptr : &gLetters[static_cast<int>(size)]; }

// Compares names, not addresses, so another material object of the same name finds the entry too.
// The first match wins. The result points into the loaded map and is good only as long as that map
// is.
const MaterialInformation* FindInformation(const Material* material)
{
    if (!gMatMap || !material)
        return nullptr;
    for (const MaterialInformation& info : gMatMap->Infos)
        if (info.Material && info.Material->name() == material->name())
            return &info;
    return nullptr;
}

// Starts from a copy of the characters for every language and appends those of each entry for the
// current set. The language of an entry is compared with a set such as "thai", not with a code
// such as "th".
std::vector<int> LoadLineBreakCharacter(const LineBreakCharacter& characters)
{
    std::vector<int> list = characters.globalCharacterInformation;
    for (const LineBreakCharacterInformation& information : characters.characterInformation)
        if (information.language == gCmap)
            list.insert(list.end(), information.characterIds.begin(), information.characterIds.end());
    return list;
}

// Needs gMatMap, which the caller checks. Entries of undefined size keep the texture they have.
void AssignMatMap()
{
    for (const MaterialInformation& info : gMatMap->Infos)
        if (const Letters* letters = Find(info.Size); letters && info.Material)
            info.Material->setMainTexture(letters->distanceMap);
}

// Goes in two steps: from the set of fonts to the name of a preset, and from that name to the
// preset. Null when either is not found; otherwise the pointer reaches into the settings passed
// in.
const MaterialSettingsPreset* FindPreset(const MaterialSettings& settings, const MaterialSetting& setting)
{
    const auto language = std::ranges::find(setting.settings, gCmap, &MaterialLanguageSetting::language);
    if (language == setting.settings.end())
        return nullptr;
    const auto preset = std::ranges::find(settings.presets, language->preset, &MaterialSettingsPreset::name);
    return preset == settings.presets.end() ? nullptr : &*preset;
}

// A material without a preset for the current set keeps its own values.
void AssignSettings(const MaterialSettings& settings)
{
    for (const MaterialSetting& setting : settings.settings)
        if (const MaterialSettingsPreset* preset = FindPreset(settings, setting); preset && setting.material)
        {
            setting.material->Set(ShaderID::OutlineMin, preset->outlineFadeStart);
            setting.material->Set(ShaderID::OutlineMax, preset->outlineFadeEnd);
            setting.material->Set(ShaderID::MainMin, preset->mainFadeStart);
            setting.material->Set(ShaderID::MainMax, preset->mainFadeEnd);
        }
}
}

// Find gives null only for T_UNDEFINED, so its result can be used unchecked in these eight. The
// font itself can be null, as the loop in LoadResourceData allows for.
Font* BitmapManager::smallTextFont() { return Find(DistanceMapSize::T_TEXT_SMALL)->font; }
Font* BitmapManager::bigTextFont() { return Find(DistanceMapSize::T_TEXT_BIG)->font; }
Font* BitmapManager::smallNumberFont() { return Find(DistanceMapSize::T_NUMBER_SMALL)->font; }
Font* BitmapManager::bigNumberFont() { return Find(DistanceMapSize::T_NUMBER_BIG)->font; }
Texture* BitmapManager::smallTextDistanceMap() { return Find(DistanceMapSize::T_TEXT_SMALL)->distanceMap; }
Texture* BitmapManager::bigTextDistanceMap() { return Find(DistanceMapSize::T_TEXT_BIG)->distanceMap; }
Texture* BitmapManager::smallNumberDistanceMap() { return Find(DistanceMapSize::T_NUMBER_SMALL)->distanceMap; }
Texture* BitmapManager::bigNumberDistanceMap() { return Find(DistanceMapSize::T_NUMBER_BIG)->distanceMap; }
// Refers to the list itself, which LoadAssetBundleData replaces: iterators into it don't outlast
// another load.
const std::vector<int>& BitmapManager::GetLineBreakCharacter() { return gLineBreakCharacter; }

// Lines of "de=latin" or "zh_TW=chinese_trad". A country's own line wins wherever it stands.
std::string BitmapManager::GetCMap()
{
    std::string result = CMap::LATIN;
    const auto* mapping = Assets::Resource<TextAsset>("Localization/Config/languagemapping");
    if (!mapping)
        return result;
    const kzutil::Locale locale = kzutil::Framework::GetCurrentLocale();
    const std::string localeCode = locale.LanguageCode() + "_" + locale.CountryCode();
    // Turning "\r" into "\n" copes with each kind of line end. The empty lines that this makes out
    // of "\r\n" have no two parts and are skipped below.
    for (const std::string& line : Text::Split(Text::Replace(mapping->text(), "\r", "\n"), "\n"))
    {
        const std::vector<std::string> parts = Text::Split(line, "=", false);
        if (parts.size() != 2)
            continue;
        // The country's line ends the search, while the language's line is only remembered. With
        // "zh=chinese_simpl" before "zh_TW=chinese_trad", a device set to zh_TW passes the first
        // and returns "chinese_trad".
        if (parts[0] == localeCode)
            return parts[1];
        if (parts[0] == locale.LanguageCode())
            result = parts[1];
    }
    return result;
}

void BitmapManager::LoadResourceData()
{
    // Comes first, because the names below and later the data from the bundle depend on it.
    gCmap = GetCMap();
    // In the order of DistanceMapSize. For "latin" the first two are "latin_small" and
    // "latin_big"; the numbers are the same for all sets.
    const std::string names[] = { gCmap + "_small", gCmap + "_big", "numbers_small", "numbers_big" };
    for (size_t i = 0; i < std::size(names); ++i)
        gLetters[i] = {
            Assets::Resource<Font>("Localization/CCFonts/" + names[i]),
            Assets::Resource<Texture>("Localization/DistanceMaps/" + names[i]),
        };
    // Prices may be words, and some texts are drawn before their font is set.
    for (Font* font : { smallNumberFont(), bigNumberFont(), Font::Default() })
        if (font)
            font->setSubstitute(bigTextFont());
}

void BitmapManager::LoadAssetBundleData()
{
    const AssetBundleManager& bundles = *AssetBundleManager::instance();
    gMatMap = bundles.GetAssetFromBundle<MaterialMap>("data", "MaterialMap");
    const auto* characters = bundles.GetAssetFromBundle<LineBreakCharacter>("data", "LineBreakCharacter");
    // Without the asset the list becomes empty, so nothing of an earlier load stays.
    gLineBreakCharacter = characters ? LoadLineBreakCharacter(*characters) : std::vector<int>();
    if (gMatMap)
        AssignMatMap();
    if (const auto* settings = bundles.GetAssetFromBundle<MaterialSettings>("data", "MaterialSettings"))
        AssignSettings(*settings);
}

Material* BitmapManager::GetMaterial(const Material* material)
{
    const MaterialInformation* info = FindInformation(material);
    return info ? info->Material.get() : nullptr;
}

// Does nothing, without a word, until the map is loaded. A material that is not in the map leaves
// the text as it was and is logged.
void BitmapManager::SetupMaterial(TextBox* text, Material* material, bool createInstance)
{
    if (!gMatMap || !text || !material)
        return;
    const MaterialInformation* info = FindInformation(material);
    if (!info)
        return LogWarning(material->name() + ": no information entry found.");
    // Set before material() is asked for below, so that the text's own copy is made from the
    // mapped material. That call is there for this effect alone; its result is not needed.
    text->setSharedMaterial(info->Material);
    if (createInstance)
        text->material();
    // With an undefined size the text has its new material by now but keeps its old font.
    if (const Letters* letters = Find(info->Size))
        text->setFont(letters->font);
    else
        LogWarning(material->name() + ": size not set up correctly.");
}
