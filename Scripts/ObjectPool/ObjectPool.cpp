/*
 * Lends out objects from queues, one queue for each variation of a type, and copies the template
 * when a queue is empty. Initialize is called until it returns 1: it fills mTypes from the table,
 * then walks over them to make the objects. GetObject takes an object, renews its mark and tells
 * its parts; PoolObject tells them again and parks it below mDisabledRoot. The mark, a
 * SaveGameObjectPool on the object, carries the type and variation that lead it back to its queue.
 * Loading, reloading and clearing share one position, mWalked, so two of these walks must not
 * overlap.
 */
#include "Scripts/ObjectPool/ObjectPool.h"

#include "Engine/Assets/Assets.h"
#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"
#include "Engine/Physics/Collider.h"
#include "Scripts/General/AsyncLoadOperation.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/World/PlaceableObject.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/ObjectPool/IResetable.h"
#include "Scripts/ObjectPool/TypeToPrefab.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/Pasture/PastureLimitCheck.h"

#include <algorithm>
#include <deque>
#include <stdexcept>

// One row of the table with its objects. An object that is handed out stands in none of the
// queues. If it was counted into the pasture it stays in inPasture even while its type is
// unloaded, since DestroyObjects leaves that list alone.
struct ObjectPool::Type
{
    explicit Type(const TypeToPrefab& prefabs) : prefabs(prefabs) {}

    using Parked = std::deque<Ref<SceneObject>>;

    // A copy of the table's row, because loading changes it. A new pool after Reset thus starts
    // from rows that hold no templates.
    TypeToPrefab prefabs;
    std::vector<Parked> parked;                         // a queue for each variation; none while the type isn't loaded
    // An object destroyed elsewhere leaves an empty Ref behind, so readers have to test each
    // entry.
    std::vector<Ref<SceneObject>> inPasture;

    // Goes by the number of queues, not by what is in them: a type whose objects are all handed
    // out still counts as loaded.
    bool isLoaded() const { return !parked.empty(); }
    std::string name() const { return NameOf(prefabs.type()); }
};

namespace
{
// New and returned objects are both put here, so one that is handed out without a position starts
// from this place.
constexpr Vector3 kParkingPlace = { 100, 100, 100 };

// The sort is stable, so parts of equal priority keep their order from AllInChildren: 0, 5, 5
// becomes 5, 5, 0 with highestFirst, and the two fives don't swap. The list is complete before the
// first part is told, so a part added by a callback isn't told in the same round.
std::vector<IPoolable*> ByPriority(const SceneObject& object, bool highestFirst)
{
    std::vector<IPoolable*> all = object.AllInChildren<IPoolable>();
    std::stable_sort(all.begin(), all.end(), [&](const IPoolable* a, const IPoolable* b) {
        return highestFirst ? a->GetPoolPriority() > b->GetPoolPriority() : a->GetPoolPriority() < b->GetPoolPriority();
    });
    return all;
}
}

std::unique_ptr<ObjectPool> ObjectPool::mInstance;
static const FrameHook stop(Engine::Part::kStop, 0, &ObjectPool::Reset);

// Defined here and not in the header, because destroying the unique_ptrs in mTypes needs the whole
// of Type.
ObjectPool::ObjectPool() = default;
ObjectPool::~ObjectPool() = default;

ObjectPool& ObjectPool::GetInstance()
{
    // Creating the pool loads nothing yet; GetObject finds no types until Initialize has run.
    if (!mInstance)
        mInstance.reset(new ObjectPool);
    return *mInstance;
}

void ObjectPool::Reset() { mInstance.reset(); }

bool ObjectPool::isInitialized() { return mInstance && mInstance->mLoadingState == LoadingState::kLoaded; }

ObjectPool::Type* ObjectPool::Find(ObjectType type) const
{
    // The pointer stays good as long as the pool lives: entries are only ever appended, and each
    // lies in its own allocation.
    for (const std::unique_ptr<Type>& entry : mTypes)
        if (entry->prefabs.type() == type)
            return entry.get();
    return nullptr;
}

// ---------------------------------------------------------------- Loading

float ObjectPool::Initialize(bool loadInstant)
{
    // A loaded pool must not reach Init, whose kLoaded case returns 0: with loadInstant the loop
    // below would never end.
    float progress = isInitialized() ? 1 : Init();
    while (loadInstant && progress < 1)
        progress = Init();
    return progress;
}

