#include "Scripts/SaveGame/SaveGameRescue.h"

#include "Engine/Core/EnumNames.h"
#include "Engine/Files/WriteGuard.h"
#include "Scripts/SaveGame/SaveFileSet.h"
#include "Scripts/SaveGame/SaveGameDeserializer.h"
#include "Scripts/SaveGame/SaveGameFiles.h"
#include "Scripts/SaveGame/SavedObject.h"

#include <algorithm>
#include <cerrno>
#include <filesystem>
#include <fstream>
#include <unistd.h>

namespace
{
using PathOf = std::string(const std::string& group);
std::string Current(const std::string& group) { return SaveGameFiles::GetFilePath(group, false); }
std::string Before(const std::string& group) { return SaveFileSet::PathInLastSet(SaveGameFiles::GetFilePath(group, true)); }

std::vector<std::string> Lands()
{
    std::vector<std::string> groups;
    for (const Environments land : MembersOf<Environments>())
        groups.push_back(SaveGameFiles::GetFileNameForSpecificObject(land));
    return groups;
}

constexpr const char* kOtherGroups[] = { SaveGameFiles::FILENAME_MANAGER, SaveGameFiles::FILENAME_GLOBAL_OBJECTS, SaveGameFiles::FILENAME_LOCAL_DATA };

bool IsHere(const std::string& land, PathOf* pathOf)
{
    const std::string manager = pathOf(SaveGameFiles::FILENAME_MANAGER);
    return land == SaveGameFiles::GetFileNameForSpecificObject(SaveGameDeserializer::TryGetValue(manager, "CurrentEnvironment", Environments::kFarm));
}

// Both saves have the same land: the flock was elsewhere, and no other game was fetched, since that leaves what belongs to
// the device as it is.
bool IsUnchanged(const std::string& land)
{
    const std::string local = SaveGameFiles::GetFilePath(SaveGameFiles::FILENAME_LOCAL_DATA, true);
    return !IsHere(land, &Current) && !IsHere(land, &Before) && SaveFileSet::PathInLastSet(local) != local;
}

// Of the whole game. A land that nobody has saved yet begins anew, and one that is the same in both saves is mended alone,
// unless the disk refuses.
std::vector<std::string> DamagedFiles(PathOf* pathOf)
{
    std::vector<std::string> files;
    for (const char* group : { SaveGameFiles::FILENAME_MANAGER, SaveGameFiles::FILENAME_GLOBAL_OBJECTS })
        if (!SaveGameDeserializer::IsWhole(pathOf(group)))
            files.push_back(pathOf(group));
    for (const std::string& land : Lands())
        if ((Files::Exists(pathOf(land)) || Files::Exists(Before(land))) && !SaveGameDeserializer::IsWhole(pathOf(land))
            && (!IsUnchanged(land) || SaveGameDeserializer::IsWhole(Before(land))))
            files.push_back(pathOf(land));
    return files;
}

bool IsReadable(const std::string& path)
{
    Bytes bytes;
    return SaveGameFiles::Read(path, bytes) && (SavedObject::IsSave(ToText(bytes)) || SavedObject::IsSave(ToText(SaveGameFiles::DecryptDamaged(bytes))));
}

// Full of what isn't readable. Damage never looks like that, but for the zeros that a power cut leaves.
bool LooksLocked(const std::string& path)
{
    Bytes bytes;
    return SaveGameFiles::Read(path, bytes) && bytes.size() % 8 == 0 && std::ranges::count(bytes, 0) < std::ssize(bytes) && !IsReadable(path);
}

// Neither can a word be read of the save before.
bool HasAnotherKey()
{
    return std::ranges::all_of(kOtherGroups, [](const char* group) { return LooksLocked(Current(group)) && !IsReadable(Before(group)); });
}

// Nobody can tell then which files are there.
bool IsFolderClosed() { return euidaccess(SaveGameFiles::GetFilePath(true).c_str(), X_OK) != 0 && errno == EACCES; }

// A file of the game is there, but it can't be opened: another user has played here, for one.
bool IsClosed(PathOf* pathOf)
{
    const auto isClosed = [&](const std::string& group) { return Files::Exists(pathOf(group)) && !std::ifstream(pathOf(group)).is_open(); };
    return std::ranges::any_of(kOtherGroups, isClosed) || std::ranges::any_of(Lands(), isClosed);
}
}

SaveGameRescue::Result SaveGameRescue::Run()
{
    if (IsFolderClosed() || IsClosed(&Current) || HasAnotherKey())
        return Result::kLocked;
    if (!Files::Exists(Current(SaveGameFiles::FILENAME_MANAGER)) && !Files::Exists(Before(SaveGameFiles::FILENAME_MANAGER)))
        return Result::kWhole;
    std::ranges::for_each(Lands(), &MendLand);
    const std::vector<std::string> damaged = DamagedFiles(&Current);
    if (damaged.empty())
        return Result::kWhole;
    const bool canGoBack = DamagedFiles(&Before).empty();
    if (!canGoBack && IsClosed(&Before))
        return Result::kLocked;
    std::ranges::for_each(damaged, &KeepCopy);
    if (canGoBack)
        SaveFileSet::GoBack();
    return canGoBack ? Result::kEarlier : Result::kDamaged;
}

void SaveGameRescue::MendLand(const std::string& land)
{
    const std::string path = SaveGameFiles::GetFilePath(land, true), before = SaveFileSet::ReplacedPath(path);
    Bytes bytes, older;
    if (!Files::Exists(before) || (SaveGameFiles::Read(path, bytes) && SaveGameFiles::Read(before, older) && bytes == older) || !IsUnchanged(land))
        return;
    if (SaveGameDeserializer::IsWhole(path))
        Files::Delete(before);                          // damaged or even older: it would take the other's place when the game goes back
    else if (SaveGameDeserializer::IsWhole(before))
    {
        KeepCopy(path);
        Files::Move(before, path);
    }
}

void SaveGameRescue::KeepCopy(const std::string& path)
{
    Bytes bytes, older;
    const bool isRead = SaveGameFiles::Read(path, bytes);
    if (isRead ? bytes.empty() : !Files::Exists(path))
        return;
    const std::string copy = SaveGameFiles::GetFilePath(true) + path.substr(path.rfind('/') + 1) + ".damaged";
    std::string free = copy;
    for (int number = 2; Files::Exists(free); ++number)
    {
        if (isRead && SaveGameFiles::Read(free, older) && older == bytes)
            return;
        free = copy + std::to_string(number);
    }
    if (!isRead)
    {
        Files::Move(path, free);                        // too large to be looked at
        return;
    }
    // A second name for it needs no room, but some disks know none.
    std::error_code problem;
    if (WriteGuard::Allows(free))
        std::filesystem::create_hard_link(path, free, problem);
    if (problem)
        Files::Write(free, bytes);
}
