// TypeToPrefab.h
// A type of the pool: the templates of its variations, how many objects of each are made ahead, where
// and how they're kept. ObjectPoolTable.cpp writes one for each type.
#pragma once

#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/World/Environments/Environments.h"

class ObjectPool::TypeToPrefab
{
public:
    TypeToPrefab(ObjectType type, std::vector<std::string> assetNames) : mType(type), mAssetNames(std::move(assetNames)) {}
    // One that only data names.
    TypeToPrefab(const char* name, std::vector<std::string> assetNames);

    // What differs from the usual type, for the table.
    TypeToPrefab& From(const char* bundle);             // else "prefabs"
    TypeToPrefab& FromResources();                      // the names are paths then
    TypeToPrefab& Ahead(int instances);                 // else 1
    TypeToPrefab& Only(Environments environment);       // else everywhere
    TypeToPrefab& Global();                             // stays when the environment changes

    ObjectType type() const { return mType; }
    int instancesToLoad() const { return mInstancesToLoad; }
    ClassInfo saveGameType() const;                     // of the mark on each object
    int GetVariationCount() const { return static_cast<int>(mAssetNames.size()); }

    void LoadPrefabs();
    void UnloadPrefabs();
    SceneObject* prefab(int variation) const;           // none while not loaded, and where the bundle lacks it
    bool ShouldBeLoaded() const;                        // in the current environment
    bool ShouldBeReloaded() const;                      // its templates are of another variant than the bundle now

    // The whole table, in the order in which the pool walks it.
    static const std::vector<TypeToPrefab>& All();

private:
    SceneObject* Load(const std::string& name) const;

    ObjectType mType;
    std::vector<std::string> mAssetNames;               // variation 0 first
    std::string mAssetBundleName = "prefabs";           // none: the resources
    int mInstancesToLoad = 1;
    Environments mEnvironment = Environments::kUndefined;
    bool mGlobal = false;

    bool mIsLoaded = false;
    std::string mBundleVariantWhenLoaded;
    std::vector<Ref<SceneObject>> mPrefabs;
};
