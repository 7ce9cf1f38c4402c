// Language.h
// Every text the player reads is looked up here by its key (see Strings.h).
#pragma once

#include "Scripts/Localization/LanguageTable.h"

#include <optional>

namespace kzutil
{
class Language
{
public:
    // Without a locale it is the device's, and asking for that a second time changes nothing.
    static void Load(const std::string& languagePath, const std::optional<Locale>& locale = {})
    {
        if (!locale && sIsOfDevice)
            return;
        sIsOfDevice = !locale;
        sTable.Load(languagePath, locale ? *locale : Locale::Default());
    }

    static std::string Get(const std::string& key) { return sTable.Get(key); }
    static std::string GetStringWithParams(const std::vector<std::string>& keyAndParams) { return sTable.GetStringWithParams(keyAndParams); }
    static std::string GetStringWithParams(const std::string& key, const std::map<std::string, std::string>& params) { return sTable.GetStringWithParams(key, params); }
    static std::string Upper(const std::string& text) { return sTable.Upper(text); }
    static std::string Capitalized(const std::string& text) { return sTable.Capitalized(text); }
    static void ReplaceParams(const std::string& name, const std::string& value, std::string& text) { LanguageTable::ReplaceParams(name, value, text); }

private:
    inline static LanguageTable sTable;
    inline static bool sIsOfDevice = false;     // loaded without naming a locale
};
}
