/*
 * Ends engine things in three steps: Mark notes them in gMarked, Sweep runs their last hooks and
 * ends them, and Free deletes them. In between they lie in gGraves, so a caller further up the
 * stack still has valid memory although every Ref already tests empty. DestroyNow skips the
 * marking but not the grave. Hooks may destroy, add or move things at almost any point, so lists
 * are walked as Refs and looked at again after each call.
 */
#include "Engine/Core/Destruction.h"

#include "Engine/Assets/Asset.h"
#include "Engine/Core/Activation.h"
#include "Engine/Core/Behaviour.h"
#include "Engine/Core/SceneObject.h"

#include <algorithm>
#include <utility>

namespace
{
std::vector<Ref<EngineObject>> gMarked;
std::vector<EngineObject*> gGraves;                     // ended, memory not yet given back
}

void Destroy(EngineObject* thing) { Destruction::Mark(thing); }
void DestroyNow(EngineObject* thing)
{
    if (thing)
        Destruction::Now({ thing });
}
bool IsMarked(const EngineObject* thing) { return Destruction::IsMarked(thing); }

// Objects and components carry a flag that stops a second entry; other things, such as assets, are
// searched for in the list.
void Destruction::Mark(EngineObject* thing)
{
    if (!thing || !Life::OfObject(thing).isAlive())
        return;
    if (auto* object = dynamic_cast<SceneObject*>(thing))
    {
        if (std::exchange(object->mMarked, true))
            return;
    }
    else if (auto* component = dynamic_cast<Component*>(thing))
    {
        if (std::exchange(component->mMarked, true))
            return;
    }
    else if (std::find(gMarked.begin(), gMarked.end(), thing) != gMarked.end())
        return;
    gMarked.push_back(thing);
}

// A component counts as marked with its object, and an object with any of its ancestors, though
// only the top one was entered in the list.
bool Destruction::IsMarked(const EngineObject* thing)
{
    if (gMarked.empty() || !thing)
        return false;
    const SceneObject* object = As<SceneObject>(thing);
    if (const Component* component = object ? nullptr : As<Component>(thing))
    {
        if (component->mMarked)
            return true;
        object = component->mObject;
    }
    for (; object; object = object->mParent)
        if (object->mMarked)
            return true;
    return false;
}

void Destruction::Sweep()
{
    // The hooks of one may end others, which then join this sweep; so may what runs when routines are cut off.
    size_t ended = 0;
    // Works in rounds: the hooks of all run before the first one ends, so they can still reach
    // each other. If A and B are marked and A's hook marks C, the first inner loop takes C in as
    // well; what is marked during End waits for the next round. Indices and copied Refs are used
    // because Mark may make the vector move its contents.
    while (ended < gMarked.size())
    {
        size_t seen = ended;
        for (; seen < gMarked.size(); ++seen)
            if (const Ref<EngineObject> thing = gMarked[seen])
                RunLastHooks(thing);
        for (; ended < seen; ++ended)
            if (const Ref<EngineObject> thing = gMarked[ended])
                End(thing);
    }
    gMarked.clear();
}

// The same two passes as a sweep, but over a fixed list: what the hooks mark here stays for the
// next Sweep.
void Destruction::Now(const std::vector<EngineObject*>& things)
{
    std::vector<Ref<EngineObject>> list(things.begin(), things.end());
    for (const Ref<EngineObject>& thing : list)
        if (thing)
            RunLastHooks(thing);
    for (const Ref<EngineObject>& thing : list)
        if (thing)
            End(thing);
}

// Runs from the top down, the object's own components before its children. Both lists are copied
// first because hooks may change them. A child that a hook has moved elsewhere is no longer below
// the guard and is spared.
void Destruction::RunLastHooks(EngineObject* thing)
{
    if (auto* component = dynamic_cast<Component*>(thing))
        return Activation::TakeOut(component);
    auto* object = dynamic_cast<SceneObject*>(thing);
    if (!object)
        return;
    const Ref<SceneObject> guard(object);
    const std::vector<Component*> components = object->mComponents;
    std::vector<Ref<Component>> own(components.begin(), components.end());
    for (const Ref<Component>& component : own)
        if (component)
            Activation::TakeOut(component);
    if (!guard)
        return;
    std::vector<Ref<SceneObject>> children(object->mChildren.begin(), object->mChildren.end());
    for (const Ref<SceneObject>& child : children)
        if (child && child->IsBelow(guard))
            RunLastHooks(child);
}

void Destruction::End(EngineObject* thing)
{
    if (auto* component = dynamic_cast<Component*>(thing))
        return EndComponent(component);
    if (auto* object = dynamic_cast<SceneObject*>(thing))
    {
        // Only the top of a tree has to leave its parent; EndTree detaches those below.
        object->LeaveParent();
        return EndTree(object);
    }
    Bury(thing);
}

// Its own last hooks may have done it already.
void Destruction::Bury(EngineObject* thing)
{
    // Without this test a thing could enter gGraves twice and be deleted twice.
    if (!Life::OfObject(thing).isAlive())
        return;
    thing->EndLife();
    gGraves.push_back(thing);
}

void Destruction::EndComponent(Component* component)
{
    Activation::TakeOut(component);                     // one that a last hook added
    if (auto* behaviour = dynamic_cast<Behaviour*>(component))
        while (!behaviour->mRoutines.empty())           // what they hold may start others when it goes
            behaviour->StopAllRoutines();
    // The loop in EndTree relies on this: each call shortens the list it is emptying.
    if (SceneObject* object = component->mObject)
        std::erase(object->mComponents, component);
    Bury(component);
}

void Destruction::EndTree(SceneObject* object)
{
    // What a last hook put below a dying object dies with it, with its own hooks.
    while (!object->mChildren.empty() || !object->mComponents.empty())
    {
        if (object->mChildren.empty())
        {
            EndComponent(object->mComponents.back());
            continue;
        }
        SceneObject* child = object->mChildren.back();
        RunLastHooks(child);
        // The hooks may have moved the child or put another behind it. Then nothing is detached,
        // and the loop starts over with whatever is last now.
        if (!object->mChildren.empty() && object->mChildren.back() == child)
        {
            object->mChildren.pop_back();
            child->SetAbove(nullptr);
            EndTree(child);
        }
    }
    Bury(object);
}

void Destruction::Free()
{
    while (!gGraves.empty())
    {
        // Destructors may bury more things. The swap keeps them out of the list being walked, and
        // the outer loop takes them next.
        std::vector<EngineObject*> graves;
        graves.swap(gGraves);
        for (EngineObject* thing : graves)
            delete thing;
    }
}

int Destruction::AssetCount()
{
    const std::vector<EngineObject*> all = Leftovers();
    return static_cast<int>(std::count_if(all.begin(), all.end(), [](const EngineObject* thing) { return dynamic_cast<const Asset*>(thing) && !IsMarked(thing); }));
}

void Destruction::FreeLeftovers()
{
    Free();
    // All end before the first is deleted, so that a destructor finds no Ref leading to a leftover
    // that is already gone.
    for (EngineObject* thing : Leftovers())
        thing->EndLife();
    for (EngineObject* thing : Leftovers())
        delete thing;
    gMarked.clear();
}
