// SceneObject.h
// Everything in a scene is one of these: a name, a place, children and components.
//
// A template is a scene object in an asset: it never runs, searches never find it, and
// Copy makes a living one of it.
#pragma once

#include "Engine/Core/Component.h"
#include "Engine/Core/Transform.h"
#include "Engine/Maths/Quaternion.h"

#include <memory>
#include <string>
#include <vector>

class SceneObject final : public EngineObject
{
public:
    // Active, at the origin, on layer 0, "Untagged"; in the active scene.
    static SceneObject* Create(const std::string& name, SceneObject* parent = nullptr);
    ~SceneObject() override;

    const std::string& name() const { return mName; }
    void setName(const std::string& name) { mName = name; }
    const std::string& tag() const { return mTag; }
    void setTag(const std::string& tag) { mTag = tag; }
    int layer() const { return mLayer; }
    void setLayer(int layer) { SetLayer(layer, false); }
    void SetLayer(int layer, bool wholeSubtree);

    bool active() const { return mActive; }                     // its own switch
    bool activeInTree() const { return mActiveInTree; }         // and those of all ancestors
    void setActive(bool active);

    Transform* transform() const { return mTransform; }
    SceneObject* parent() const { return mParent; }
    void SetParent(SceneObject* parent, Keep keep = Keep::World);
    int childCount() const { return static_cast<int>(mChildren.size()); }
    SceneObject* Child(int index) const { return mChildren[static_cast<size_t>(index)]; }
    bool IsBelow(const SceneObject* ancestor) const;            // or the same

    // Survives a load that replaces the scenes.
    void KeepAcrossScenes();
    // The engine passes over the whole subtree in drawing, contacts, queries, animators and particles.
    // Searches still see it: it's where returned objects wait.
    void SetParked(bool parked);
    bool isParked() const { return mParkedInTree; }             // by itself or an ancestor

    bool isTemplate() const { return mTemplate; }

    // Runs Created and Enabled inside the call when the object is active.
    template <class T> T* Add();
    Component* AddByClass(ClassInfo info);                      // none when it isn't a component that can be made

    const std::vector<Component*>& components() const { return mComponents; }

    // Accept a class, a base class or an interface. Single searches prefer what is not marked for destruction;
    // lists leave marked things out, unless the search starts on something marked.
    template <class T> T* Get() const;
    template <class T> T* GetExact() const;                     // not a derived class
    template <class T> std::vector<T*> GetAll() const;
    // The own object first, then depth first.
    template <class T> T* InChildren(Inactive inactive = Inactive::Skip) const;
    template <class T> std::vector<T*> AllInChildren(Inactive inactive = Inactive::Skip) const;
    template <class T> T* InParents() const;                    // the own object first, the nearest first
    template <class T> T* Only(Inactive inactive = Inactive::Include) const;    // none when there are two
    template <class T> T* GetOrAdd();

    SceneObject* Find(const std::string& path) const;           // "a/b": a child step each; inactive ones too
    SceneObject* FindNamed(const std::string& name) const;      // the first below it, inactive ones too
    SceneObject* FindTagged(const std::string& tag) const;      // the own object first, inactive ones too

private:
    friend class Activation;
    friend class Destruction;
    friend class Copier;
    friend class Scenes;
    friend class TemplateBuilder;
    friend class Component;
    friend class Contacts;

    SceneObject();
    Component* Attach(std::unique_ptr<Component> component);    // without any hook
    void LeaveParent();
    void SetAbove(SceneObject* parent);                         // the parent's list of children is the caller's

    using Visit = bool (*)(void* context, Component* component);            // false: stop
    // Shared by all templated searches.
    void VisitOwn(void* context, Visit visit) const;
    bool VisitTree(Inactive inactive, void* context, Visit visit) const;

    template <class T> struct First
    {
        T* live = nullptr;
        T* marked = nullptr;
        static bool Take(void* context, Component* component);
        T* result() const { return live ? live : marked; }
    };
    template <class T> struct List
    {
        std::vector<T*> found;
        bool marked = false;
        static bool Take(void* context, Component* component);
    };

    std::string mName;
    std::string mTag = "Untagged";
    int mLayer = 0;
    bool mActive = true;
    bool mActiveInTree = false;
    bool mTemplate = false;
    bool mMarked = false;
    bool mParked = false;               // its own switch
    bool mParkedInTree = false;
    bool mKept = false;
    bool mBuilding = false;             // being put together: no hook runs yet
    bool mHearsContacts = false;        // in every frame: it has had a behaviour with ContactStays
    Transform* mTransform = nullptr;
    SceneObject* mParent = nullptr;
    std::vector<SceneObject*> mChildren;
    std::vector<Component*> mComponents;
};

// A copy of the whole tree with the present values of all fields. References inside it point into
// the copy; handlers, routines and marks are not copied; the name gets "(Clone)" appended.
SceneObject* Copy(SceneObject* source);
SceneObject* Copy(SceneObject* source, Vector3 position, Quaternion rotation, SceneObject* parent = nullptr);
SceneObject* Copy(SceneObject* source, SceneObject* parent, Keep keep = Keep::Local);
template <class T> T* CopyOf(T* component) { return Copy(component->object())->template Get<T>(); }

// Marks an object with its children, or one component. It stays fully usable until the next sweep
// of the frame. Twice is harmless.
void Destroy(EngineObject* thing);
void DestroyNow(EngineObject* thing);
bool IsMarked(const EngineObject* thing);

#include "Engine/Core/SceneObjectSearch.h"
