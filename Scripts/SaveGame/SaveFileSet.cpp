#include "Scripts/SaveGame/SaveFileSet.h"

#include "Engine/Core/Numbers.h"

// No name of these ends like a save file: whoever lists those must not find them.
static std::string ListPath() { return Files::InternalFolder() + "plm2_saved"; }
static std::string NewPath(const std::string& name) { return Files::InternalFolder() + name + ".new"; }
static constexpr std::string_view kRemoved = "- ";      // stands in the list before the names of files that go

static std::string NameWithin(const std::string& path)
{
    return path.substr(path.find_first_not_of('/', Files::InternalFolder().size()));
}

bool SaveFileSet::Add(const std::string& path, const Bytes& bytes)
{
    const std::string name = NameWithin(path);
    mNames.push_back(name);
    const bool isWritten = Files::Write(NewPath(name), bytes);
    mIsComplete &= isWritten;
    return isWritten;
}

void SaveFileSet::Remove(const std::string& path) { mNames.push_back(std::string(kRemoved) + NameWithin(path)); }

bool SaveFileSet::Replace()
{
    if (mIsComplete && !mNames.empty() && Files::WriteText(ListPath(), Text::Join(mNames, "\n")))
    {
        FinishInterrupted();
        return true;
    }
    for (const std::string& name : mNames)
        Files::Delete(NewPath(name));                   // the disk may be full
    return false;
}

void SaveFileSet::FinishInterrupted()
{
    std::string names;
    if (!Files::ReadText(ListPath(), names))
        return;
    for (const std::string& name : Text::Split(names, "\n"))
    {
        if (Text::Contains(name, ".."))
            continue;
        if (name.starts_with(kRemoved))
            Files::Delete(Files::InternalFolder() + name.substr(kRemoved.size()));
        else if (Files::Exists(NewPath(name)))
            Files::Move(NewPath(name), Files::InternalFolder() + name);
    }
    Files::Delete(ListPath());
}
