#include "Scripts/SaveGame/SaveFileSet.h"

#include "Engine/Core/Numbers.h"

#include <algorithm>

// Empty files, whose names say how far a save is. None ends like a save file: whoever lists those must not find it.
static std::string SavedMark() { return Files::InternalFolder() + "plm2_saved"; }       // every .new holds, and takes its place
static std::string LastMark() { return Files::InternalFolder() + "plm2_last"; }         // all are in place; every .last is of the game before
static std::string BackMark() { return Files::InternalFolder() + "plm2_back"; }         // every .last takes its place again

static std::string New(const std::string& path) { return path + ".new"; }

// Where the game should go back, but the disk refuses even to say so: it's read from the one before.
static std::string gFolderToGoBack;
static bool ShouldGoBack() { return gFolderToGoBack == Files::InternalFolder(); }

// Older games wrote a list into the mark, always with the manager's file: what isn't on it lies there from earlier saves.
static bool Counts(const std::string& path)
{
    std::string list;
    for (const std::string& mark : { SavedMark(), BackMark(), LastMark() })
        if (Files::ReadText(mark, list))
            break;
    return !Text::Contains(list, "plm2_Manager.xml") || Text::Contains(list + "\n", path.substr(path.rfind('/') + 1) + "\n");
}

static bool Waits(const std::string& path) { return Files::Exists(SavedMark()) && Files::Exists(New(path)) && Counts(path); }

// With the paths that the files of this ending belong to.
static bool ForAll(const std::string& ending, bool (*work)(const std::string& path))
{
    return std::ranges::all_of(Files::List(Files::InternalFolder(), ".xml" + ending, true),
        [&](const std::string& file) { return work(file.substr(0, file.size() - ending.size())); });
}

// ---------------------------------------------------------------- Saving

// What an interrupted save has left must not take its place with the new one.
SaveFileSet::SaveFileSet() : mIsComplete(FinishInterrupted() && ForAll(".new", [](const std::string& path) { return Files::Delete(New(path)); })) {}

bool SaveFileSet::Add(const std::string& path, const Bytes& bytes)
{
    mPaths.push_back(path);
    return mIsComplete = mIsComplete && Files::BeginWrite(New(path), bytes);
}

bool SaveFileSet::Replace()
{
    const bool holds = mIsComplete && !mPaths.empty()
        && std::ranges::all_of(mPaths, [](const std::string& path) { return Files::FinishWrite(New(path)); })
        && ForAll(".last", [](const std::string& path) { return Files::Exists(New(path)) || Files::Delete(ReplacedPath(path)); })
        && Files::WriteText(SavedMark(), "");
    if (holds)
        FinishInterrupted();
    else if (!Files::Exists(SavedMark()))
        for (const std::string& path : mPaths)
            Files::Delete(New(path));                           // the disk may be full
    return holds;
}

// What has been moved is no longer where it was: both ways go on wherever they were interrupted.
bool SaveFileSet::FinishInterrupted()
{
    const auto takePlace = [](const std::string& path) {
        return !Counts(path) || ((!Files::Exists(path) || Files::Move(path, ReplacedPath(path))) && Files::Move(New(path), path));
    };
    if (Files::Exists(SavedMark()) && !(ForAll(".new", takePlace) && Files::Move(SavedMark(), LastMark())))
        return false;
    if (ShouldGoBack() && !(Files::Exists(LastMark()) ? Files::Move(LastMark(), BackMark()) : Files::WriteText(BackMark(), "")))
        return false;
    if (ShouldGoBack())
        gFolderToGoBack.clear();
    const auto leavePlace = [](const std::string& path) { return !Counts(path) || Files::Move(ReplacedPath(path), path); };
    return !Files::Exists(BackMark()) || (ForAll(".last", leavePlace) && Files::Delete(BackMark()));
}

std::string SaveFileSet::PathToRead(const std::string& path)
{
    if (ShouldGoBack() || Files::Exists(BackMark()))
        return PathInLastSet(path);
    return Waits(path) ? New(path) : path;
}

// ---------------------------------------------------------------- The game before

std::string SaveFileSet::ReplacedPath(const std::string& path) { return path + ".last"; }

std::string SaveFileSet::PathInLastSet(const std::string& path)
{
    const bool isInPlace = Waits(path) && Files::Exists(path);
    return !isInPlace && Files::Exists(ReplacedPath(path)) && Counts(path) ? ReplacedPath(path) : path;
}

void SaveFileSet::GoBack()
{
    gFolderToGoBack = Files::InternalFolder();
    FinishInterrupted();
}
