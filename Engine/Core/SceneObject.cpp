/*
 * Keeps the tree of scene objects, their components and the searches through them. An object
 * stands either among its parent's children or, without a parent, in SceneList, and its
 * transform's parent always follows its own. Create and SetParent settle these links first and
 * call Activation::Refresh last, so that activity is worked out from the finished tree. Searches
 * go depth first in child order and prefer objects that aren't marked for destruction.
 */
#include "Engine/Core/SceneObject.h"

#include "Engine/Core/Activation.h"
#include "Engine/Core/Behaviour.h"
#include "Engine/Core/ClassData.h"
#include "Engine/Core/SceneList.h"

#include <algorithm>

// Each object has a transform from the start, as its first component. SetAbove counts on that.
SceneObject::SceneObject() { mTransform = static_cast<Transform*>(Attach(std::make_unique<Transform>())); }

SceneObject::~SceneObject() = default;

SceneObject* SceneObject::Create(const std::string& name, SceneObject* parent)
{
    auto* object = new SceneObject;
    object->mName = name;
    object->SetAbove(parent);
    if (parent)
        parent->mChildren.push_back(object);
    else
        SceneList::Add(object);
    Activation::Refresh(object);
    return object;
}

// Ownership is given up only at the end, so a push_back that throws still frees the component.
// From then on the object holds a plain pointer.
Component* SceneObject::Attach(std::unique_ptr<Component> component)
{
    component->mObject = this;
    mComponents.push_back(component.get());
    const ClassData& data = *component->classInfo().data();
    ++data.living;
    if (As<Behaviour>(component.get()) && data.hasContactStays)
        mHearsContacts = true;
    return component.release();
}

Component* SceneObject::AddByClass(ClassInfo info)
{
    // The order matters: an empty info fails the first test, before its data is looked at. The
    // test also makes the static_cast below valid.
    if (!info.Is<Component>() || !info.data()->makeEngineObject)
        return nullptr;
    Component* component = Attach(std::unique_ptr<Component>(static_cast<Component*>(info.data()->makeEngineObject())));
    Activation::Added(component);
    return component;
}

void SceneObject::SetLayer(int layer, bool wholeSubtree)
{
    mLayer = layer;
    if (wholeSubtree)
        for (SceneObject* child : mChildren)
            child->SetLayer(layer, true);
}

void SceneObject::setActive(bool active)
{
    if (mActive == active)
        return;
    mActive = active;
    // While building, and in templates, only the switch is set.
    if (!mBuilding && !mTemplate)
        Activation::Refresh(this);
}

void SceneObject::SetParked(bool parked)
{
    mParked = parked;
    Activation::Refresh(this);
}

void SceneObject::KeepAcrossScenes()
{
    SetParent(nullptr);
    mKept = true;
}

// Leaves the object in neither list, so the caller has to place it again. mParent tells which list
// to leave and is cleared last.
void SceneObject::LeaveParent()
{
    if (mParent)
        std::erase(mParent->mChildren, this);
    else
        SceneList::Remove(this);
    SetAbove(nullptr);
}

void SceneObject::SetAbove(SceneObject* parent)
{
    mParent = parent;
    mTransform->mParent = parent ? parent->mTransform : nullptr;
}

void SceneObject::SetParent(SceneObject* parent, Keep keep)
{
    // IsBelow counts the object itself, so this refuses both itself and its descendants as a
    // parent. A ring would make the walks up and down the tree endless.
    if (parent == mParent || (parent && parent->IsBelow(this)) || mTransform->mEnding)      // the dying stay where they are
        return;
    // Read before the move, because these depend on the old parents.
    const Vector3 position = mTransform->position();
    const Quaternion rotation = mTransform->rotation();
    const Vector3 scale = mTransform->worldScale();

    LeaveParent();
    SetAbove(parent);
    if (parent)
        parent->mChildren.push_back(this);
    else
        SceneList::Add(this);
    mTransform->Touch();

    if (keep == Keep::World)
    {
        mTransform->setPosition(position);
        mTransform->setRotation(rotation);
        // World scale 2 below a parent of scale 4 gives a local 0.5. An axis on which the parent
        // has scale 0 gets 0 instead of a division by zero.
        const Vector3 above = parent ? parent->transform()->worldScale() : Vector3::one();
        mTransform->setLocalScale({ above.x == 0 ? 0 : scale.x / above.x, above.y == 0 ? 0 : scale.y / above.y, above.z == 0 ? 0 : scale.z / above.z });
    }
    Activation::Refresh(this);
}

bool SceneObject::IsBelow(const SceneObject* ancestor) const
{
    for (const SceneObject* object = this; object; object = object->mParent)
        if (object == ancestor)
            return true;
    return false;
}

namespace
{
// The first that fits; one that is marked for destruction only when there's no other.
struct FoundObject
{
    const SceneObject* live = nullptr;
    const SceneObject* marked = nullptr;

    void Take(const SceneObject* object)
    {
        // The reference picks the slot, and only the first object for each slot is kept.
        if (const SceneObject*& first = IsMarked(object) ? marked : live; !first)
            first = object;
    }
    SceneObject* result() const { return const_cast<SceneObject*>(live ? live : marked); }
};

// A live match ends the search. A marked one doesn't, as a live one may still follow.
template <class Fits> void SearchTree(const SceneObject* object, const Fits& fits, FoundObject& found)
{
    if (fits(object))
        found.Take(object);
    for (int i = 0; i < object->childCount() && !found.live; ++i)
        SearchTree(object->Child(i), fits, found);
}
}

// For "Arm/Hand" the steps are "Arm" (0 to 3) and "Hand" (4 to 8); then start is 9, past the size,
// and the loop ends. Each step settles on one child and never goes back to try another of the same
// name.
SceneObject* SceneObject::Find(const std::string& path) const
{
    const SceneObject* object = this;
    for (size_t start = 0; object && start <= path.size();)
    {
        const size_t end = std::min(path.find('/', start), path.size());
        const std::string_view step = std::string_view(path).substr(start, end - start);
        FoundObject found;
        for (const SceneObject* child : object->mChildren)
            if (!found.live && child->mName == step)
                found.Take(child);
        object = found.result();
        start = end + 1;
    }
    return const_cast<SceneObject*>(object);
}

SceneObject* SceneObject::FindNamed(const std::string& name) const
{
    FoundObject found;
    // The object itself doesn't count here, while FindTagged may return it.
    SearchTree(this, [&](const SceneObject* object) { return object != this && object->mName == name; }, found);
    return found.result();
}

SceneObject* SceneObject::FindTagged(const std::string& tag) const
{
    FoundObject found;
    SearchTree(this, [&](const SceneObject* object) { return object->mTag == tag; }, found);
    return found.result();
}

// The visitor must not add or remove components, as the list is being walked.
void SceneObject::VisitOwn(void* context, Visit visit) const
{
    for (Component* component : mComponents)
        if (!visit(context, component))
            return;
}

// False means that the visitor has ended the whole walk. A skipped inactive object returns true,
// so its subtree is left out but its siblings still get their turn.
bool SceneObject::VisitTree(Inactive inactive, void* context, Visit visit) const
{
    // A template's parts count by their own switches.
    if (inactive == Inactive::Skip && !(mTemplate ? mActive : mActiveInTree))
        return true;
    for (Component* component : mComponents)
        if (!visit(context, component))
            return false;
    for (const SceneObject* child : mChildren)
        if (!child->VisitTree(inactive, context, visit))
            return false;
    return true;
}
