#include "Engine/Files/Preferences.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Files/Data.h"
#include "Engine/Files/Files.h"

#include <algorithm>
#include <climits>
#include <map>
#include <optional>
#include <utility>

namespace
{
// A record kept in a file, read at the first question and again when the folder has changed.
struct Store
{
    std::string path;
    Data data = Data::Record();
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
        return;
    try
    {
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
    if (std::exchange(sPreferences.isBroken, false))
        Files::Move(sPreferences.path, sPreferences.path + ".broken");      // somebody may still mend it
    Files::WriteText(sPreferences.path, sPreferences.data.ToJson(true));
}

int ToInt(const Data& data, int otherwise)
{
    const double number = data.number(otherwise);
    return number >= INT_MIN && number <= INT_MAX ? static_cast<int>(number) : otherwise;
}

std::optional<std::string> Overridden(const std::string& key)
{
    const auto found = sOverrides.find(key);
    return found == sOverrides.end() ? std::nullopt : std::optional(found->second);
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
    if (std::erase_if(PreferencesData().members(), [&](const Data::Member& member) { return member.first == key; }) > 0)
        SavePreferences();
}

void Preferences::Reload()
{
    sPreferences = {};
}

std::string Settings::Text(const std::string& key, const std::string& otherwise)
{
    const Data& value = SettingsData()[key];
    return Overridden(key).value_or(value.isText() ? value.text() : otherwise);
}

int Settings::Int(const std::string& key, int otherwise)
{
    if (const auto text = Overridden(key))
        return ToInt(Data(static_cast<double>(Numbers::ReadInt(*text).value_or(otherwise))), otherwise);
    return ToInt(SettingsData()[key], otherwise);
}

bool Settings::Flag(const std::string& key, bool otherwise)
{
    if (const auto text = Overridden(key))
        return *text == "true" || *text == "1";
    return SettingsData()[key].flag(otherwise);
}

void Settings::Override(const std::string& key, const std::string& value)
{
    sOverrides[key] = value;
}

void Settings::Reload()
{
    sSettings = {};
    sOverrides.clear();
}
