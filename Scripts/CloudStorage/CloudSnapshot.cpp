/*
 * Packs the saved game into one block of bytes for the cloud and unpacks it again. A snapshot is a
 * length, a summary with # between its fields, and a container, packed with bzip2 and then
 * encrypted. Inside lie the number of files, a table of entry lengths, and the entries: name
 * length, name, content. The summary can be read without opening the container. Restoring checks
 * every entry before it hands the game's files to one SaveFileSet, so a broken snapshot is refused
 * before anything is written.
 */
#include "Scripts/CloudStorage/CloudSnapshot.h"

#include "Engine/Core/Date.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Files/Formats.h"
#include "Scripts/SaveGame/SaveFileSet.h"
#include "Scripts/SaveGame/SaveGameDeserializer.h"
#include "Scripts/SaveGame/SaveGameFiles.h"
#include "Scripts/SaveGame/SavedObject.h"

#include <algorithm>
#include <climits>
#include <span>

namespace
{
using View = std::span<const uint8_t>;
constexpr size_t kLength = 4;                           // bytes of a length
// 64 << 20 is 67108864 bytes. It limits unpacking and also how many extra files CompressSavegame
// takes along, so that what is packed here can be unpacked again.
constexpr size_t kMostBytes = 64 << 20;                 // of an unpacked game

// Lowest byte first, in four bytes whatever the size of size_t: 300 becomes 44, 1, 0, 0.
// TakeLength reads the same order.
void AddLength(Bytes& bytes, size_t length)
{
    for (int shift = 0; shift < 32; shift += 8)
        bytes.push_back(static_cast<uint8_t>(length >> shift));
}
void Add(Bytes& bytes, View more) { bytes.insert(bytes.end(), more.begin(), more.end()); }

// Takes bytes off the beginning; throws when there are fewer.
View Take(View& bytes, size_t count)
{
    // Must come before first(), which is undefined for a count beyond the end of the span.
    if (count > bytes.size())
        throw FormatError("The snapshot is cut off");
    const View taken = bytes.first(count);
    bytes = bytes.subspan(count);
    return taken;
}
size_t TakeLength(View& bytes)
{
    const View taken = Take(bytes, kLength);
    // The top byte is widened before the shift. As an int, 128 << 24 would reach the sign bit and
    // turn into a huge size_t; this way it is 2147483648.
    return taken[0] | taken[1] << 8 | taken[2] << 16 | static_cast<size_t>(taken[3]) << 24;
}
std::string AsText(View bytes) { return { bytes.begin(), bytes.end() }; }

// The inner call takes the length off first, and Take then sees the shortened view, since both
// work on the same reference.
std::vector<std::string> TakeSummary(View& snapshot) { return Text::Split(AsText(Take(snapshot, TakeLength(snapshot))), "#", false); }
std::string Field(const std::vector<std::string>& summary, CloudSnapshot::SavegameInfo info)
{
    const auto place = static_cast<size_t>(info);
    // A summary with fewer fields gives an empty text here, which GetSnapshotData turns into 0 for
    // numbers.
    return place < summary.size() ? summary[place] : "";
}

// ---------------------------------------------------------------- Which files

const std::string kManager = SaveGameFiles::GetCompleteFileName(SaveGameFiles::FILENAME_MANAGER).substr(1);

// What belongs to the device stays there, whatever the cloud says.
bool StaysOnDevice(const std::string& name)
{
    // Compares parts of names, so a file in a subfolder matches as well. Asked both when packing
    // and when restoring.
    return std::ranges::any_of(std::initializer_list<const char*>{ "Config.xml", "plm2_Local.xml", "plm2_DevicePrefs.xml", "_tmp.xml" },
        [&](const char* part) { return Text::Contains(name, part); });
}

bool LiesInFolder(const std::string& name)
{
    const auto isStrange = [](char c) { return static_cast<unsigned char>(c) < ' ' || c == '\\' || c == ':'; };
    const std::vector<std::string> steps = Text::Split(name, "/", false);
    // The name is appended to the save folder later, so it may not lead out of it: "../a.xml"
    // fails for its step "..", "a\b.xml" for the backslash, and "a.txt" for its ending.
    return name.ends_with(".xml") && std::ranges::none_of(name, isStrange) && std::ranges::none_of(steps, [](const std::string& step) { return step.empty() || step.starts_with('.'); });
}

bool IsOfGame(const std::string& name)
{
    // GetCompleteFileName puts a slash in front, while names in this code have none; kManager
    // drops it for the same reason.
    return std::ranges::any_of(SaveGameFiles::GetAllGroups(), [&](const std::string& group) { return SaveGameFiles::GetCompleteFileName(group) == "/" + name; });
}

bool IsLand(const std::string& name) { return name.starts_with("plm2_SpecificObjects_") && IsOfGame(name); }

// By their names within the folder.
std::vector<std::string> SaveFiles(const std::string& folder)
{
    std::vector<std::string> names;
    // Cuts the folder off by length, which relies on List returning paths that begin with it
    // exactly as given. Joining folder + name then leads back to the file.
    for (const std::string& path : Files::List(folder, ".xml", true))
        names.push_back(path.substr(folder.size()));
    return names;
}

Bytes ReadSaveFile(const std::string& path)
{
    Bytes bytes;
    if (!SaveGameFiles::Read(path, bytes))
        throw FormatError(path + " can't be read");
    // Tested before decrypting, because running a plain file through the key would garble it.
    if (SavedObject::IsSave(ToText(bytes)))             // encryption is switched off
        return bytes;
    bytes = SaveGameFiles::GetDecryptionKey()(bytes);
    if (!SavedObject::IsSave(ToText(bytes)))
        throw FormatError(path + " holds no save");
    return bytes;
}
}

