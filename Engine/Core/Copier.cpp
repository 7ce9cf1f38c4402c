// Copy() of SceneObject.h.
#include "Engine/Core/Activation.h"
#include "Engine/Core/ClassData.h"
#include "Engine/Core/FieldTypes.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/SceneList.h"
#include "Engine/Core/SceneObject.h"

#include <unordered_map>

// Builds the copy of a tree: first all objects and components, then their fields, so that references
// between them can be carried over.
class Copier final : public CopyMap
{
public:
    // The passes must keep this order: fields are copied once the whole tree exists, so that
    // Copied() finds the counterpart of each reference into it. The result has no parent yet; the
    // Copy functions join it and then refresh its activation.
    SceneObject* Build(SceneObject* source)
    {
        SceneObject* copy = BuildTree(source);
        copy->mName += "(Clone)";
        for (const auto& [from, to] : mComponents)
            CopyFields(from, to);
        // A pass of its own, so that a component can read its neighbours in the copy with their
        // fields already filled in.
        for (const auto& [from, to] : mComponents)
            to->FieldsSet();
        return copy;
    }

    static void Join(SceneObject* copy, SceneObject* parent)
    {
        copy->SetAbove(parent);
        copy->mTransform->Touch();
        if (parent)
            parent->mChildren.push_back(copy);
        else
            SceneList::Add(copy);
    }

private:
    // Goes down the tree recursively. Position, rotation and scale are carried over here by hand,
    // since transforms are entered in mCopies but not in mComponents and so get no CopyFields.
    SceneObject* BuildTree(SceneObject* source)
    {
        auto* copy = new SceneObject;
        copy->mBuilding = true;
        copy->mName = source->mName;
        copy->mTag = source->mTag;
        copy->mLayer = source->mLayer;
        copy->mActive = source->mActive;
        copy->mTransform->setLocalPosition(source->mTransform->localPosition());
        copy->mTransform->setLocalRotation(source->mTransform->localRotation());
        copy->mTransform->setLocalScale(source->mTransform->localScale());
        mCopies.emplace(source, copy);
        mCopies.emplace(source->mTransform, copy->mTransform);

        // A new SceneObject already has its transform; attaching a copied one would give it two.
        for (Component* component : source->mComponents)
            if (component != source->mTransform)
                CopyComponent(component, copy);
        for (SceneObject* child : source->mChildren)
        {
            SceneObject* childCopy = BuildTree(child);
            childCopy->SetAbove(copy);
            copy->mChildren.push_back(childCopy);
        }
        return copy;
    }

    // A component whose class can't be made is logged and left out. It then has no entry in
    // mCopies, so copied references to it still lead to the original.
    void CopyComponent(Component* component, SceneObject* copy)
    {
        const ClassInfo info = component->classInfo();
        if (!info.data()->makeEngineObject)
            return LogError("A " + info.name() + " can't be copied: its class is not registered");
        Component* added = copy->Attach(std::unique_ptr<Component>(static_cast<Component*>(info.data()->makeEngineObject())));
        added->mEnabled = component->mEnabled;
        mCopies.emplace(component, added);
        mComponents.emplace_back(component, added);
    }

    // Only registered fields are carried over; other members keep what the constructor gave them.
    // The copier passes itself along so that field types can translate references through
    // Copied().
    void CopyFields(Component* from, Component* to)
    {
        for (const FieldData* field : from->classInfo().Fields())
            field->type->copy(field->In(from), field->In(to), *this);
    }

    // References inside the tree lead to the copies. Those to anything outside it, and null, come
    // back unchanged.
    EngineObject* Copied(EngineObject* original) const override
    {
        const auto found = mCopies.find(original);
        return found == mCopies.end() ? original : found->second;
    }

    std::unordered_map<const EngineObject*, EngineObject*> mCopies;
    std::vector<std::pair<Component*, Component*>> mComponents;
};

SceneObject* Copy(SceneObject* source)
{
    SceneObject* copy = Copier().Build(source);
    Copier::Join(copy, nullptr);
    Activation::Refresh(copy);
    return copy;
}

SceneObject* Copy(SceneObject* source, Vector3 position, Quaternion rotation, SceneObject* parent)
{
    SceneObject* copy = Copier().Build(source);
    Copier::Join(copy, parent);
    // These are world values, so they can be set only once the parent is known. Refresh comes
    // last, when the copy stands in its final place.
    copy->transform()->setPosition(position);
    copy->transform()->setRotation(rotation);
    Activation::Refresh(copy);
    return copy;
}

SceneObject* Copy(SceneObject* source, SceneObject* parent, Keep keep)
{
    SceneObject* copy = Copier().Build(source);
    // Read while the root has no parent, when its local numbers are also its world ones. With a
    // local position of (1,0,0) and a new parent at (5,0,0), unrotated and unscaled, Keep::World
    // leaves the copy at (1,0,0) and Keep::Local puts it at (6,0,0). The scale stays local either
    // way.
    const Vector3 position = copy->transform()->localPosition();
    const Quaternion rotation = copy->transform()->localRotation();
    Copier::Join(copy, parent);
    if (keep == Keep::World)
    {
        copy->transform()->setPosition(position);
        copy->transform()->setRotation(rotation);
    }
    Activation::Refresh(copy);
    return copy;
}
