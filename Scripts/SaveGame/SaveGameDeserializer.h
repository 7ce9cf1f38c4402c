// SaveGameDeserializer.h
// Puts the content of save files back into the scene. What is damaged in a file costs the objects
// that are damaged, no more.
#pragma once

#include "Engine/Core/SavedText.h"

#include <optional>

class SceneObject;

class SaveGameDeserializer
{
public:
    void LoadGame(const std::string& fileName);

    // One value of a file, without touching the scene. Throws SavedTextError when it doesn't fit.
    template <class T> static T TryGetValue(const std::string& fileName, const std::string& key, const T& defaultValue)
    {
        const std::string text = FindValue(fileName, key);
        return text.empty() ? defaultValue : SavedText<T>::Read(text);
    }

private:
    static std::string FindValue(const std::string& fileName, const std::string& key);
};
