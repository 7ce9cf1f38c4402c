/*
 * Answers questions about two JSON files, each held in memory as a Store. Every access goes
 * through PreferencesData or SettingsData, which read the file when its path differs from the one
 * held. Preferences are changed in memory and the whole file is written at once after each change.
 * Settings are never written; overrides lie above them in a map of their own, and both pass as
 * text through Given before they are converted.
 */
#include "Engine/Files/Preferences.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Files/Data.h"
#include "Engine/Files/Files.h"

#include <algorithm>
#include <climits>
#include <map>
#include <optional>
#include <set>
#include <utility>

namespace
{
// A record kept in a file, read at the first question and again when the folder has changed.
struct Store
{
    // Empty until the first read, so it differs from any real path. Reload brings this state back.
    std::string path;
    Data data = Data::Record();
    // The file exists but couldn't be used. The data is then an empty record.
    bool isBroken = false;

    void Read(const std::string& newPath);
};

Store sPreferences;
Store sSettings;
std::map<std::string, std::string> sOverrides;

void Store::Read(const std::string& newPath)
{
    if (path == newPath)
        return;
    *this = { newPath };
    std::string text;
    if (!Files::ReadText(path, text))
    {
        // A missing file is normal and leaves an empty record without a message.
        isBroken = Files::Exists(path);
        if (isBroken)
            LogError("Can't read '" + path + "'");
        return;
    }
    try
    {
        // Parsed into a local first, so that a failure leaves the empty record in place.
        Data read = Data::Parse(text, path);
        if (!read.isRecord())
            throw DataError(path + ": no record");
        data = std::move(read);
    }
    catch (const DataError& error)
    {
        LogError(error.what());
        isBroken = true;
    }
}

Data& PreferencesData()
{
    sPreferences.Read(Files::InternalFolder() + "preferences.json");
    return sPreferences.data;
}

const Data& SettingsData()
{
    sSettings.Read(Files::DataFolder() + "settings.json");
    return sSettings.data;
}

void SavePreferences()
{
    // The flag is cleared with the first save. Otherwise the next one would move the new, good
    // file over the broken one kept aside.
    if (std::exchange(sPreferences.isBroken, false))
        Files::Move(sPreferences.path, sPreferences.path + ".broken");      // somebody may still mend it
    Files::WriteText(sPreferences.path, sPreferences.data.ToJson(true));
}

int ToInt(const Data& data, int otherwise)
{
    const double number = data.number(otherwise);
    // A double outside int's range can't be cast, so the fallback takes its place; NaN fails both
    // comparisons as well. A fraction is cut: 3.9 gives 3.
    return number >= INT_MIN && number <= INT_MAX ? static_cast<int>(number) : otherwise;
}

// As the command line gives it, too: whoever writes the file needn't know which kind of value the game wants.
std::optional<std::string> Given(const std::string& key)
{
    if (const auto found = sOverrides.find(key); found != sOverrides.end())
        return found->second;
    const Data& value = SettingsData()[key];
    // Text is taken without its quotes, anything else as JSON, so 1 and "1" in the file mean the
    // same.
    return value.isNone() ? std::nullopt : std::optional(value.isText() ? value.text() : value.ToJson());
}

void TellUnusable(const std::string& key, const std::string& value)
{
    static std::set<std::string> told;
    // A setting may be asked for often, so each pair of key and value is reported once.
    if (told.insert(key + "=" + value).second)
        LogWarning("The setting " + key + " can't be \"" + value + "\"");
}
}

bool Preferences::HasKey(const std::string& key)
{
    return PreferencesData().Find(key) != nullptr;
}

std::string Preferences::GetText(const std::string& key, const std::string& otherwise)
{
    const Data& value = PreferencesData()[key];
    return value.isText() ? value.text() : otherwise;
}

int Preferences::GetInt(const std::string& key, int otherwise)
{
    return ToInt(PreferencesData()[key], otherwise);
}

void Preferences::SetText(const std::string& key, const std::string& value)
{
    // The kind is tested too: for a number GetText gives the empty fallback, and setting an empty
    // text would wrongly seem done.
    if (PreferencesData()[key].isText() && GetText(key) == value)
        return;
    PreferencesData().Set(key, value);
    SavePreferences();
}

void Preferences::SetInt(const std::string& key, int value)
{
    if (PreferencesData()[key].isNumber() && GetInt(key, value) == value)
        return;
    PreferencesData().Set(key, value);
    SavePreferences();
}

void Preferences::DeleteKey(const std::string& key)
{
    // A key that isn't there causes no write.
    if (std::erase_if(PreferencesData().members(), [&](const Data::Member& member) { return member.first == key; }) > 0)
        SavePreferences();
}

void Preferences::Reload()
{
    sPreferences = {};
}

std::string Settings::Text(const std::string& key, const std::string& otherwise) { return Given(key).value_or(otherwise); }

int Settings::Int(const std::string& key, int otherwise)
{
    const auto text = Given(key);
    if (!text)
        return otherwise;
    const auto number = Numbers::ReadInt(*text);
    if (!number || *number < INT_MIN || *number > INT_MAX)
        TellUnusable(key, *text);
    // Both bad cases end in the fallback: "abc" has no number, and 3000000000 is too large for
    // ToInt.
    return ToInt(Data(static_cast<double>(number.value_or(otherwise))), otherwise);
}

bool Settings::Flag(const std::string& key, bool otherwise)
{
    const auto text = Given(key);
    // Without a value the fallback counts. With one it no longer matters: "yes" is reported and
    // gives false, and an empty text gives false silently.
    if (!text || *text == "true" || *text == "1")
        return text ? true : otherwise;
    if (!text->empty() && *text != "false" && *text != "0")
        TellUnusable(key, *text);
    return false;
}

void Settings::Override(const std::string& key, const std::string& value)
{
    sOverrides[key] = value;
}

void Settings::Reload()
{
    sSettings = {};
    // The overrides go too, so whoever still needs them must set them again.
    sOverrides.clear();
}