float ObjectPool::Init()
{
    switch (mLoadingState)
    {
    case LoadingState::kNone:
        mLoadingState = LoadingState::kLoadPrefabs_01;
        return 0;
    case LoadingState::kLoadPrefabs_01:
        for (const TypeToPrefab& prefabs : TypeToPrefab::All())
            mTypes.push_back(std::make_unique<Type>(prefabs));
        mLoadingState = LoadingState::kLoadPrefabs_02;
        return 0.1f;
    case LoadingState::kLoadPrefabs_02:
        // If this throws, the state stays where it is, and the next call checks again.
        Validate();
        mLoadingState = LoadingState::kInitDictionaries;
        return 0.2f;
    case LoadingState::kInitDictionaries:
        // Both roots must exist before the walk begins, since AddObjects hangs each new object
        // below mDisabledRoot.
        mDisabledRoot = SceneObject::Create("disabled_gameObjects");
        mDisabledRoot->SetParked(true);
        mRoot = SceneObject::Create("pooled_objects");
        RestartWalk();
        mLoadingState = LoadingState::kCreateObjects;
        return 0.4f;
    case LoadingState::kCreateObjects:
    {
        // Stays in this state for as many calls as the walk needs. With half the types done the
        // progress is 0.4 + 0.55 * 0.5 = 0.675. A finished walk gives 0.95, so the loop in
        // Initialize goes on to kFinalize.
        const float walked = Walk(&ObjectPool::CreateOrDestroy);
        if (walked >= 1)
            mLoadingState = LoadingState::kFinalize;
        return 0.4f + 0.55f * walked;
    }
    case LoadingState::kFinalize:
        mLoadingState = LoadingState::kLoaded;
        return 1;
    case LoadingState::kLoaded:
        break;
    }
    LogWarning("Undefined loading step in ObjectPool!");
    return 0;
}

// A type without variations would get no queues: it would never count as loaded, and Take would
// have no variation 0 to fall back on. All such types are collected first, so that one exception
// names them together.
void ObjectPool::Validate() const
{
    std::string missing;
    for (const std::unique_ptr<Type>& type : mTypes)
        if (type->prefabs.GetVariationCount() == 0)
            missing += "\n" + type->name();
    if (!missing.empty())
        throw std::logic_error("Make sure all objecttypes are adding at least one prefab path!\n" + missing);
}

// Handles at least one type, however slow.
float ObjectPool::Walk(Step step)
{
    // The time is looked at after a type is done, so one call may run past the limit by as long as
    // its last type takes.
    const double end = Time::RealNowExact() + MAX_TIME_TO_LOAD_PER_FRAME;
    while (mWalked < mTypes.size())
    {
        (this->*step)(*mTypes[mWalked++]);
        if (Time::RealNowExact() > end)
            break;
    }
    // With no types there is nothing to walk, and 1 ends the loops that wait for it; 0 / 0 would
    // not.
    return mTypes.empty() ? 1 : static_cast<float>(mWalked) / static_cast<float>(mTypes.size());
}

// Destroying comes first: a type whose bundle has changed loses its old templates here and gets
// new ones from AddObjects, which would otherwise return early because the type is still loaded.
void ObjectPool::CreateOrDestroy(Type& type)
{
    DestroyUnused(type);
    if (type.prefabs.ShouldBeLoaded())
        AddObjects(type);
}

void ObjectPool::DestroyUnused(Type& type)
{
    if (!type.prefabs.ShouldBeLoaded() || type.prefabs.ShouldBeReloaded())
        DestroyObjects(type);
}

void ObjectPool::AddObjects(Type& type)
{
    if (type.isLoaded())
        return;
    type.prefabs.LoadPrefabs();
    // One queue for each variation, even where its template is missing, so that a variation's
    // number is always its index.
    type.parked.resize(static_cast<size_t>(type.prefabs.GetVariationCount()));
    for (size_t variation = 0; variation < type.parked.size(); ++variation)
        for (int i = 0; i < type.prefabs.instancesToLoad(); ++i)
            if (SceneObject* object = CreateObject(type, static_cast<int>(variation)))
            {
                object->SetParent(mDisabledRoot);
                type.parked[variation].emplace_back(object);
            }
}