// ---------------------------------------------------------------- Summary

SnapshotData CloudSnapshot::GetSnapshotData(const Bytes& data)
{
    std::vector<std::string> summary;
    try
    {
        View rest(data);
        summary = TakeSummary(rest);
    }
    catch (const FormatError&)
    {
        // An unreadable summary gives default data instead of an exception.
        return {};
    }
    const auto number = [&](SavegameInfo info, int64_t most) {
        // Text that is no number, a negative one or one above the limit becomes 0. For sheep,
        // 3000000000 exceeds INT_MAX and gives 0, so the cast to int below can't overflow.
        const int64_t value = Numbers::ReadInt(Field(summary, info)).value_or(0);
        return value <= most ? std::max<int64_t>(value, 0) : 0;
    };
    return {
        .timestamp = number(SavegameInfo::Date, Date::Max().ticks()),
        .secondsPlayed = number(SavegameInfo::PlayTime, INT64_MAX),
        .sheep = static_cast<int>(number(SavegameInfo::Sheep, INT_MAX)),
        .gems = static_cast<int>(number(SavegameInfo::Gems, INT_MAX)),
        .deviceName = Field(summary, SavegameInfo::DeviceName),
        .installationID = Field(summary, SavegameInfo::InstallationID),
    };
}

Bytes CloudSnapshot::CreateSnapshot(const SnapshotData& summary)
{
    // The order must match the values of SavegameInfo, by which Field picks. A # in the device
    // name would push the installation ID one place on, so "Pad#2" is stored as "Pad 2".
    const std::string text = Format("{0}#{1}#{2}#{3}#{4}#{5}#{6}", SNAPSHOT_VERSION, summary.timestamp, summary.secondsPlayed, summary.sheep, summary.gems,
        Text::Replace(summary.deviceName, "#", " "), summary.installationID);
    Bytes snapshot;
    AddLength(snapshot, text.size());
    Add(snapshot, ToBytes(text));
    Add(snapshot, CompressSavegame());
    return snapshot;
}

bool CloudSnapshot::RestoreSnapshot(const Bytes& data)
{
    View rest(data);
    Take(rest, TakeLength(rest));                       // the summary; whatever its version is, the files tell whether they fit
    return UncompressSavegame({ rest.begin(), rest.end() });
}

// ---------------------------------------------------------------- Save files

