// ObjectPool.h
// Owns every object that comes and goes while the game runs: sheep, plants, props, pickups, effects.
// It makes them ahead from their templates, hands them out, takes them back and hands them out again.
//
// What the pool hands out is known by its type and its variation, the number of its template among
// those of the type. ObjectPoolTable.cpp lists them all.
#pragma once

#include "Engine/Core/ClassInfo.h"
#include "Engine/Core/Ref.h"
#include "Engine/Core/Routine.h"
#include "Engine/Maths/Quaternion.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

class AsyncLoadOperation;
class SceneObject;
class SaveGameObjectPool;

class ObjectPool
{
public:
    enum class ObjectType : int;                        // in ObjectTypes.h; none: ObjectType()

    // How far the pool is ready for use; its types are loaded and unloaded as the environment asks.
    enum class LoadingState
    {
        kNone = 0,
        kLoadPrefabs_01 = 1,
        kLoadPrefabs_02 = 2,
        kInitDictionaries = 3,
        kCreateObjects = 4,
        kFinalize = 5,
        kLoaded = 6,
    };

    static ObjectPool& GetInstance();
    static bool isInitialized();

    // ---- handing out and taking back
    // A new part of the pasture. Without a position the object keeps what it has.
    static SceneObject* Spawn(ObjectType type, std::optional<Vector3> position = {}, int variant = 0);
    // None when the type doesn't belong to the current environment. Without position or rotation the object
    // keeps what it has.
    SceneObject* GetObject(ObjectType type, int variant = 0, bool randomVariant = false, bool intoPasture = false,
        std::optional<Vector3> position = {}, std::optional<Quaternion> rotation = {});
    void PoolObject(SceneObject* object, ObjectType type, int variant, bool fromPasture);
    void TryToPoolObject(SceneObject* object, bool fromPasture);        // of the type on its mark; one without a mark is destroyed
    // All whose mark is of that class.
    template <class Mark = SaveGameObjectPool> void PoolAllObjects() { PoolAllObjects(ClassInfo::Of<Mark>()); }
    void PoolAllObjects(ClassInfo mark);

    // ---- what is part of the pasture now
    void AddObjectToObjectsInPasture(SceneObject* object, ObjectType type);
    int GetObjectCount(ObjectType type) const;
    // In the order in which they came; a copy, so that walkers may hand out and take back.
    std::vector<SceneObject*> GetObjectsInPasture(ObjectType type) const;
    int GetVariationCount(ObjectType type) const;
    void ProcessStartObjects();                         // takes in what designers put into the scene

    // ---- loading
    float Initialize(bool loadInstant);                 // one step; the progress, 1 at the end
    static void Reset();                                // forgets everything; the scene's end destroys the objects
    // Makes the types of the current environment and ends those of others.
    std::shared_ptr<AsyncLoadOperation> ReloadObjectPool();
    static Routine RemovedUnusedObjects();              // only ends them

    ~ObjectPool();

    class TypeToPrefab;                                 // where a type's templates come from
    static constexpr float MAX_TIME_TO_LOAD_PER_FRAME = 0.1f;       // real seconds

private:
    class AsyncOperation_ReloadObjectPool;
    struct Type;
    using Step = void (ObjectPool::*)(Type&);

    ObjectPool();
    float Init();
    void Validate() const;
    Type* Find(ObjectType type) const;

    void RestartWalk() { mWalked = 0; }
    float Walk(Step step);                              // on from where it stopped; the part that is done
    void CreateOrDestroy(Type& type);
    void DestroyUnused(Type& type);
    void AddObjects(Type& type);
    void DestroyObjects(Type& type);
    SceneObject* CreateObject(const Type& type, int variation);

    SceneObject* Take(Type& type, int variation);
    SceneObject* GetParentForType(ObjectType type);
    static void InitializeObject(SceneObject& object);
    static void Renew(SceneObject& object);
    static void Activate(SceneObject& object);
    void Deactivate(SceneObject& object);

    static std::unique_ptr<ObjectPool> mInstance;

    LoadingState mLoadingState = LoadingState::kNone;
    std::vector<std::unique_ptr<Type>> mTypes;          // in the order of the table
    size_t mWalked = 0;                                 // so many of them
    Ref<SceneObject> mRoot;                             // of what is handed out
    Ref<SceneObject> mDisabledRoot;                     // of what is parked
};
