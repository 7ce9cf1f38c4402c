// ObjectPlan.h
// What a scene object will be made of: its own record and those of all templates it starts from, put
// together. Later records restate single fields of earlier ones.
#pragma once

#include "Engine/Assets/PlacedData.h"
#include "Engine/Core/ClassInfo.h"
#include "Engine/Maths/Quaternion.h"

#include <memory>

class Component;
class SceneObject;
struct TemplateData;

struct ObjectPlan
{
    struct Part
    {
        std::string key;                        // "BoxCollider 2"
        ClassInfo kind;
        bool enabled = true;
        std::vector<PlacedData> records;        // the earliest first
        Component* component = nullptr;         // once it was made
    };

    std::string name;
    std::string tag = "Untagged";
    int layer = 0;
    bool active = true;
    Vector3 position;
    Quaternion rotation;
    Vector3 scale = Vector3::one();
    std::vector<Part> parts;
    std::vector<std::unique_ptr<Data>> made;    // records of what was written shorter
    std::vector<std::unique_ptr<ObjectPlan>> children;
    ObjectPlan* parent = nullptr;
    SceneObject* object = nullptr;

    Part* FindPart(std::string_view key);
    ObjectPlan* FindChild(std::string_view name, int index = 0);       // of several with one name
};

class ObjectPlanner
{
public:
    static std::unique_ptr<ObjectPlan> PlanTemplate(const TemplateData& source);
    static std::unique_ptr<ObjectPlan> PlanObject(const PlacedData& record);

private:
    void ApplyTemplate(ObjectPlan& plan, const TemplateData& source);
    void Apply(ObjectPlan& plan, const PlacedData& record);

    void StartFrom(ObjectPlan& plan, const PlacedData& value);
    void Remove(ObjectPlan& plan, const PlacedData& value);
    void SetName(ObjectPlan& plan, const PlacedData& value);
    void SetTag(ObjectPlan& plan, const PlacedData& value);
    void SetLayer(ObjectPlan& plan, const PlacedData& value);
    void SetActive(ObjectPlan& plan, const PlacedData& value);
    void SetPosition(ObjectPlan& plan, const PlacedData& value);
    void SetRotation(ObjectPlan& plan, const PlacedData& value);
    void SetScale(ObjectPlan& plan, const PlacedData& value);
    void SetSprite(ObjectPlan& plan, const PlacedData& value);
    void AddComponents(ObjectPlan& plan, const PlacedData& value);
    void AddComponent(ObjectPlan& plan, const std::string& key, const PlacedData& record);
    void AddChildren(ObjectPlan& plan, const PlacedData& value);

    std::vector<const TemplateData*> mOpen;     // those being applied, to notice circles
};
