/*
 * Holds the texts of one language and looks them up by key. Load takes the first file that exists
 * among the candidates for a locale and hands it line by line to ReadEntry, which cuts out key and
 * value and has ConvertEscapes resolve the backslashes. The lookups then work on the filled map,
 * replacing parameters in a copy of the text. The name of the chosen file is kept because capitals
 * depend on it.
 */
#include "Scripts/Localization/LanguageTable.h"

#include "Engine/Assets/Assets.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Scripts/Localization/LanguageCodes.h"

#include <charconv>

using namespace kzutil;

void LanguageTable::Load(const std::string& languagePath, const Locale& locale)
{
    // Emptied before the search: if no file is found, Get answers with the keys.
    mItems.clear();
    const std::string& language = locale.LanguageCode();
    std::vector<std::string> names = { language + "_" + locale.CountryCode(), language, Locale::ENGLISH.LanguageCode() };
    if (names[0] == "zh_HK" || names[0] == "zh_MO")             // they write like Taiwan
        names.insert(names.begin() + 1, Language::TRAIDIONAL_CHINESE);
    // Only one file is read, so a key it lacks is not sought in the next. For zh_HK the order is
    // zh_HK, zh_TW, zh, en.
    for (const std::string& name : names)
        if (const auto* file = Assets::Resource<TextAsset>(languagePath + "/" + name))
        {
            mName = name;
            for (const std::string& line : Text::Split(file->text(), "\n"))
                ReadEntry(line);
            return;
        }
    LogInfo("no languages found");
}

// The value reaches to the last quote of the line: it may have quotes inside.
void LanguageTable::ReadEntry(const std::string& line)
{
    const size_t keyBegin = line.find('"');
    const size_t keyEnd = line.find('"', keyBegin + 1);
    const size_t valueBegin = line.find('"', keyEnd + 1);
    const size_t valueEnd = line.rfind('"');
    // In "T_A" = "x"; the quotes are at 0, 4, 8 and 10, which gives T_A and x. A missing value
    // quote is npos, the largest number, and fails the last test, as does a single one, where
    // begin and end are equal. An empty value passes.
    if (line.find('=') == std::string::npos || keyBegin == std::string::npos || keyEnd == std::string::npos || valueBegin >= valueEnd)
        return;
    const std::string key = line.substr(keyBegin + 1, keyEnd - keyBegin - 1);
    // When a key comes twice, the later line wins.
    mItems[key] = ConvertEscapes(line.substr(valueBegin + 1, valueEnd - valueBegin - 1));
}

std::string LanguageTable::Get(const std::string& key) const
{
    const auto found = mItems.find(key);
    return found == mItems.end() ? key : found->second;
}

std::string LanguageTable::GetStringWithParams(const std::vector<std::string>& keyAndParams) const
{
    if (keyAndParams.empty())
        return {};
    std::string text = Get(keyAndParams[0]);
    // Steps over pairs; a last name without a value is ignored.
    for (size_t i = 1; i + 1 < keyAndParams.size(); i += 2)
        ReplaceParams(keyAndParams[i], keyAndParams[i + 1], text);
    return text;
}

std::string LanguageTable::GetStringWithParams(const std::string& key, const std::map<std::string, std::string>& params) const
{
    std::string text = Get(key);
    for (const auto& [name, value] : params)
        ReplaceParams(name, value, text);
    return text;
}

void LanguageTable::ReplaceParams(const std::string& name, const std::string& value, std::string& text)
{
    text = Text::Replace(text, "{" + name + "}", value);
}

std::string LanguageTable::Upper(const std::string& text) const
{
    return Text::Upper(mName == Language::TURKISH ? Text::Replace(text, "i", "İ") : text);
}

std::string LanguageTable::Capitalized(const std::string& text) const
{
    // Split by letters, not bytes, so that a first letter such as "é" stays whole. The check for
    // empty is needed since substr(1) throws on an empty string.
    const std::u32string letters = Text::FromUtf8(text);
    return Upper(Text::ToUtf8(letters.substr(0, 1))) + (letters.empty() ? "" : Text::ToUtf8(letters.substr(1)));
}

// The UTF-16 unit that "\u00e9" at that place stands for.
static std::optional<char32_t> ReadUnit(const std::string& text, size_t at)
{
    uint32_t unit = 0;
    const char* digits = text.data() + at + 2;
    // The length is tested first, because compare throws for a place past the end. All four digits
    // must be hexadecimal, or there is no unit.
    if (at + 6 > text.size() || text.compare(at, 2, "\\u") != 0 || std::from_chars(digits, digits + 4, unit, 16).ptr != digits + 4)
        return {};
    return unit;
}

std::string LanguageTable::ConvertEscapes(const std::string& text)
{
    std::string result;
    for (size_t i = 0; i < text.size(); ++i)
    {
        if (text[i] != '\\' || i + 1 == text.size())
            result += text[i];
        else if (std::optional<char32_t> letter = ReadUnit(text, i))
        {
            // Five, as the loop adds the sixth.
            i += 5;
            // Letters beyond 16 bits are written as two units.
            const std::optional<char32_t> second = (*letter & 0xfc00) == 0xd800 ? ReadUnit(text, i + 1) : std::nullopt;
            if (second && (*second & 0xfc00) == 0xdc00)
            {
                i += 6;
                letter = 0x10000 + ((*letter & 0x3ff) << 10) + (*second & 0x3ff);
            }
            result += Text::ToUtf8({ &*letter, 1 });
        }
        else
        {
            // A letter other than these three is dropped together with its backslash.
            ++i;
            if (text[i] == '\\')
                result += '\\';
            else if (text[i] == 'n')
                result += '\n';
            else if (text[i] == 't')
                result += '\t';
            while (i + 1 < text.size() && (text[i + 1] & 0xc0) == 0x80)         // the rest of a letter of several bytes
                ++i;
        }
    }
    return result;
}
