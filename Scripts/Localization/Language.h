// Language.h
// Every text the player reads is looked up here by its key (see Strings.h).
//
// The texts stand in files of one entry a line: "T_KEY" = "The text with its {number}";
#pragma once

#include "Scripts/Localization/Locale.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace kzutil
{
class Language
{
public:
    // Reads "<path>/de_AT", or else "<path>/de", or else "<path>/en". Without a locale it is the device's,
    // and asking for that a second time changes nothing.
    static void Load(const std::string& languagePath, const std::optional<Locale>& locale = {});

    static std::string Get(const std::string& key);             // the key itself when there is no text for it
    // The key, then names and values: { "T_DISTANCE", "distance", "12" } puts 12 wherever the text says {distance}.
    static std::string GetStringWithParams(const std::vector<std::string>& keyAndParams);
    static std::string GetStringWithParams(const std::string& key, const std::map<std::string, std::string>& params);
    static void ReplaceParams(const std::string& name, const std::string& value, std::string& text);

private:
    static std::string ConvertEscapes(const std::string& text);
    static void ReadEntry(const std::string& line);

    static std::map<std::string, std::string> languageItems;
    static bool mIsOfDevice;                    // they were loaded without naming a locale
};
}