Bytes CloudSnapshot::CompressSavegame()
{
    // Comes before any file is read, or the snapshot could mix files of two saves.
    if (!SaveFileSet::FinishInterrupted())
        throw FormatError("The saved game lies between two saves");
    std::string folder = SaveGameFiles::GetFilePath(true);
    std::vector<std::string> names = SaveFiles(folder);
    // Without a manager file in the first folder the other one is used. The folder changes along
    // with the names, since they are relative to it.
    if (std::ranges::find(names, kManager) == names.end())
        names = SaveFiles(folder = SaveGameFiles::GetFilePath(false));
    // Puts the game's files first, so the break at the size limit can only cut off others.
    std::ranges::stable_partition(names, &IsOfGame);    // what else lies there comes along as long as there's room

    Bytes lengths, entries;
    size_t count = 0;
    bool hasManager = false;
    for (const std::string& name : names)
    {
        if (Text::Contains(name, "CloudSave.xml"))      // older games left it
        {
            Files::Delete(folder + name);
            continue;
        }
        // What is damaged stays behind, unless there is no game without it.
        const bool isNeeded = IsOfGame(name) && !IsLand(name);
        // IsWhole is asked only of lands and extra files. A needed file that is damaged goes on to
        // ReadSaveFile, whose exception ends the whole snapshot.
        if (StaysOnDevice(name) || !LiesInFolder(name) || (!isNeeded && !SaveGameDeserializer::IsWhole(folder + name)))
            continue;
        const Bytes content = ReadSaveFile(folder + name);
        const size_t length = kLength + name.size() + content.size();
        // The 2 * kLength are this entry's place in the length table and the count in front of it
        // all. Files of the game are taken whatever their size.
        if (!IsOfGame(name) && lengths.size() + entries.size() + length + 2 * kLength > kMostBytes)
            break;
        AddLength(lengths, length);
        AddLength(entries, name.size());
        Add(entries, ToBytes(name));
        Add(entries, content);
        ++count;
        hasManager |= name == kManager;
    }
    if (!hasManager)
        throw FormatError("There is no saved game");
    Bytes payload;
    AddLength(payload, count);
    Add(payload, lengths);
    Add(payload, entries);
    // Packed before it is encrypted, since encrypted bytes hardly shrink. UncompressSavegame goes
    // the opposite way.
    return SaveGameFiles::GetEncryptionKey()(Formats::Bzip2Pack(payload));
}

bool CloudSnapshot::UncompressSavegame(const Bytes& container)
{
    const Bytes payload = Formats::Bzip2Unpack(SaveGameFiles::GetDecryptionKey()(container), kMostBytes);
    View entries(payload);
    const size_t count = TakeLength(entries);
    // The cap keeps count * 4 from overflowing where size_t has 32 bits. A count too large for the
    // payload then fails in Take.
    View lengths = Take(entries, std::min(count, kMostBytes) * kLength);

    // Everything is looked through before the first file is written.
    std::vector<std::pair<std::string, View>> files;
    for (size_t i = 0; i < count; ++i)
    {
        // Table and entries advance together, one length for one entry. The name comes off the
        // front and content is left as a view into payload, which therefore has to live until the
        // files are written.
        View content = Take(entries, TakeLength(lengths));
        std::string name = AsText(Take(content, TakeLength(content)));
        if (name.empty())
            continue;
        if (name.starts_with("/plm2_"))                 // older games wrote it like that
            name.erase(0, 1);
        if (!LiesInFolder(name))
            throw FormatError("The snapshot wants to write '" + name + "'");
        if (!SavedObject::IsSave(AsText(content)))
            throw FormatError("The snapshot's " + name + " holds no save");
        std::string damage;
        // Only the damage text matters here. A damaged land is left out instead of failing the
        // restore, and is emptied below if this device has it.
        if (IsLand(name))                               // older games took damaged ones along
            SavedObject::ReadAll(AsText(content), damage);
        if (!StaysOnDevice(name) && damage.empty())
            files.emplace_back(std::move(name), content);
    }
    const auto isThere = [&](const std::string& name) { return std::ranges::find(files, name, &std::pair<std::string, View>::first) != files.end(); };
    if (!isThere(kManager))
        throw FormatError("The snapshot holds no game");

    const std::string folder = SaveGameFiles::GetFilePath(true);
    // Lands that the other device doesn't have, or only damaged, begin anew: no two games mix.
    const Bytes nothing = ToBytes("<pellmoor2>\r\n</pellmoor2>\r\n");
    for (const std::string& name : SaveFiles(folder))
        if (IsLand(name) && !isThere(name))
            files.emplace_back(name, nothing);

    // What else the player keeps there waits until the game holds, and replaces nothing.
    const auto others = std::ranges::partition(files, &IsOfGame, &std::pair<std::string, View>::first);
    const auto encrypted = [](View content) { return SaveGameFiles::GetEncryptionKey()({ content.begin(), content.end() }); };
    SaveFileSet set;
    for (const auto& [name, content] : std::ranges::subrange(files.begin(), others.begin()))
        set.Add(folder + name, encrypted(content));
    // If the set can't be replaced, the extra files aren't written either.
    if (!set.Replace())
        return false;
    for (const auto& [name, content] : others)
        if (!Files::Exists(folder + name))
            Files::Write(folder + name, encrypted(content));
    return true;
}
