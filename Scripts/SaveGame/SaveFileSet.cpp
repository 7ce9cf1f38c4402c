#include "Scripts/SaveGame/SaveFileSet.h"

#include "Engine/Core/Numbers.h"

// No name of these ends like a save file: whoever lists those must not find them.
static std::string ListPath() { return Files::InternalFolder() + "plm2_saved"; }
static std::string NewPath(const std::string& name) { return Files::InternalFolder() + name + ".new"; }

bool SaveFileSet::Add(const std::string& path, const Bytes& bytes)
{
    const std::string name = path.substr(path.rfind('/') + 1);
    mNames.push_back(name);
    const bool isWritten = Files::Write(NewPath(name), bytes);
    mIsComplete &= isWritten;
    return isWritten;
}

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
        if (name.find('/') == std::string::npos && Files::Exists(NewPath(name)))
            Files::Move(NewPath(name), Files::InternalFolder() + name);
    Files::Delete(ListPath());
}
