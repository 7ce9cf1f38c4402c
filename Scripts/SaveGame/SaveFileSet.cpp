#include "Scripts/SaveGame/SaveFileSet.h"

#include "Engine/Core/Numbers.h"

#include <algorithm>
#include <optional>
#include <utility>

// No name of these ends like a save file: whoever lists those must not find them.
static std::string ListPath() { return Files::InternalFolder() + "plm2_saved"; }
static std::string LastListPath() { return Files::InternalFolder() + "plm2_last"; }         // the list of the newest set, once it's in place
static std::string BackListPath() { return Files::InternalFolder() + "plm2_back"; }         // that of a set which gives way to the one before
static std::string NewPath(const std::string& name) { return Files::InternalFolder() + name + ".new"; }
static constexpr std::string_view kRemoved = "- ";      // stands in the list before the names of files that go

// The list of a set that should give way, while the disk refuses even to say so.
static std::string gRefused;
static bool IsRefused() { return gRefused.starts_with(Files::InternalFolder()); }

namespace
{
struct Entry                                            // of such a list
{
    std::string name;
    bool isRemoved;

    std::string Path() const { return Files::InternalFolder() + name; }
};
std::vector<Entry> Parse(const std::string& text)
{
    std::vector<Entry> entries;
    for (const std::string& line : Text::Split(text, "\n"))
        if (!Text::Contains(line, ".."))
            entries.push_back(line.starts_with(kRemoved) ? Entry{ line.substr(kRemoved.size()), true } : Entry{ line, false });
    return entries;
}
std::vector<Entry> ReadList(const std::string& path)
{
    std::string text;
    Files::ReadText(path, text);
    return Parse(text);
}

// The work of that list, if there is one, and then its end.
bool Finish(const std::string& list, bool (*work)(const Entry&), bool (*end)())
{
    std::string text;
    return !Files::Exists(list) || (Files::ReadText(list, text) && std::ranges::all_of(Parse(text), work) && end());
}

// What has been moved is no longer where it was: these go on wherever they were interrupted.
bool TakePlace(const Entry& entry)
{
    const std::string path = entry.Path();
    if (!entry.isRemoved && !Files::Exists(NewPath(entry.name)))
        return true;
    return (!Files::Exists(path) || Files::Move(path, SaveFileSet::ReplacedPath(path))) && (entry.isRemoved || Files::Move(NewPath(entry.name), path));
}
bool LeavePlace(const Entry& entry)
{
    const std::string path = entry.Path();
    return !Files::Exists(SaveFileSet::ReplacedPath(path)) || Files::Move(SaveFileSet::ReplacedPath(path), path);
}
}

static std::string NameWithin(const std::string& path)
{
    return path.substr(path.find_first_not_of('/', Files::InternalFolder().size()));
}

static std::optional<Entry> Find(const std::string& list, const std::string& path)
{
    const std::vector<Entry> entries = ReadList(list);
    const auto found = std::ranges::find(entries, NameWithin(path), &Entry::name);
    return found == entries.end() ? std::nullopt : std::optional(*found);
}

bool SaveFileSet::Add(const std::string& path, const Bytes& bytes)
{
    if (!mIsComplete)
        return false;                                   // what waits may belong to a set that isn't in place yet
    const std::string name = NameWithin(path);
    mNames.push_back(name);
    mWritten.push_back(NewPath(name));
    return mIsComplete = Files::BeginWrite(NewPath(name), bytes);
}

void SaveFileSet::Remove(const std::string& path) { mNames.push_back(std::string(kRemoved) + NameWithin(path)); }

bool SaveFileSet::Replace()
{
    mIsComplete = mIsComplete && std::ranges::all_of(mWritten, &Files::FinishWrite);
    const std::string names = Text::Join(mNames, "\n");
    if (mIsComplete && !mNames.empty() && Files::WriteText(ListPath(), names))
    {
        // Only what this set replaces lies beside it from now on, and what the last one removed is gone for good.
        const auto forget = [](const Entry& entry) { return Files::Delete(ReplacedPath(entry.Path())); };
        if (!std::ranges::all_of(Parse(names), forget) || !std::ranges::all_of(ReadList(LastListPath()), [&](const Entry& entry) { return !entry.isRemoved || forget(entry); }))
            Files::Delete(ListPath());                          // going back would mix what is left of older saves
        else if (FinishInterrupted())
            return true;
        else
            PutBack(ListPath());
    }
    if (!Files::Exists(ListPath()))
        std::ranges::for_each(mWritten, &Files::Delete);        // the disk may be full
    return false;
}

bool SaveFileSet::FinishInterrupted()
{
    if (IsRefused())
        if (const std::string list = std::exchange(gRefused, ""); Files::Exists(list))
            return PutBack(list);
    return Finish(ListPath(), &TakePlace, [] { return Files::Move(ListPath(), LastListPath()); })
        && Finish(BackListPath(), &LeavePlace, [] { return Files::Delete(LastListPath()) && Files::Delete(BackListPath()); });
}

bool SaveFileSet::PutBack(const std::string& list)
{
    gRefused = Files::Move(list, BackListPath()) ? "" : list;
    return gRefused.empty() && FinishInterrupted();
}

std::string SaveFileSet::PathToRead(const std::string& path)
{
    if (Find(IsRefused() ? gRefused : BackListPath(), path) && Files::Exists(ReplacedPath(path)))
        return ReplacedPath(path);
    const std::string written = NewPath(NameWithin(path));
    const std::optional<Entry> entry = IsRefused() ? std::nullopt : Find(ListPath(), path);
    return entry && (entry->isRemoved || Files::Exists(written)) ? written : path;
}

// ---------------------------------------------------------------- The set before

std::string SaveFileSet::ReplacedPath(const std::string& path) { return path + ".last"; }
std::string SaveFileSet::PathInLastSet(const std::string& path) { return Find(LastListPath(), path) ? ReplacedPath(path) : path; }
void SaveFileSet::GoBack() { PutBack(LastListPath()); }

bool SaveFileSet::IsRemoved(const std::string& path)
{
    const std::optional<Entry> entry = Find(LastListPath(), path);
    return entry && entry->isRemoved;
}
