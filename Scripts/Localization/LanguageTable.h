// LanguageTable.h
// The texts of one language by their keys. They stand in files of one entry a line:
//     "T_KEY" = "The text with its {number}";
#pragma once

#include "Scripts/Localization/Locale.h"

#include <map>
#include <string>
#include <vector>

class LanguageTable
{
public:
    // Reads "<path>/de_AT", or else "<path>/de", or else "<path>/en".
    void Load(const std::string& languagePath, const kzutil::Locale& locale);

    std::string Get(const std::string& key) const;              // the key itself when there is no text for it
    // The key, then names and values: { "T_DISTANCE", "distance", "12" } puts 12 wherever the text says {distance}.
    std::string GetStringWithParams(const std::vector<std::string>& keyAndParams) const;
    std::string GetStringWithParams(const std::string& key, const std::map<std::string, std::string>& params) const;
    static void ReplaceParams(const std::string& name, const std::string& value, std::string& text);

    // As this language writes capitals: Turkish has an i of its own, many scripts have none at all.
    std::string Upper(const std::string& text) const;
    std::string Capitalized(const std::string& text) const;     // only the first letter

private:
    static std::string ConvertEscapes(const std::string& text);
    void ReadEntry(const std::string& line);

    std::map<std::string, std::string> mItems;
    std::string mName;                                          // of the file
};
