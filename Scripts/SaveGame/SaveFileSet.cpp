#include "Scripts/SaveGame/SaveFileSet.h"

#include "Scripts/SaveGame/SaveGameFiles.h"

#include <algorithm>
#include <cstdlib>

// Empty files, whose names say how far a save is. None ends like a save file: whoever lists those must not find it.
static std::string SavedMark() { return Files::InternalFolder() + "plm2_saved"; }       // every .new holds, and takes its place; what was there becomes the .last
static std::string AgainMark() { return Files::InternalFolder() + "plm2_again"; }       // likewise, but the .last stay
static std::string BackMark() { return Files::InternalFolder() + "plm2_back"; }         // every .last takes its place again
static std::string OldMark() { return Files::InternalFolder() + "plm2_last"; }          // older games left it

static std::string New(const std::string& path) { return path + ".new"; }
static std::string Last(const std::string& path) { return path + ".last"; }
static bool DoNewHold() { return Files::Exists(SavedMark()) || Files::Exists(AgainMark()); }

// Where the game should go back, but the disk refuses even to say so: it's read from the one before.
static std::string gFolderToGoBack;
static bool ShouldGoBack() { return gFolderToGoBack == Files::InternalFolder(); }

// With the paths of the game that have a file of this ending. Whatever else lies there is the player's own.
static bool ForAll(const std::string& ending, const auto& work)
{
    return std::ranges::all_of(SaveGameFiles::GetAllGroups(), [&](const std::string& group) {
        const std::string path = SaveGameFiles::GetFilePath(group, true);
        return !Files::Exists(path + ending) || work(path);
    });
}

// ---------------------------------------------------------------- Saving

// What an interrupted save has left must not take its place with the new one.
SaveFileSet::SaveFileSet() : mIsComplete(FinishInterrupted() && ForAll(".new", [](const std::string& path) { return Files::Delete(New(path)); })) {}

bool SaveFileSet::Add(const std::string& path, const Bytes& bytes)
{
    mPaths.push_back(path);
    return mIsComplete = mIsComplete && Files::BeginWrite(New(path), bytes);
}

// When the last save was made within ten seconds: a power cut may take both. Not longer: whoever saves every minute would go
// back to the first of them.
static bool ShouldLastStay()
{
    const std::string manager = SaveGameFiles::GetFilePath(SaveGameFiles::FILENAME_MANAGER, true);
    return Files::Exists(Last(manager)) && std::abs(Files::ModifiedTime(New(manager)) - Files::ModifiedTime(manager)) <= 10;
}

bool SaveFileSet::Replace()
{
    const bool holds = mIsComplete && !mPaths.empty()
        && std::ranges::all_of(mPaths, [](const std::string& path) { return Files::FinishWrite(New(path)); })
        && Files::WriteText(ShouldLastStay() ? AgainMark() : SavedMark(), "");
    if (holds)
        FinishInterrupted();
    else if (!DoNewHold())
        for (const std::string& path : mPaths)
            Files::Delete(New(path));                           // the disk may be full
    return holds;
}

// The next save must not meet the mark of this one after a power cut.
static bool EndWork(const std::string& mark)
{
    if (!Files::Exists(mark))
        return true;
    const bool isEnded = Files::Delete(mark);
    Files::FinishMoves(Files::InternalFolder());
    return isEnded;
}

// What has been moved is no longer where it was: both ways go on wherever they were interrupted.
bool SaveFileSet::FinishInterrupted()
{
    const auto takePlace = [lastStay = Files::Exists(AgainMark())](const std::string& path) {
        const bool becomesLast = Files::Exists(path) && !(lastStay && Files::Exists(Last(path)));
        return (!becomesLast || Files::Move(path, Last(path))) && Files::Move(New(path), path);
    };
    if (DoNewHold() && !(ForAll(".new", takePlace) && Files::Delete(OldMark()) && EndWork(AgainMark()) && EndWork(SavedMark())))
        return false;
    if (ShouldGoBack() && !Files::WriteText(BackMark(), ""))
        return false;
    if (ShouldGoBack())
        gFolderToGoBack.clear();
    const auto leavePlace = [](const std::string& path) { return Files::Move(Last(path), path); };
    return !Files::Exists(BackMark()) || (ForAll(".last", leavePlace) && EndWork(BackMark()));
}

std::string SaveFileSet::PathToRead(const std::string& path)
{
    if (ShouldGoBack() || Files::Exists(BackMark()))
        return LastPath(path);
    return DoNewHold() && Files::Exists(New(path)) ? New(path) : path;
}

// ---------------------------------------------------------------- The game to go back to

std::string SaveFileSet::LastPath(const std::string& path)
{
    const bool givesWay = Files::Exists(SavedMark()) && Files::Exists(New(path)) && Files::Exists(path);
    return !givesWay && Files::Exists(Last(path)) ? Last(path) : path;
}

void SaveFileSet::GoBack()
{
    gFolderToGoBack = Files::InternalFolder();
    FinishInterrupted();
}
