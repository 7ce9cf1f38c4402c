/*
 * Describes one type of the pool and holds its templates while it is loaded. Chained setters fill
 * in a row of the table. The pool then asks ShouldBeLoaded and ShouldBeReloaded, and calls
 * LoadPrefabs or UnloadPrefabs to match; between those two calls, prefab gives out the templates
 * by number.
 */
#include "Scripts/ObjectPool/TypeToPrefab.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/SaveGame/SaveGameObjectPoolGlobal.h"
#include "Scripts/SaveGame/SaveGameObjectPoolSpecific.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

using TypeToPrefab = ObjectPool::TypeToPrefab;

TypeToPrefab& TypeToPrefab::From(const char* bundle)
{
    mAssetBundleName = bundle;
    return *this;
}

TypeToPrefab& TypeToPrefab::FromResources() { return From(""); }

TypeToPrefab& TypeToPrefab::Ahead(int instances)
{
    mInstancesToLoad = instances;
    return *this;
}

TypeToPrefab& TypeToPrefab::Only(Environments environment)
{
    mEnvironment = environment;
    return *this;
}

TypeToPrefab& TypeToPrefab::Global()
{
    // Decides the class of the mark and nothing else; ShouldBeLoaded doesn't look at it.
    mGlobal = true;
    return *this;
}

ClassInfo TypeToPrefab::saveGameType() const
{
    return mGlobal ? ClassInfo::Of<SaveGameObjectPoolGlobal>() : ClassInfo::Of<SaveGameObjectPoolSpecific>();
}

// A missing template leaves its variation out, and the others keep their numbers.
void TypeToPrefab::LoadPrefabs()
{
    // A second run would append the same templates again behind the first.
    if (mIsLoaded)
        return;
    mIsLoaded = true;
    // Kept so that ShouldBeReloaded can tell later whether the bundle has changed since.
    mBundleVariantWhenLoaded = AssetBundleManager::instance()->bundleVariant();
    for (const std::string& name : mAssetNames)
        mPrefabs.emplace_back(Load(name));
}

SceneObject* TypeToPrefab::Load(const std::string& name) const
{
    const bool resource = mAssetBundleName.empty();
    SceneObject* found = resource ? Assets::Resource<SceneObject>(name)
                                  : AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>(mAssetBundleName, name);
    if (!found)
        LogError(resource ? "No prefab found at path: " + name : "No prefab found in assetBundle: " + mAssetBundleName + "/" + name);
    return found;
}

void TypeToPrefab::UnloadPrefabs()
{
    // Only lets go of the references; the pool calls Assets::UnloadUnused once its walk is over.
    mIsLoaded = false;
    mPrefabs.clear();
}

// The number isn't checked while loaded: it must lie from 0 to GetVariationCount() - 1, which Take
// and AddObjects keep to.
SceneObject* TypeToPrefab::prefab(int variation) const { return mIsLoaded ? mPrefabs[static_cast<size_t>(variation)].get() : nullptr; }

// Without the settings there is no game scene yet, and nothing to load for.
bool TypeToPrefab::ShouldBeLoaded() const
{
    if (!GlobalGameObjects::Config())
        return false;
    if (mEnvironment == Environments::kUndefined)
        return true;
    const EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
    // Without a manager no environment is current, so a type bound to one isn't loaded.
    return environments && environments->CurrentEnvironment() == mEnvironment;
}

bool TypeToPrefab::ShouldBeReloaded() const
{
    return mIsLoaded && !mAssetBundleName.empty() &&
           AssetBundleManager::instance()->BundleChanged(mAssetBundleName, mBundleVariantWhenLoaded);
}
