/*
 * Turns the record of an object into a plan of its values, components and children, before any
 * object exists. Apply runs the known keys in a fixed order. "from" first applies a whole template
 * to the same plan, perhaps through further templates, and the object's own values then go on top.
 * Components and children that are already there get the new record added instead of being made
 * twice. A problem is reported and its value left out, while the rest of the plan is still built.
 */
#include "Engine/Assets/ObjectPlan.h"

#include "Engine/Assets/AssetFolder.h"
#include "Engine/Assets/AssetProblems.h"
#include "Engine/Assets/DataReader.h"
#include "Engine/Core/Component.h"
#include "Engine/Physics/Layers.h"

#include <algorithm>

using AssetProblems::Report;

// The key is the whole text with its number, so "BoxCollider" and "BoxCollider 2" are two parts.
// The pointer leads into the plan's list and must not be kept past a removal.
ObjectPlan::Part* ObjectPlan::FindPart(std::string_view key)
{
    const auto found = std::find_if(parts.begin(), parts.end(), [&](const Part& part) { return part.key == key; });
    return found == parts.end() ? nullptr : &*found;
}

ObjectPlan* ObjectPlan::FindChild(std::string_view name, int index)
{
    // The index counts only children of this name, since it goes down only after the name has
    // matched: 1 means the second of them.
    for (const std::unique_ptr<ObjectPlan>& child : children)
        if (child->name == name && index-- == 0)
            return child.get();
    return nullptr;
}

std::unique_ptr<ObjectPlan> ObjectPlanner::PlanTemplate(const TemplateData& source)
{
    auto plan = std::make_unique<ObjectPlan>();
    ObjectPlanner().ApplyTemplate(*plan, source);
    return plan;
}

std::unique_ptr<ObjectPlan> ObjectPlanner::PlanObject(const PlacedData& record)
{
    auto plan = std::make_unique<ObjectPlan>();
    ObjectPlanner().Apply(*plan, record);
    // Asked after everything is applied, because the name may come from a template.
    if (plan->name.empty())
        Report(record.place, "an object needs a name");
    return plan;
}

void ObjectPlanner::ApplyTemplate(ObjectPlan& plan, const TemplateData& source)
{
    // mOpen holds the templates being applied right now, told apart by address. If A starts from B
    // and B from A, the second A is found here and the recursion ends. Children go through the
    // same planner, so a template inside its own child is found too.
    if (std::find(mOpen.begin(), mOpen.end(), &source) != mOpen.end())
        return Report(source.record.place, "'" + source.name + "' contains itself");
    mOpen.push_back(&source);
    Apply(plan, source.record);
    // Taken off again, so that one template may be used several times side by side.
    mOpen.pop_back();
    // Without a name of its own a template is called like its asset. This comes after Apply, as a
    // template below it has set its own name: "Farm" made from "prefabs:Base" would otherwise be
    // called "Base".
    if (!source.record->Find("name"))
        plan.name = source.name;
}

void ObjectPlanner::Apply(ObjectPlan& plan, const PlacedData& record)
{
    // In this order, however the record is written: what comes from elsewhere lies below what is stated here.
    struct Key
    {
        const char* name;
        void (ObjectPlanner::*apply)(ObjectPlan& plan, const PlacedData& value);
    };
    // "remove" follows "from" and comes before the additions, so it affects what the template
    // brought and not what this record adds. "sprite" comes before "components", so a
    // SpriteRenderer stated there continues the part made for the sprite.
    static constexpr Key kKeys[] = {
        { "from", &ObjectPlanner::StartFrom },
        { "remove", &ObjectPlanner::Remove },
        { "name", &ObjectPlanner::SetName },
        { "tag", &ObjectPlanner::SetTag },
        { "layer", &ObjectPlanner::SetLayer },
        { "active", &ObjectPlanner::SetActive },
        { "position", &ObjectPlanner::SetPosition },
        { "rotation", &ObjectPlanner::SetRotation },
        { "scale", &ObjectPlanner::SetScale },
        { "sprite", &ObjectPlanner::SetSprite },
        { "components", &ObjectPlanner::AddComponents },
        { "children", &ObjectPlanner::AddChildren },
    };
    if (!record->isRecord())
        return Report(record.place, "an object is a record");
    for (const Key& key : kKeys)
        if (const PlacedData value = record.Member(key.name))
            (this->*key.apply)(plan, value);
    // The loop above asks for known keys only, so a misspelled one would go unnoticed without
    // this.
    for (const auto& [name, value] : record->members())
        if (std::none_of(std::begin(kKeys), std::end(kKeys), [&](const Key& key) { return key.name == name; }))
            Report(record.At(&value, name).place, "an object has no such value");
}

void ObjectPlanner::StartFrom(ObjectPlan& plan, const PlacedData& value)
{
    const std::string& text = value->text();
    const size_t colon = text.find(':');
    // No bundle is assumed here, unlike for the sprites in DataReader::Resolve.
    if (colon == std::string::npos)
        return Report(value.place, "a template is named with its bundle: \"prefabs:Cloud\"");
    AssetFolder* folder = AssetFolder::Loaded(text.substr(0, colon));
    if (!folder)
        return Report(value.place, "the bundle '" + text.substr(0, colon) + "' is not loaded");
    const TemplateData* source = folder->FindTemplate(text.substr(colon + 1));
    if (!source)
        return Report(value.place, "there is no template '" + text + "'");
    ApplyTemplate(plan, *source);
}