// Ends only the objects that wait in the pool: those that were handed out live on.
void ObjectPool::DestroyObjects(Type& type)
{
    for (const Type::Parked& queue : type.parked)
        for (const Ref<SceneObject>& object : queue)
            if (object)
                Destroy(object);
    // Without queues the type counts as unloaded: GetObject refuses it, and PoolObject destroys
    // what comes back.
    type.parked.clear();
    type.prefabs.UnloadPrefabs();
}

SceneObject* ObjectPool::CreateObject(const Type& type, int variation)
{
    // A missing template is no fatal error: AddObjects leaves the queue empty, and GetObject
    // returns null.
    SceneObject* prefab = type.prefabs.prefab(variation);
    if (!prefab)
    {
        LogInfo(Format("Prefab variation {0} for type {1} is null.", variation, type.name()));
        return nullptr;
    }
    SceneObject* object = Copy(prefab, Vector3::zero(), prefab->transform()->rotation());
    // OnCreated runs before the mark is added below, so parts can't rely on its type or variation
    // there.
    InitializeObject(*object);
    object->setActive(false);
    object->transform()->setPosition(kParkingPlace);

    // The class of the mark is chosen by the type, global or specific; PoolAllObjects can later
    // select by it.
    auto* mark = As<SaveGameObjectPool>(object->AddByClass(type.prefabs.saveGameType()));
    mark->type = type.prefabs.type();
    mark->variation = variation;
    // Keeps ProcessStartObjects from taking this object for one that was placed in the scene.
    mark->SetInitialized();
    return object;
}

void ObjectPool::InitializeObject(SceneObject& object)
{
    for (IPoolable* part : object.AllInChildren<IPoolable>())
        part->OnCreated();
}

// Makes the types of the current environment, a few in each frame, then frees what nobody uses any more.
class ObjectPool::AsyncOperation_ReloadObjectPool final : public AsyncLoadOperation
{
    Routine Update() override
    {
        for (float walked = 0; walked < 1; co_await NextFrame())
        {
            // Each round goes on where the last one stopped. The walk fills the first 0.8 of the
            // progress, and the unloading the rest: half unloaded gives 0.8 + 0.2 * 0.5 = 0.9.
            walked = GetInstance().Walk(&ObjectPool::CreateOrDestroy);
            progress = 0.8f * walked;
        }
        co_await NextFrame();
        for (const Operation unload = Assets::UnloadUnused(); !unload.isDone(); co_await NextFrame())
            progress = 0.8f + 0.2f * unload.progress();
        progress = 1;
    }
};

std::shared_ptr<AsyncLoadOperation> ObjectPool::ReloadObjectPool()
{
    // Without this a walk that ran to the end before would report 1 at once and change nothing.
    RestartWalk();
    return AsyncLoadOperation::Begin<AsyncOperation_ReloadObjectPool>();
}

Routine ObjectPool::RemovedUnusedObjects()
{
    GetInstance().RestartWalk();
    // Only DestroyUnused is run, so a type whose bundle has changed is emptied and not made again;
    // GetObject gives none of it until ReloadObjectPool has run.
    while (GetInstance().Walk(&ObjectPool::DestroyUnused) < 1)
        co_await NextFrame();
    co_await NextFrame();
    co_await NextFrame();
    Assets::UnloadUnused();
}

// ---------------------------------------------------------------- Handing out

SceneObject* ObjectPool::Spawn(ObjectType type, std::optional<Vector3> position, int variant)
{
    return GetInstance().GetObject(type, variant, false, true, position);
}

SceneObject* ObjectPool::GetObject(ObjectType type, int variant, bool randomVariant, bool intoPasture, std::optional<Vector3> position,
    std::optional<Quaternion> rotation)
{
    Type* entry = Find(type);
    if (!entry || !entry->isLoaded())
    {
        // Looked up for the log alone. The manager may be missing, hence the fallback to
        // kUndefined.
        const EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
        const Environments current = environments ? environments->CurrentEnvironment() : Environments::kUndefined;
        LogError(Format("Tried to load object type: {0} ({1}) in environment: {2}, but the list is null", NameOf(type), variant, NameOf(current)));
        return nullptr;
    }
    SceneObject* object = Take(*entry, randomVariant ? Random::Int(0, entry->prefabs.GetVariationCount()) : variant);
    if (!object)
        return nullptr;

    if (position)
        object->transform()->setPosition(*position);
    if (rotation)
        object->transform()->setRotation(*rotation);
    // Position, rotation and parent are set before the object becomes active and its parts hear
    // OnActivated, so they find it in its place.
    object->SetParent(GetParentForType(type));
    object->setActive(true);
    // Has to come before Activate: Reset puts a used object back to its beginnings, and would
    // otherwise undo what OnActivated has set up.
    Renew(*object);
    Activate(*object);
    // Added last, so during OnActivated this call hasn't yet counted the object among those in the
    // pasture.
    if (intoPasture)
        entry->inPasture.emplace_back(object);
    return object;
}

