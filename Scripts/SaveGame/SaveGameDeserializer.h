// SaveGameDeserializer.h
// Puts the content of save files back into the scene. What is damaged in a file costs the objects
// that are damaged, no more.
#pragma once

#include "Engine/Core/Log.h"
#include "Engine/Core/Ref.h"
#include "Engine/Core/SavedText.h"
#include "Scripts/SaveGame/SavedObject.h"

#include <set>

class Component;
class GlobalManager;
class ISavegameSerializeable;
class SceneObject;
class ShopItemHolder;

class SaveGameDeserializer
{
public:
    // False when the file is missing or damaged. A copy of a damaged one stays beside it: the next save replaces the file.
    bool LoadGame(const std::string& fileName);
    void LoadText(const std::string& text);                     // of a save that comes with the game
    bool FoundThings() const { return mFoundThings; }           // the last file brought at least one sheep or thing
    bool Reached(const ISavegameSerializeable* component) const { return mReached.contains(component); }
    // What the last file didn't reach starts as in a new game. Without a file that's everything in the scene.
    void LoadDefaults();

    static bool IsWhole(const std::string& fileName);           // it's there, and nothing in it is damaged
    // One value of a file, without touching the scene. The default when it's missing or makes no sense.
    template <class T> static T TryGetValue(const std::string& fileName, const std::string& key, const T& defaultValue)
    {
        const std::string text = FindValue(fileName, key);
        try
        {
            return text.empty() ? defaultValue : SavedText<T>::Read(text);
        }
        catch (const std::exception& problem)
        {
            LogWarning("The saved value " + key + " isn't used: " + problem.what());
            return defaultValue;
        }
    }

private:
    static std::vector<SavedObject> ReadFileContent(const std::string& fileName, std::string& problem);
    static std::string FindValue(const std::string& fileName, const std::string& key);

    void LoadObjects(const std::vector<SavedObject>& objects);
    void LoadGameObject(const SavedObject& saved);
    SceneObject* GetGameObject(const SavedObject& saved) const;
    Component* FindPart(const std::string& className, const SceneObject* object) const;
    bool LoadComponent(const SavedObject::SavedComponent& saved, const SceneObject* object);    // false: there's no such part

    Ref<GlobalManager> mGlobalManager;
    Ref<ShopItemHolder> mShopItemHolder;
    bool mFoundThings = false;
    std::set<const ISavegameSerializeable*> mReached;           // by the last file; only compared
};