void ObjectPlanner::Remove(ObjectPlan& plan, const PlacedData& value)
{
    for (size_t i = 0; i < value->items().size(); ++i)
    {
        const std::string& name = value->items()[i].text();
        // A component goes by its whole key, a child by its name. All that fit are removed, of
        // both sorts.
        const size_t parts = std::erase_if(plan.parts, [&](const ObjectPlan::Part& part) { return part.key == name; });
        const size_t children = std::erase_if(plan.children, [&](const auto& child) { return child->name == name; });
        if (parts + children == 0)
            Report(value.Item(i).place, "there is no component or child '" + name + "' to remove");
    }
}

// These read straight into the plan, so a key that isn't stated leaves the template's value as it
// was.
void ObjectPlanner::SetName(ObjectPlan& plan, const PlacedData& value) { DataReader().Read(plan.name, value); }
void ObjectPlanner::SetTag(ObjectPlan& plan, const PlacedData& value) { DataReader().Read(plan.tag, value); }
void ObjectPlanner::SetActive(ObjectPlan& plan, const PlacedData& value) { DataReader().Read(plan.active, value); }
void ObjectPlanner::SetPosition(ObjectPlan& plan, const PlacedData& value) { DataReader().Read(plan.position, value); }
void ObjectPlanner::SetRotation(ObjectPlan& plan, const PlacedData& value) { DataReader().Read(plan.rotation, value); }
void ObjectPlanner::SetScale(ObjectPlan& plan, const PlacedData& value) { DataReader().Read(plan.scale, value); }

void ObjectPlanner::SetLayer(ObjectPlan& plan, const PlacedData& value)
{
    const int layer = Layers::Number(value->text());
    // A negative number means an unknown name; the plan keeps the layer it had.
    if (layer < 0)
        return Report(value.place, "there is no layer '" + value->text() + "'");
    plan.layer = layer;
}

void ObjectPlanner::SetSprite(ObjectPlan& plan, const PlacedData& value)
{
    // "sprite": "plants/grass_01" is short for a SpriteRenderer with that one field. The record
    // made for it isn't in any file, so the plan owns it; behind a unique_ptr it keeps its address
    // while the list grows, and the part can point to it.
    Data& record = *plan.made.emplace_back(std::make_unique<Data>(Data::Record()));
    record.Set("sprite", *value.data);
    AddComponent(plan, "SpriteRenderer", { &record, value.place });
}

void ObjectPlanner::AddComponents(ObjectPlan& plan, const PlacedData& value)
{
    if (!value->isRecord())
        return Report(value.place, "components are a record: {\"BoxCollider\": {...}}");
    for (const auto& [key, record] : value->members())
        AddComponent(plan, key, value.At(&record, key));
}

void ObjectPlanner::AddComponent(ObjectPlan& plan, const std::string& key, const PlacedData& record)
{
    if (!record->isRecord())
        return Report(record.place, "a component is a record of its fields");
    // A part that came from a template is continued: its records are kept in order, the template's
    // first and this one after it.
    ObjectPlan::Part* part = plan.FindPart(key);
    if (!part)
    {
        // The number that tells several of one class apart isn't part of the name.
        const std::string name = key.substr(0, key.find(' '));
        const ClassInfo kind = ClassInfo::Find<Component>(name);
        // A class that has no function to make an object is refused like an unknown one.
        if (!kind || !kind.data()->makeEngineObject)
            return Report(record.place, "there is no component class '" + name + "'");
        part = &plan.parts.emplace_back(ObjectPlan::Part{ .key = key, .kind = kind });
    }
    // Read only when stated, so that a template's setting isn't reset by a record that doesn't
    // mention it.
    if (const PlacedData enabled = record.Member("enabled"))
        DataReader().Read(part->enabled, enabled);
    part->records.push_back(record);
}

void ObjectPlanner::AddChildren(ObjectPlan& plan, const PlacedData& value)
{
    if (!value->isList())
        return Report(value.place, "children are a list");
    std::vector<std::string> named;
    for (size_t i = 0; i < value->items().size(); ++i)
    {
        const PlacedData record = value.Item(i);
        const std::string& name = (*record.data)["name"].text();
        // Of several children with one name each record means its own.
        const auto before = static_cast<int>(std::count(named.begin(), named.end(), name));
        named.push_back(name);
        // A record without a name can't mean an existing child and gets a new one, which may still
        // be named by its template.
        ObjectPlan* child = name.empty() ? nullptr : plan.FindChild(name, before);
        if (!child)
        {
            child = plan.children.emplace_back(std::make_unique<ObjectPlan>()).get();
            // The child points back to this plan, which therefore must stay at its address;
            // children are held by unique_ptr for the same reason.
            child->parent = &plan;
        }
        Apply(*child, record);
        if (child->name.empty())
            Report(record.place, "a child needs a name");
    }
}
