// SceneObjectSearch.h
// The templated half of SceneObject's searches. Include SceneObject.h instead.
#pragma once

#include "Engine/Core/Activation.h"
#include "Engine/Core/SceneObject.h"

// Serves the searches for a single component. Returning false ends the walk, which happens at the
// first unmarked match; a marked match is only remembered, and the first of them is the fallback
// in result(). Met in the order marked A, marked B, live C, the answer is C, and without C it is
// A.
template <class T> bool SceneObject::First<T>::Take(void* context, Component* component)
{
    auto& first = *static_cast<First*>(context);
    T* found = As<T>(component);
    if (!found)
        return true;
    if (!IsMarked(component))
    {
        first.live = found;
        return false;
    }
    if (!first.marked)
        first.marked = found;
    return true;
}

// The callers set list.marked from the object the search starts on, so a search from a marked
// object lists everything that fits. It returns true throughout, as a list needs the whole walk.
template <class T> bool SceneObject::List<T>::Take(void* context, Component* component)
{
    auto& list = *static_cast<List*>(context);
    if (list.marked || !IsMarked(component))
        if (T* found = As<T>(component))
            list.found.push_back(found);
    return true;
}

template <class T> T* SceneObject::Add()
{
    // A static in a template exists once for each T, so the class is made known at its first Add
    // and not again.
    static const bool known = Casting::Know(typeid(T), []() -> EngineObject* { return new T; });
    static_cast<void>(known);
    auto component = std::make_unique<T>();
    T* raw = component.get();
    Activation::Added(Attach(std::move(component)));
    return raw;
}

template <class T> T* SceneObject::Get() const
{
    First<T> first;
    VisitOwn(&first, &First<T>::Take);
    return first.result();
}

// Compares the dynamic type itself, so an object of a class derived from T is passed over.
template <class T> T* SceneObject::GetExact() const
{
    T* marked = nullptr;
    for (Component* component : mComponents)
    {
        if (typeid(*component) != typeid(T))
            continue;
        if (!IsMarked(component))
            return static_cast<T*>(component);
        if (!marked)
            marked = static_cast<T*>(component);
    }
    return marked;
}

template <class T> std::vector<T*> SceneObject::GetAll() const
{
    List<T> list{ {}, IsMarked(this) };
    VisitOwn(&list, &List<T>::Take);
    return std::move(list.found);
}

template <class T> T* SceneObject::InChildren(Inactive inactive) const
{
    First<T> first;
    VisitTree(inactive, &first, &First<T>::Take);
    return first.result();
}

template <class T> std::vector<T*> SceneObject::AllInChildren(Inactive inactive) const
{
    List<T> list{ {}, IsMarked(this) };
    VisitTree(inactive, &list, &List<T>::Take);
    return std::move(list.found);
}

template <class T> T* SceneObject::InParents() const
{
    for (const SceneObject* object = this; object; object = object->mParent)
        if (T* found = object->Get<T>())
            return found;
    return nullptr;
}

template <class T> T* SceneObject::Only(Inactive inactive) const
{
    // The list leaves out marked components unless this object is marked itself, so one live and
    // one marked match still count as one.
    const std::vector<T*> all = AllInChildren<T>(inactive);
    return all.size() == 1 ? all.front() : nullptr;
}

template <class T> T* SceneObject::GetOrAdd()
{
    T* found = Get<T>();
    return found ? found : Add<T>();
}

template <class T> T* Component::Get() const { return mObject->Get<T>(); }
template <class T> T* Component::InChildren(Inactive inactive) const { return mObject->InChildren<T>(inactive); }
template <class T> T* Component::InParents() const { return mObject->InParents<T>(); }
