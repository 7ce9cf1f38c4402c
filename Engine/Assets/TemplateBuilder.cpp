/*
 * Makes planned objects in two passes. MakeObjects creates the whole tree and notes each object
 * and component in its plan; ReadFields then reads the records, and references are resolved
 * through those notes, so it must come second. Paths are followed in the plans, from the one whose
 * fields are being read. FieldsSet is called only when the fields of all plans are read.
 */
#include "Engine/Assets/TemplateBuilder.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Core/SceneObject.h"

#include <algorithm>

std::vector<SceneObject*> TemplateBuilder::MakeObjects()
{
    std::vector<SceneObject*> roots;
    for (const std::unique_ptr<ObjectPlan>& plan : mPlans)
        roots.push_back(Make(*plan));
    return roots;
}

SceneObject* TemplateBuilder::Make(ObjectPlan& plan)
{
    auto* object = new SceneObject;
    plan.object = object;
    // Activation leaves both kinds alone when a component is added or switched. Refresh later ends
    // the building state but skips templates altogether.
    object->mTemplate = mUse == Use::kTemplate;
    object->mBuilding = mUse == Use::kScene;
    object->mName = plan.name;
    object->mTag = plan.tag;
    object->mLayer = plan.layer;
    object->mActive = plan.active;
    object->transform()->setLocalPosition(plan.position);
    object->transform()->setLocalRotation(plan.rotation);
    object->transform()->setLocalScale(plan.scale);

    for (ObjectPlan::Part& part : plan.parts)
    {
        std::unique_ptr<Component> component(static_cast<Component*>(part.kind.data()->makeEngineObject()));
        component->mEnabled = part.enabled;
        // The object takes ownership; the plan keeps a bare pointer for reading the fields and
        // resolving references.
        part.component = object->Attach(std::move(component));
    }
    for (const std::unique_ptr<ObjectPlan>& child : plan.children)
    {
        SceneObject* made = Make(*child);
        made->SetAbove(object);
        object->mChildren.push_back(made);
    }
    return object;
}

void TemplateBuilder::ReadFields()
{
    for (const std::unique_ptr<ObjectPlan>& plan : mPlans)
        ReadFields(*plan);
    for (const std::unique_ptr<ObjectPlan>& plan : mPlans)
        TellFieldsSet(*plan);
}

void TemplateBuilder::ReadFields(ObjectPlan& plan)
{
    // Children overwrite mCurrent, so an object's own parts are read before going down.
    mCurrent = &plan;
    for (ObjectPlan::Part& part : plan.parts)
        ReadFields(part);
    for (const std::unique_ptr<ObjectPlan>& child : plan.children)
        ReadFields(*child);
}

void TemplateBuilder::ReadFields(ObjectPlan::Part& part)
{
    for (size_t i = 0; i < part.records.size(); ++i)
        for (const auto& [name, value] : part.records[i]->members())
        {
            // A value that is stated anew isn't read: it may name what has been removed. Records are completed.
            const bool restated = std::any_of(part.records.begin() + static_cast<std::ptrdiff_t>(i) + 1, part.records.end(), [&](const PlacedData& later) {
                const Data* again = later->Find(name);
                return again && !(again->isRecord() && value.isRecord());
            });
            // Make has already applied "enabled" from the plan, so it isn't read as a field.
            if (!restated && name != "enabled")
                ReadField(*part.component, name, part.records[i].At(&value, name));
        }
}

void TemplateBuilder::TellFieldsSet(ObjectPlan& plan)
{
    for (ObjectPlan::Part& part : plan.parts)
        part.component->FieldsSet();
    for (const std::unique_ptr<ObjectPlan>& child : plan.children)
        TellFieldsSet(*child);
}

// "Child/Grandchild#BoxCollider 2"
EngineObject* TemplateBuilder::ResolveInTree(const std::string& path, const Wanted& wanted)
{
    // Without a mark, find gives npos and substr returns the whole path.
    const size_t mark = path.find('#');
    ObjectPlan* plan = Follow(path.substr(0, mark));
    if (!plan)
    {
        Fail("there is no object '" + path + "'");
        return nullptr;
    }
    if (mark != std::string::npos)
    {
        // A named component must fit itself; no other one on the object takes its place.
        const ObjectPlan::Part* part = plan->FindPart(path.substr(mark + 1));
        if (part && wanted.fits(part->component))
            return part->component;
    }
    else
    {
        // Without a named component the object itself comes first, then the first of its
        // components that fits.
        if (wanted.fits(plan->object))
            return plan->object;
        for (Component* component : plan->object->components())
            if (wanted.fits(component))
                return component;
    }
    Fail("there is no " + wanted.kind.name() + " at '" + path + "'");
    return nullptr;
}

ObjectPlan* TemplateBuilder::Follow(const std::string& path) const
{
    ObjectPlan* plan = mCurrent;
    std::vector<std::string> steps = Text::Split(path, "/");
    // After a leading slash the first step names a root plan, and the remaining steps go on from
    // there. Other paths start at the object being read.
    if (path.starts_with('/') && !steps.empty())
    {
        const auto root = std::find_if(mPlans.begin(), mPlans.end(), [&](const auto& p) { return p->name == steps.front(); });
        if (root == mPlans.end())
            return nullptr;
        plan = root->get();
        steps.erase(steps.begin());
    }
    for (const std::string& step : steps)
    {
        if (step != ".")
            plan = step == ".." ? plan->parent : plan->FindChild(step);
        // Tested after each step, since the next one would go through the pointer. A ".." where
        // there is no parent ends here too, and ResolveInTree reports it.
        if (!plan)
            return nullptr;
    }
    return plan;
}