// A parked one, or a new one when none is left.
SceneObject* ObjectPool::Take(Type& type, int variation)
{
    const int count = type.prefabs.GetVariationCount();
    // A wrong number isn't refused but replaced by variation 0, which Validate has made sure of.
    if (variation < 0 || variation >= count)
    {
        LogInfo(Format("Trying to access element {0} of object \"{1}\", but the object only has {2} elements!", variation, type.name(),
            count));
        variation = 0;
    }
    Type::Parked& queue = type.parked[static_cast<size_t>(variation)];
    // Objects come back at the end and leave from the front, so the one parked longest goes first.
    // Entries whose object has died meanwhile are dropped on the way.
    while (!queue.empty())
    {
        SceneObject* object = queue.front();
        queue.pop_front();
        if (!object)
            continue;
        // Undoes the disabling in Deactivate. It can't tell which parts were disabled in the
        // template, so those have to switch themselves off again in Reset.
        for (Component* part : object->AllInChildren<Component>())
            if (As<Behaviour>(part) || As<Collider>(part))
                part->setEnabled(true);
        return object;
    }
    // The copy isn't destroyed when it comes back but joins the queue. With one object made ahead
    // and three out at once, two are copied here, and the queue holds three after all have
    // returned.
    return CreateObject(type, variation);
}

void ObjectPool::Activate(SceneObject& object)
{
    for (IPoolable* part : ByPriority(object, true))
        part->OnActivated();
}

// Before the components hear of it: one may decide in OnActivated that its object isn't saved.
void ObjectPool::Renew(SceneObject& object)
{
    auto* mark = object.Get<SaveGameObjectPool>();
    // Reads the old value and sets the new one in one step: Reset is called only if isDirty was
    // set before, not on a fresh copy's first way out.
    const bool usedBefore = std::exchange(mark->isDirty, true);
    mark->uniqueId = -1;
    mark->save = true;
    if (usedBefore)
        for (IResetable* part : object.AllInChildren<IResetable>())
            part->Reset();
}

// kSheepAdult lies below "sheep": the first word of its name.
SceneObject* ObjectPool::GetParentForType(ObjectType type)
{
    if (!mRoot)
        return nullptr;
    const std::string name = NameOf(type);
    // The search starts at index 2, behind the k and the first capital. In kSheepAdult it stops at
    // the A, index 6, and substr(1, 5) gives "Sheep". In kNone it finds no capital, end is the
    // length 5, and "None" remains. A name needs at least two letters.
    const size_t end = std::find_if(name.begin() + 2, name.end(), [](char letter) { return std::isupper(letter); }) - name.begin();
    const std::string group = Text::Lower(name.substr(1, end - 1));
    SceneObject* parent = mRoot->Find(group);
    return parent ? parent : SceneObject::Create(group, mRoot);
}

// ---------------------------------------------------------------- Taking back

void ObjectPool::PoolObject(SceneObject* object, ObjectType type, int variant, bool fromPasture)
{
    if (!object || IsMarked(object))
        return;
    // Without a mark the object never came from a queue; TryToPoolObject logs and destroys it, and
    // doesn't call back here.
    auto* mark = object->Get<SaveGameObjectPool>();
    if (!mark)
        return TryToPoolObject(object, fromPasture);

    // Sheep live on while their type is being loaded anew: there's no queue for them then.
    Type* entry = Find(type);
    // Unlike in Take, a variation out of range doesn't become 0: the object gets no queue and is
    // destroyed.
    const bool hasQueue = entry && variant >= 0 && static_cast<size_t>(variant) < entry->parked.size();
    Type::Parked* queue = hasQueue ? &entry->parked[static_cast<size_t>(variant)] : nullptr;
    // Already parked. A second entry would let the same object be handed out twice.
    if (queue && std::find(queue->begin(), queue->end(), object) != queue->end())
        return;

    if (fromPasture && entry)
        if (const auto found = std::find(entry->inPasture.begin(), entry->inPasture.end(), object); found != entry->inPasture.end())
            entry->inPasture.erase(found);
    // Renew turns this on again when the object is next handed out.
    mark->save = false;
    TutorialSystem::OnObjectRemoved(object);
    // Queued before its parts are told, so one that pools the object again from OnDeactivated is
    // stopped by the search above.
    if (queue)
        queue->emplace_back(object);
    else
        Destroy(object);
    Deactivate(*object);
}

