#include "Scripts/SaveGame/SaveGameSerializer.h"

#include "Engine/Core/ClassData.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Scenes.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/SaveGame/XMLBuilderNode.h"
#include "Scripts/SaveGame/XMLBuilderValue.h"

#include <algorithm>

namespace
{
// Designers name objects as they like; readers only look at the ending.
std::string ElementName(const std::string& objectName)
{
    std::string name;
    for (const char c : Text::Replace(Text::Replace(objectName, "(Clone)", ""), " ", ""))
    {
        const bool isLetter = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '_';
        const bool isInner = (c >= '0' && c <= '9') || c == '-' || c == '.';
        name += isLetter || (isInner && !name.empty()) ? c : '_';
    }
    return name + "_GameObject";
}

struct ComponentProperties
{
    const Component* component;
    std::vector<const SavedProperty*> properties;
};

std::vector<ComponentProperties> CollectProperties(const SceneObject& object, const AttributeKinds& attributes)
{
    std::vector<ComponentProperties> list;
    for (const Component* component : object.components())
    {
        if (IsMarked(component) || !As<ISavegameSerializeable>(component))
            continue;
        std::vector<const SavedProperty*> properties = SaveGameSerializer::GetPropertiesWithAttributes(component->classInfo(), attributes);
        if (!properties.empty())
            list.push_back({ component, std::move(properties) });
    }
    return list;
}

// A value that can't be written is left out: the others count more.
void WriteProperty(XMLBuilder& xb, const Component& component, const SavedProperty& property)
{
    try
    {
        XMLBuilderValue::Write(xb, property.name, property.write(component));
    }
    catch (const std::exception& problem)
    {
        LogWarning("Error saving property: " + component.name() + " =>" + component.classInfo().name() + " => " + property.name + "\n" + problem.what());
    }
}

// The scene lists pooled objects by the groups that they hang in, and those come in another order after
// each loading. Sorted, the same state always gives the same file.
void SortByKind(std::vector<Ref<SaveGameObject>>& marks)
{
    std::stable_sort(marks.begin(), marks.end(), [](const Ref<SaveGameObject>& a, const Ref<SaveGameObject>& b) {
        const auto& first = static_cast<const SaveGameObjectPool&>(*a);
        const auto& second = static_cast<const SaveGameObjectPool&>(*b);
        return std::pair(first.type, first.variation) < std::pair(second.type, second.variation);
    });
}
}

SaveGameSerializer::SaveGameSerializer()
{
    for (SaveGameObject* mark : Scenes::All<SaveGameObject>())
    {
        if (!mark->SafeObject())
            continue;
        Group& group = saveGameObjects[mark->classInfo()];
        group.name = NameOf(mark->GetObjectType());
        group.marks.push_back(mark);
    }
    for (auto& [type, group] : saveGameObjects)
        if (type.Is<SaveGameObjectPool>())
            SortByKind(group.marks);
}

std::string SaveGameSerializer::SaveGame(const std::vector<ClassInfo>& saveTypes, const AttributeKinds& attributes) const
{
    XMLBuilder xb;
    {
        const XMLBuilderNode root(xb, "pellmoor2");
        for (const ClassInfo type : saveTypes)
        {
            const auto found = saveGameObjects.find(type);
            if (found == saveGameObjects.end())
                continue;
            const XMLBuilderNode group(xb, found->second.name);
            for (const Ref<SaveGameObject>& mark : found->second.marks)
                if (mark)
                    SaveGameObjectToXML(*mark, xb, attributes);
        }
    }
    return xb.text();
}

void SaveGameSerializer::SaveGameObjectToXML(const SaveGameObject& saveGameObject, XMLBuilder& xb, const AttributeKinds& attributes)
{
    const std::vector<ComponentProperties> components = CollectProperties(*saveGameObject.object(), attributes);
    if (components.empty())
        return;
    const XMLBuilderNode node(xb, ElementName(saveGameObject.name()));
    XMLBuilderValue::Write(xb, "ObjectType", NameOf(saveGameObject.GetObjectType()));
    XMLBuilderValue::Write(xb, "ObjectIdentifier", saveGameObject.GetObjectIdentifier());
    XMLBuilderValue::Write(xb, "ObjectUniqueId", std::to_string(saveGameObject.uniqueId));
    for (const auto& [component, properties] : components)
    {
        const XMLBuilderNode componentNode(xb, component->classInfo().shortName() + "_Component");
        for (const SavedProperty* property : properties)
            WriteProperty(xb, *component, *property);
    }
}

std::vector<const SavedProperty*> SaveGameSerializer::GetPropertiesWithAttributes(ClassInfo componentType, const AttributeKinds& attributes)
{
    std::vector<const SavedProperty*> properties;
    const std::vector<const SavedProperty*> all = componentType.Saved();
    for (const SaveKind kind : attributes)
        for (const SavedProperty* property : all)
            if (property->kind == kind)
                properties.push_back(property);
    return properties;
}
