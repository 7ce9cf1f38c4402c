// SaveGameSerializer.h
// Writes the state of the marked objects as the text of save files. All files of one save come from
// one writer: it looks at the scene once, when it is made.
#pragma once

#include "Engine/Core/ClassInfo.h"
#include "Engine/Core/Ref.h"
#include "Scripts/SaveGame/AttributeKinds.h"

#include <map>
#include <string>
#include <vector>

class SaveGameObject;
class XMLBuilder;
struct SavedProperty;

class SaveGameSerializer
{
public:
    SaveGameSerializer();

    // One group for each class of marks, in that order.
    std::string SaveGame(const std::vector<ClassInfo>& saveTypes, const AttributeKinds& attributes) const;
    // Appends nothing for an object that has no property of these kinds.
    static void SaveGameObjectToXML(const SaveGameObject& saveGameObject, XMLBuilder& xb, const AttributeKinds& attributes);
    static std::vector<const SavedProperty*> GetPropertiesWithAttributes(ClassInfo componentType, const AttributeKinds& attributes);

private:
    struct Group
    {
        std::string name;
        std::vector<Ref<SaveGameObject>> marks;
    };
    std::map<ClassInfo, Group> saveGameObjects;         // by their exact class
};