void ObjectPool::Deactivate(SceneObject& object)
{
    // The parts hear of it while they are still enabled and the object is still in its old place.
    // Routines they start in answer are stopped below.
    for (IPoolable* part : ByPriority(object, false))
        part->OnDeactivated();
    object.SetParent(mDisabledRoot);
    object.transform()->setPosition(kParkingPlace);
    for (Behaviour* part : object.AllInChildren<Behaviour>())
    {
        part->setEnabled(false);
        part->StopAllRoutines();
        if (auto* touched = As<InputHandler>(part))
            touched->ReleaseAllInputs(false);
    }
}

void ObjectPool::TryToPoolObject(SceneObject* object, bool fromPasture)
{
    if (!object)
        return;
    if (const auto* mark = object->Get<SaveGameObjectPool>())
        return PoolObject(object, mark->type, mark->variation, fromPasture);
    LogInfo("Object could not be pooled: " + object->name());
    Destroy(object);
}

// An object that isn't in the pasture's list may pass with fromPasture set, since PoolObject
// erases only what it finds.
void ObjectPool::PoolAllObjects(ClassInfo mark)
{
    for (const SaveGameObjectPool* found : Scenes::All<SaveGameObjectPool>())
        if (found->classInfo().Is(mark))
            PoolObject(found->object(), found->type, found->variation, true);
}

// ---------------------------------------------------------------- The pasture

void ObjectPool::AddObjectToObjectsInPasture(SceneObject* object, ObjectType type)
{
    Type* entry = Find(type);
    if (!entry || !object)
        return;
    // A double entry would count twice in GetObjectCount, and PoolObject would remove only one of
    // the two.
    if (std::find(entry->inPasture.begin(), entry->inPasture.end(), object) != entry->inPasture.end())
        return LogWarning("Object is already in the pasture: " + object->name());
    entry->inPasture.emplace_back(object);
}

std::vector<SceneObject*> ObjectPool::GetObjectsInPasture(ObjectType type) const
{
    const Type* entry = Find(type);
    if (!entry)
    {
        LogWarning("type not found: " + NameOf(type));
        return {};
    }
    std::vector<SceneObject*> living;
    // Dead entries are skipped, not removed, so the list itself may be longer than the result.
    for (const Ref<SceneObject>& object : entry->inPasture)
        if (object)
            living.push_back(object);
    return living;
}

int ObjectPool::GetObjectCount(ObjectType type) const
{
    const Type* entry = Find(type);
    if (!entry)
        return 0;
    const auto isAlive = [](const Ref<SceneObject>& object) { return object.get() != nullptr; };
    return static_cast<int>(std::count_if(entry->inPasture.begin(), entry->inPasture.end(), isAlive));
}

int ObjectPool::GetVariationCount(ObjectType type) const
{
    const Type* entry = Find(type);
    return entry ? entry->prefabs.GetVariationCount() : 0;
}

void ObjectPool::ProcessStartObjects()
{
    // The types must be in mTypes before this runs: AddObjectToObjectsInPasture silently passes
    // over an unknown type, and a mark that is initialized isn't looked at again.
    for (SaveGameObjectPool* mark : Scenes::All<SaveGameObjectPool>())
    {
        if (mark->isInitialized())
            continue;
        // Gives a placed object both calls that a pooled one gets from CreateObject and GetObject.
        // Renew is left out, so the mark keeps its uniqueId and its save flag.
        InitializeObject(*mark->object());
        Activate(*mark->object());
        mark->SetInitialized();
        if (auto* placeable = mark->Get<PlaceableObject>())
            placeable->AdjustHeight();
        const auto* limits = mark->Get<PastureLimitCheck>();
        // An object without a PastureLimitCheck counts as inside.
        if (!limits || !limits->isOutsidePasture)
            AddObjectToObjectsInPasture(mark->object(), mark->type);
    }
}
