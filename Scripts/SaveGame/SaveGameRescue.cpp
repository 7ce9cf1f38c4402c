#include "Scripts/SaveGame/SaveGameRescue.h"

#include "Engine/Core/EnumNames.h"
#include "Scripts/SaveGame/SaveFileSet.h"
#include "Scripts/SaveGame/SaveGameDeserializer.h"
#include "Scripts/SaveGame/SaveGameFiles.h"
#include "Scripts/SaveGame/SavedObject.h"

#include <algorithm>

namespace
{
using PathOf = std::string(const std::string& group);
std::string Current(const std::string& group) { return SaveGameFiles::GetFilePath(group, false); }
std::string Before(const std::string& group) { return SaveFileSet::PathInLastSet(SaveGameFiles::GetFilePath(group, true)); }

// Of the files without which there's no game: the managers', the flock's and that of the land where it is.
std::vector<std::string> DamagedFiles(PathOf* pathOf)
{
    const std::string manager = pathOf(SaveGameFiles::FILENAME_MANAGER);
    std::vector<std::string> files = { manager, pathOf(SaveGameFiles::FILENAME_GLOBAL_OBJECTS) };
    const auto land = SaveGameDeserializer::TryGetValue(manager, "CurrentEnvironment", Environments::kFarm);
    const std::string pasture = pathOf(SaveGameFiles::GetFileNameForSpecificObject(land));
    if (Files::Exists(pasture))                         // else it begins anew
        files.push_back(pasture);
    std::erase_if(files, &SaveGameDeserializer::IsWhole);
    return files;
}

// Not one word can be read in any file. Damage never looks like that.
bool IsLocked()
{
    return std::ranges::all_of(std::initializer_list<const char*>{ SaveGameFiles::FILENAME_MANAGER, SaveGameFiles::FILENAME_GLOBAL_OBJECTS, SaveGameFiles::FILENAME_LOCAL_DATA },
        [](const char* group) {
            Bytes bytes;
            return Files::Read(Current(group), bytes) && !bytes.empty() && bytes.size() % 8 == 0 && !SavedObject::IsSave(ToText(bytes))
                && !SavedObject::IsSave(ToText(SaveGameFiles::DecryptDamaged(bytes)));
        });
}

// A land where the flock isn't now goes back alone.
void MendLand(const std::string& path)
{
    const std::string before = SaveFileSet::ReplacedPath(path);
    if (!Files::Exists(path) || SaveGameDeserializer::IsWhole(path) || !SaveGameDeserializer::IsWhole(before))
        return;
    SaveGameRescue::KeepCopy(path);
    Bytes bytes;
    if (Files::Read(before, bytes))
        Files::Write(path, bytes);
}
}

SaveGameRescue::Result SaveGameRescue::Run()
{
    if (!Files::Exists(Current(SaveGameFiles::FILENAME_MANAGER)) && !Files::Exists(Before(SaveGameFiles::FILENAME_MANAGER)))
        return Result::kWhole;
    Result result = Result::kWhole;
    if (const std::vector<std::string> damaged = DamagedFiles(&Current); !damaged.empty())
    {
        if (IsLocked())
            return Result::kLocked;
        std::ranges::for_each(damaged, &KeepCopy);
        result = DamagedFiles(&Before).empty() && SaveFileSet::RestoreLast() ? Result::kEarlier : Result::kDamaged;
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
    Files::Write(free, bytes);
}
