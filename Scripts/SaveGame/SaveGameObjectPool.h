// SaveGameObjectPool.h
// The pool's mark on each of its objects. A save keeps type and variation, and loading takes a
// new object of that kind from the pool.
#pragma once

#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/SaveGame/SaveGameObject.h"

class SaveGameObjectPool : public SaveGameObject
{
public:
    ObjectPool::ObjectType type{};
    int variation = 0;
    bool save = false;                  // whether the next save writes it
    bool isDirty = false;               // was handed out before: must be reset first

    bool isInitialized() const { return mIsInitialized; }
    void SetInitialized() { mIsInitialized = true; }

    SaveType GetObjectType() const override { return SaveType::kPoolObject; }
    std::string GetObjectIdentifier() const override;       // "kSheepAdult;2"
    bool SafeObject() const override { return save; }

    // The first active one with that id; none when there is none.
    static SceneObject* GetGameObjectByUniqueId(int64_t id);

private:
    static const ComponentClass<SaveGameObjectPool> registered;

    bool mIsInitialized = false;
};
