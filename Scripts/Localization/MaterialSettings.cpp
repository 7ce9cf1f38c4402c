/*
 * Registers the presets of letter sharpness and the choice of a preset for each material and set
 * of fonts. The records are the parts of which the asset at the end is made.
 */
#include "Scripts/Localization/MaterialSettings.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Material.h"

static const RecordClass<MaterialSettingsPreset> preset = RecordClass<MaterialSettingsPreset>("MaterialSettingsPreset")
    .Field("name", &MaterialSettingsPreset::name)
    .Field("outlineFadeStart", &MaterialSettingsPreset::outlineFadeStart)
    .Field("outlineFadeEnd", &MaterialSettingsPreset::outlineFadeEnd)
    .Field("mainFadeStart", &MaterialSettingsPreset::mainFadeStart)
    .Field("mainFadeEnd", &MaterialSettingsPreset::mainFadeEnd);
// The preset is given by its name, which BitmapManager looks up in the asset's list, so several
// materials can share one.
static const RecordClass<MaterialLanguageSetting> languageSetting = RecordClass<MaterialLanguageSetting>("MaterialLanguageSetting")
    .Field("language", &MaterialLanguageSetting::language)
    .Field("preset", &MaterialLanguageSetting::preset);
// One material with its choices, one for each set of fonts that needs a preset.
static const RecordClass<MaterialSetting> setting = RecordClass<MaterialSetting>("MaterialSetting")
    .Field("material", &MaterialSetting::material)
    .Field("settings", &MaterialSetting::settings);

const AssetClass<MaterialSettings> MaterialSettings::registered = AssetClass<MaterialSettings>("MaterialSettings")
    .Field("presets", &MaterialSettings::presets)
    .Field("settings", &MaterialSettings::settings);
