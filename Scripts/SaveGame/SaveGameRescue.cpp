#include "Scripts/SaveGame/SaveGameRescue.h"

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
std::string Before(const std::string& group) { return SaveFileSet::LastPath(SaveGameFiles::GetFilePath(group, true)); }

bool IsLand(const std::string& group) { return group.starts_with(SaveGameFiles::FILENAME_SPECIFIC_OBJECTS); }

// Without what belongs to the device. A land that nobody has saved yet begins anew.
std::vector<std::string> DamagedGroups(PathOf* pathOf)
{
    std::vector<std::string> groups = SaveGameFiles::GetAllGroups();
    std::erase_if(groups, [&](const std::string& group) {
        const bool isUnsaved = IsLand(group) && !Files::Exists(Current(group)) && !Files::Exists(Before(group));
        return isUnsaved || group == SaveGameFiles::FILENAME_LOCAL_DATA || SaveGameDeserializer::IsWhole(pathOf(group));
    });
    return groups;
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
    return std::ranges::all_of(SaveGameFiles::GetAllGroups(),
        [](const std::string& group) { return IsLand(group) || (LooksLocked(Current(group)) && !IsReadable(Before(group))); });
}

// Nobody can tell then which files are there.
bool IsFolderClosed() { return euidaccess(SaveGameFiles::GetFilePath(true).c_str(), R_OK | X_OK) != 0 && errno == EACCES; }

// A file of the game is there, but it can't be opened: another user has played here, for one.
bool IsClosed(PathOf* pathOf)
{
    return std::ranges::any_of(SaveGameFiles::GetAllGroups(),
        [&](const std::string& group) { return Files::Exists(pathOf(group)) && !std::ifstream(pathOf(group)).is_open(); });
}
}

SaveGameRescue::Result SaveGameRescue::Run()
{
    if (IsFolderClosed() || IsClosed(&Current) || HasAnotherKey())
        return Result::kLocked;
    if (!Files::Exists(Current(SaveGameFiles::FILENAME_MANAGER)) && !Files::Exists(Before(SaveGameFiles::FILENAME_MANAGER)))
        return Result::kWhole;
    const std::vector<std::string> damaged = DamagedGroups(&Current);
    if (damaged.empty())
        return Result::kWhole;
    const std::vector<std::string> damagedBefore = DamagedGroups(&Before);
    if (!damagedBefore.empty() && IsClosed(&Before))
        return Result::kLocked;
    bool isNews = false;                                // to the player
    for (const std::string& group : damaged)
        isNews |= KeepCopy(Current(group)) || !IsLand(group);
    // A land that's lost in both is no reason to stay.
    const auto isLost = [&](const std::string& group) { return IsLand(group) && std::ranges::find(damaged, group) != damaged.end(); };
    if (damagedBefore.size() < damaged.size() && std::ranges::all_of(damagedBefore, isLost))
        return SaveFileSet::GoBack(), Result::kEarlier;
    // Of two damaged games, the whole files are the most that there is.
    if (std::ranges::count_if(damaged, &Mend) == std::ssize(damaged))
        return Result::kEarlier;
    return isNews ? Result::kDamaged : Result::kWhole;
}

bool SaveGameRescue::Mend(const std::string& group)
{
    const std::string path = SaveGameFiles::GetFilePath(group, true), before = Before(group);
    Bytes bytes, older;
    SaveGameFiles::Read(path, bytes);
    // To look through a full land takes 7 ms: only where they differ.
    if (!SaveGameFiles::Read(before, older) || bytes == older || SaveGameDeserializer::IsWhole(path) || !SaveGameDeserializer::IsWhole(before))
        return false;
    KeepCopy(path);
    return Files::Move(before, path);
}

bool SaveGameRescue::KeepCopy(const std::string& path)
{
    Bytes bytes, older;
    const bool isRead = SaveGameFiles::Read(path, bytes);
    if (isRead ? bytes.empty() : !Files::Exists(path))
        return true;
    const std::string copy = SaveGameFiles::GetFilePath(true) + path.substr(path.rfind('/') + 1) + ".damaged";
    std::string free = copy;
    for (int number = 2; Files::Exists(free); ++number)
    {
        if (isRead && SaveGameFiles::Read(free, older) && older == bytes)
            return false;
        free = copy + std::to_string(number);
    }
    if (!isRead)
        return Files::Move(path, free), true;           // too large to be looked at
    // A second name for it needs no room, but some disks know none.
    std::error_code problem;
    if (WriteGuard::Allows(free))
        std::filesystem::create_hard_link(path, free, problem);
    if (problem)
        Files::Write(free, bytes);
    return true;
}
