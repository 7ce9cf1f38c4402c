#include "Scripts/SaveGame/SaveFileSet.h"

#include "Engine/Core/Numbers.h"

#include <algorithm>

// No name of these ends like a save file: whoever lists those must not find them.
static std::string ListPath() { return Files::InternalFolder() + "plm2_saved"; }
static std::string LastListPath() { return Files::InternalFolder() + "plm2_last"; }         // the list of the newest set, once it's in place
static std::string NewPath(const std::string& name) { return Files::InternalFolder() + name + ".new"; }
static constexpr std::string_view kRemoved = "- ";      // stands in the list before the names of files that go

namespace
{
struct Entry                                            // of such a list
{
    std::string name;
    bool isRemoved;
};
std::vector<Entry> ReadList(const std::string& path)
{
    std::string text;
    std::vector<Entry> entries;
    if (Files::ReadText(path, text))
        for (const std::string& line : Text::Split(text, "\n"))
            if (!Text::Contains(line, ".."))
                entries.push_back(line.starts_with(kRemoved) ? Entry{ line.substr(kRemoved.size()), true } : Entry{ line, false });
    return entries;
}
}

static std::string NameWithin(const std::string& path)
{
    return path.substr(path.find_first_not_of('/', Files::InternalFolder().size()));
}

bool SaveFileSet::Add(const std::string& path, const Bytes& bytes)
{
    const std::string name = NameWithin(path);
    mNames.push_back(name);
    mWritten.push_back(NewPath(name));
    const bool isWritten = Files::BeginWrite(NewPath(name), bytes);
    mIsComplete &= isWritten;
    return isWritten;
}

void SaveFileSet::Remove(const std::string& path) { mNames.push_back(std::string(kRemoved) + NameWithin(path)); }

bool SaveFileSet::Replace()
{
    mIsComplete = mIsComplete && std::ranges::all_of(mWritten, &Files::FinishWrite);
    if (mIsComplete && !mNames.empty() && Files::WriteText(ListPath(), Text::Join(mNames, "\n")))
    {
        FinishInterrupted();
        return true;
    }
    for (const std::string& path : mWritten)
        Files::Delete(path);                            // the disk may be full
    return false;
}

// Wherever this is interrupted, the next call goes on: what has been moved is no longer where it was.
void SaveFileSet::FinishInterrupted()
{
    if (!Files::Exists(ListPath()))
        return;
    for (const auto& [name, isRemoved] : ReadList(ListPath()))
    {
        const std::string path = Files::InternalFolder() + name;
        if (!isRemoved && !Files::Exists(NewPath(name)))
            continue;
        if (Files::Exists(path))
            Files::Move(path, ReplacedPath(path));
        if (!isRemoved)
            Files::Move(NewPath(name), path);
    }
    Files::Move(ListPath(), LastListPath());
}

// ---------------------------------------------------------------- The set before

std::string SaveFileSet::ReplacedPath(const std::string& path) { return path + ".last"; }

std::string SaveFileSet::PathInLastSet(const std::string& path)
{
    return std::ranges::any_of(ReadList(LastListPath()), [&](const Entry& entry) { return entry.name == NameWithin(path); }) ? ReplacedPath(path) : path;
}

bool SaveFileSet::RestoreLast()
{
    SaveFileSet set;
    for (const Entry& entry : ReadList(LastListPath()))
    {
        const std::string path = Files::InternalFolder() + entry.name;
        Bytes bytes;
        if (Files::Read(ReplacedPath(path), bytes))
            set.Add(path, bytes);
        else
            set.Remove(path);                           // there was none
    }
    return set.Replace();
}
