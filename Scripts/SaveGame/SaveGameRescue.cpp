#include "Scripts/SaveGame/SaveGameRescue.h"

#include "Engine/Core/EnumNames.h"
#include "Engine/Files/WriteGuard.h"
#include "Scripts/SaveGame/SaveFileSet.h"
#include "Scripts/SaveGame/SaveGameDeserializer.h"
#include "Scripts/SaveGame/SaveGameFiles.h"
#include "Scripts/SaveGame/SavedObject.h"

#include <algorithm>
#include <filesystem>

namespace
{
using PathOf = std::string(const std::string& group);
std::string Current(const std::string& group) { return SaveGameFiles::GetFilePath(group, false); }
std::string Before(const std::string& group) { return SaveFileSet::PathInLastSet(SaveGameFiles::GetFilePath(group, true)); }

// The save before knows that land, and no other game has taken its place.
bool HasOlder(const std::string& land) { return Files::Exists(SaveFileSet::ReplacedPath(land)) && !SaveFileSet::IsRemoved(land); }

// Of the files without which there's no game: the managers', the flock's and that of the land where it is.
std::vector<std::string> DamagedFiles(PathOf* pathOf)
{
    const std::string manager = pathOf(SaveGameFiles::FILENAME_MANAGER);
    std::vector<std::string> files = { manager, pathOf(SaveGameFiles::FILENAME_GLOBAL_OBJECTS) };
    const auto land = SaveGameDeserializer::TryGetValue(manager, "CurrentEnvironment", Environments::kFarm);
    const std::string pasture = pathOf(SaveGameFiles::GetFileNameForSpecificObject(land));
    if (Files::Exists(pasture) || HasOlder(SaveGameFiles::GetFilePath(SaveGameFiles::GetFileNameForSpecificObject(land), true)))
        files.push_back(pasture);                       // else it begins anew
    std::erase_if(files, &SaveGameDeserializer::IsWhole);
    return files;
}

bool IsReadable(const std::string& path)
{
    Bytes bytes;
    return Files::Read(path, bytes) && (SavedObject::IsSave(ToText(bytes)) || SavedObject::IsSave(ToText(SaveGameFiles::DecryptDamaged(bytes))));
}

// Full of what isn't readable. Damage never looks like that, but for the zeros that a power cut leaves.
bool LooksLocked(const std::string& path)
{
    Bytes bytes;
    return Files::Read(path, bytes) && bytes.size() % 8 == 0 && std::ranges::count(bytes, 0) < std::ssize(bytes) && !IsReadable(path);
}

// Neither can a word be read of the save before.
bool IsLocked()
{
    return std::ranges::all_of(std::initializer_list<const char*>{ SaveGameFiles::FILENAME_MANAGER, SaveGameFiles::FILENAME_GLOBAL_OBJECTS, SaveGameFiles::FILENAME_LOCAL_DATA },
        [](const char* group) { return LooksLocked(Current(group)) && !IsReadable(Before(group)); });
}

// A land where the flock isn't now goes back alone.
void MendLand(const std::string& path)
{
    const std::string before = SaveFileSet::ReplacedPath(path);
    if (!HasOlder(path) || SaveGameDeserializer::IsWhole(path) || !SaveGameDeserializer::IsWhole(before))
        return;
    SaveGameRescue::KeepCopy(path);
    Files::Move(before, path);
}
}

SaveGameRescue::Result SaveGameRescue::Run()
{
    if (!Files::Exists(Current(SaveGameFiles::FILENAME_MANAGER)) && !Files::Exists(Before(SaveGameFiles::FILENAME_MANAGER)))
        return Result::kWhole;
    Result result = Result::kWhole;
    if (const std::vector<std::string> damaged = DamagedFiles(&Current); !damaged.empty())
    {
        const bool canGoBack = DamagedFiles(&Before).empty();
        if (!canGoBack && IsLocked())
            return Result::kLocked;
        std::ranges::for_each(damaged, &KeepCopy);
        if (canGoBack)
            SaveFileSet::GoBack();
        result = canGoBack ? Result::kEarlier : Result::kDamaged;
    }
    for (const Environments land : MembersOf<Environments>())
        MendLand(SaveGameFiles::GetFilePath(SaveGameFiles::GetFileNameForSpecificObject(land), true));
    return result;
}

void SaveGameRescue::KeepCopy(const std::string& path)
{
    Bytes bytes, older;
    if (!Files::Read(path, bytes) || bytes.empty())
        return;
    const std::string copy = SaveGameFiles::GetFilePath(true) + path.substr(path.rfind('/') + 1) + ".damaged";
    std::string free = copy;
    for (int number = 2; Files::Read(free, older); ++number)
    {
        if (older == bytes)
            return;
        free = copy + std::to_string(number);
    }
    // A second name for it needs no room, but some disks know none.
    std::error_code problem;
    if (WriteGuard::Allows(free))
        std::filesystem::create_hard_link(path, free, problem);
    if (problem)
        Files::Write(free, bytes);
}
