#include "Scripts/SaveGame/SaveFileSet.h"

#include "Engine/Core/Numbers.h"

// No name of these ends like a save file: whoever lists those must not find them.
static std::string ListPath() { return Files::InternalFolder() + "plm2_saved"; }
static std::string NewPath(const std::string& name) { return Files::InternalFolder() + name + ".new"; }

bool SaveFileSet::Add(const std::string& path, const Bytes& bytes)
{
    const std::string name = path.substr(path.rfind('/') + 1);
    if (!Files::Write(NewPath(name), bytes))
        return false;
    mNames.push_back(name);
    return true;
}

bool SaveFileSet::Replace()
{
    if (mNames.empty() || !Files::WriteText(ListPath(), Text::Join(mNames, "\n")))
        return false;
    FinishInterrupted();
    return true;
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
