/*
 * Keeps the list of root objects and a queue of scene loads, and searches the active part of the
 * trees. Load and LoadAsync only queue a request; PutIn, reached through SceneList, later asks the
 * registered source for the objects, ends the present roots that aren't kept if the mode is
 * Replace, then lists the new ones and refreshes them. Without a source a request fails. The
 * single searches walk gRoots depth first and fall back on something marked for destruction when
 * nothing else fits.
 */
#include "Engine/Core/Scenes.h"

#include "Engine/Core/Activation.h"
#include "Engine/Core/ClassData.h"
#include "Engine/Core/Destruction.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/SceneList.h"
#include "Engine/Core/Time.h"

#include <algorithm>

namespace
{
struct Request
{
    std::string name;
    Scenes::Mode mode;
    Operation operation;
};
std::vector<Request> gRequests;
std::vector<SceneObject*> gRoots;
std::string gActive;
bool gLoading = false;
Scenes::Source gSource = nullptr;
}

void Scenes::SetSource(Source source) { gSource = source; }
std::string Scenes::Active() { return gActive; }
bool Scenes::IsLoading() { return gLoading; }

Event<const std::string&, Scenes::Mode>& Scenes::OnLoaded()
{
    // Allocated once and never deleted, so it can still be used while other statics are destroyed
    // at exit.
    static auto* event = new Event<const std::string&, Mode>;
    return *event;
}

void Scenes::Load(const std::string& name, Mode mode) { LoadAsync(name, mode); }

Operation Scenes::LoadAsync(const std::string& name, Mode mode)
{
    gRequests.push_back({ name, mode, Operation() });
    return gRequests.back().operation;
}

// ---------------------------------------------------------------- The list

void SceneList::Add(SceneObject* object) { gRoots.push_back(object); }
void SceneList::Remove(SceneObject* object) { std::erase(gRoots, object); }
const std::vector<SceneObject*>& SceneList::Roots() { return gRoots; }

void SceneList::DestroyAll()
{
    gRequests.clear();                          // or the next start would find them
    Scenes::EndRoots(true);
    gRoots.clear();
}

void SceneList::PutInFinishedLoads() { Scenes::PutIn(); }

void Scenes::PutIn()
{
    std::vector<Request> requests;
    // Loads asked for during this loop land in the emptied gRequests and wait for the next call.
    // Looping over gRequests itself would break when a push_back moves its elements.
    requests.swap(gRequests);
    for (const Request& request : requests)
    {
        std::vector<SceneObject*> objects;
        std::string error = "No scene named " + request.name;
        // The source is asked before anything is torn down, so a name it can't supply leaves the
        // present scenes as they are. The preset error serves when there is no source.
        if (!gSource || !gSource(request.name, objects, error))
        {
            LogError(error);
            request.operation.Fail(error);
            continue;
        }
        gLoading = true;
        if (request.mode == Mode::Replace)
            EndPresentScenes(request.name);
        // Listed before Refresh, so that searches made while it runs walk over the new roots too.
        gRoots.insert(gRoots.end(), objects.begin(), objects.end());
        Activation::Refresh(objects);
        gLoading = false;
        request.operation.Finish();
        OnLoaded()(request.name, request.mode);
    }
}

// All at once. What their last hooks put into the scene goes as well.
void Scenes::EndRoots(bool keptToo)
{
    constexpr int kRounds = 10;                 // some hook may never stop making things
    for (int round = 0; round < kRounds; ++round)
    {
        // Gathered afresh in each round: a root made by a last hook in round 1 is ended in round
        // 2.
        std::vector<EngineObject*> ending;
        for (SceneObject* root : gRoots)
            if (keptToo || !root->mKept)
                ending.push_back(root);
        if (ending.empty())
            return;
        Destruction::Now(ending);
    }
}

void Scenes::EndPresentScenes(const std::string& next)
{
    // gActive changes only after this, so the last hooks of the old objects still read the old
    // name from Active().
    EndRoots(false);
    gActive = next;
    Time::MarkSceneLoad();
    Engine::RunPart(Engine::Part::kReplaced);
}

// ---------------------------------------------------------------- Searches

namespace
{
template <class Call> bool WalkActive(SceneObject* object, const Call& call)
{
    // An inactive object ends only its own branch, as nothing below it can be active in the tree:
    // true lets the walk go on with its siblings, while false stops it altogether.
    if (!object->activeInTree())
        return true;
    if (!call(object))
        return false;
    for (int i = 0; i < object->childCount(); ++i)
        if (!WalkActive(object->Child(i), call))
            return false;
    return true;
}

template <class Call> void WalkScenes(const Call& call)
{
    // The call must not add or remove roots, since that would invalidate the iterators of this
    // loop.
    for (SceneObject* root : gRoots)
        if (!WalkActive(root, call))
            return;
}

int CountTree(const SceneObject* object)
{
    int count = 1;
    for (int i = 0; i < object->childCount(); ++i)
        count += CountTree(object->Child(i));
    return count;
}

template <class Fits> SceneObject* FindActive(const Fits& fits)
{
    SceneObject* live = nullptr;
    SceneObject* marked = nullptr;
    WalkScenes([&](SceneObject* object) {
        if (!fits(object))
            return true;
        if (!IsMarked(object))
            live = object;
        else if (!marked)
            marked = object;
        return live == nullptr;
    });
    return live ? live : marked;
}
}

void Scenes::VisitActive(void* context, Visit visit)
{
    WalkScenes([&](SceneObject* object) {
        for (Component* component : object->components())
            if (!visit(context, component))
                return false;
        return true;
    });
}

Component* Scenes::FirstOfClass(ClassInfo exact)
{
    if (exact.data()->living == 0)              // many ask for managers that a small scene lacks
        return nullptr;
    Component* live = nullptr;
    Component* marked = nullptr;
    WalkScenes([&](SceneObject* object) {
        for (Component* component : object->components())
            if (component->classInfo() == exact)
                if (Component*& first = IsMarked(component) ? marked : live; !first)
                    first = component;
        return live == nullptr;
    });
    return live ? live : marked;
}

SceneObject* Scenes::Named(const std::string& name)
{
    return FindActive([&](const SceneObject* object) { return object->name() == name; });
}

SceneObject* Scenes::Tagged(const std::string& tag)
{
    return FindActive([&](const SceneObject* object) { return object->tag() == tag; });
}

// A copy, so a caller can create or destroy roots while going through it; SceneList::Roots hands
// out the list itself.
std::vector<SceneObject*> Scenes::Roots() { return gRoots; }

int Scenes::ObjectCount()
{
    int count = 0;
    for (const SceneObject* root : gRoots)
        count += CountTree(root);
    return count;
}
