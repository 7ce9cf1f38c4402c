/*
 * Keeps flags as text in a map that is filled from an encrypted file at the first question and
 * written back only by Save. Reading, setting and saving all load first, so a later load can't
 * overwrite a value just set. In the file, each entry is a line with the key, the separator and
 * the value.
 */
#include "Scripts/General/DevicePrefs.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Scripts/SaveGame/SaveGameFiles.h"

#include <map>
#include <stdexcept>

static constexpr const char* FILENAME = "DevicePrefs";
static constexpr const char* DATA_SEPERATOR = "|||";
static constexpr const char* LINE_SEPERATOR = "\n";

static std::map<std::string, std::string> mData;
static bool mLoaded = false;

static std::string FilePath() { return SaveGameFiles::GetFilePath(FILENAME, true); }

static void ReadEntries()
{
    Bytes bytes;
    if (!SaveGameFiles::Read(FilePath(), bytes))
        throw std::runtime_error("can't be read");
    for (const std::string& line : Text::Split(ToText(SaveGameFiles::GetDecryptionKey()(bytes)), LINE_SEPERATOR))
    {
        // A key must contain neither the separator nor a line break, or its line comes apart
        // differently when read. Parts after the second are ignored.
        const std::vector<std::string> parts = Text::Split(line, DATA_SEPERATOR);
        if (parts.size() < 2 || !mData.emplace(parts[0], parts[1]).second)
            throw std::runtime_error("a line without a value, or a key twice");
    }
}

// A file that can't be read counts as one without entries: reading it again on every question would drop
// what was set meanwhile.
static void LoadData()
{
    if (mLoaded)
        return;
    mLoaded = true;
    mData.clear();
    if (!Files::Exists(FilePath()))
        return;
    try
    {
        ReadEntries();
    }
    catch (const std::exception& problem)
    {
        LogError("Error loading data at path: " + FilePath() + "\n" + problem.what());
    }
}

bool DevicePrefs::GetBool(const std::string& key, bool defaultValue)
{
    LoadData();
    const auto found = mData.find(key);
    const std::string text = found == mData.end() ? "" : Text::Lower(Text::Trim(found->second));
    // Case and outer blanks don't matter. A missing key, or text that is neither true nor false,
    // gives the default: "yes" with a default of false is false.
    return text == "true" || (text != "false" && defaultValue);
}

void DevicePrefs::SetBool(const std::string& key, bool value)
{
    LoadData();
    mData[key] = value ? "True" : "False";
}

bool DevicePrefs::Save()
{
    // Without loading first, a Save before any question would replace the file's entries with an
    // empty list.
    LoadData();
    std::vector<std::string> lines;
    for (const auto& [key, value] : mData)
        lines.push_back(key + DATA_SEPERATOR + value);
    const bool saved = Files::Write(FilePath(), SaveGameFiles::GetEncryptionKey()(ToBytes(Text::Join(lines, LINE_SEPERATOR))));
    if (!saved)
        LogError("Error saving data at path: " + FilePath());
    return saved;
}

// The map is emptied only at the next load; values set but not saved are lost then.
void DevicePrefs::Reload() { mLoaded = false; }
