/*
 * Loads bundles after those they depend on, records who uses them and unloads the ones no longer
 * needed. All functions work on one shared State: a name is in loadingOperations while its load
 * runs, and moves to bundles when it succeeds. Assets are taken through a Use, which loads the
 * bundle if need be and counts a reference for as long as it lives. A count that falls to 0
 * unloads nothing by itself; that takes UnloadAssetBundle or UnloadUnusedBundles.
 * LoadResourceBundles has to run before resources are looked up.
 */
#include "KZ.ContentManagement/AssetBundleManager.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/SceneObject.h"
#include "KZ.ContentManagement/BundleContent.h"
#include "KZ.ContentManagement/DLCUtil.h"
#include "KZ.CoreFramework/RuntimeUtil.h"

#include <algorithm>
#include <set>
#include <stdexcept>

using namespace KZ::ContentManagement::AssetBundles;

struct AssetBundleManager::State
{
    struct Loaded
    {
        Ref<Bundle> bundle;
        // Not owned here. The unloading rounds read it for each loaded bundle, so it must stay
        // valid as long as the entry does.
        const BundleManifest* manifest = nullptr;
        int references = 0;                             // of those who use it right now
        std::vector<Bytes> data;                        // its files, when they were to be kept
    };
    struct Load
    {
        const BundleManifest* manifest = nullptr;
        std::string waitsFor;                           // the bundle that it needs next
    };
    std::map<std::string, Loaded> bundles;
    // Names in here count as used whatever their reference count. It's a set, so loading a bundle
    // twice as MANUAL still takes only one UnloadAssetBundle.
    std::set<std::string> manualBundles;
    std::map<std::string, Load> loadingOperations;

    bool IsWaitingFor(const std::string& bundle, const std::string& other) const;
    std::vector<std::pair<int, std::string>> resourceBundles;           // by package
};

AssetBundleManager::State& AssetBundleManager::Now() { return RuntimeUtil::Single<State>(); }

// Whether the load of 'bundle' waits for that of 'other', also by way of further ones.
bool AssetBundleManager::State::IsWaitingFor(const std::string& bundle, const std::string& other) const
{
    // Follows the chain of waitsFor: if A waits for B and B for C, then A waits for C as long as C
    // is still loading. The check before each wait in LoadAssetBundleAsync keeps the chain from
    // closing into a ring, which this loop could never leave.
    auto load = loadingOperations.find(bundle);
    while (load != loadingOperations.end() && load->first != other)
        load = loadingOperations.find(load->second.waitsFor);
    return load != loadingOperations.end();
}

// A bundle is in 'loadingOperations' as long as this lives, however the load ends.
class AssetBundleManager::Loading
{
public:
    // GetBundlePath throws for an unknown bundle before state() makes the entry, so a failed
    // search leaves nothing behind. The manifest is looked up by the file's name, with the
    // package's prefix, while the maps use the name that the caller gave.
    explicit Loading(const std::string& name) : path(*GetBundlePath(name, true)), mName(name)
    {
        state().manifest = BundleContent::Instance().GetManifest(path.substr(path.rfind('/') + 1));
    }
    ~Loading() { Now().loadingOperations.erase(mName); }
    Loading(const Loading&) = delete;
    Loading& operator=(const Loading&) = delete;

    State::Load& state() const { return Now().loadingOperations[mName]; }
    void Finish(Bundle* bundle, std::vector<Bytes> data) const
    {
        // Fail throws, and the destructor then removes the entry, so the bundle can be tried again
        // later.
        if (!bundle)
            Fail();
        // The count starts at 0: whoever wants to keep the bundle adds a reference after the load.
        Now().bundles[mName] = { bundle, state().manifest, 0, std::move(data) };
    }
    [[noreturn]] void Fail() const { throw std::runtime_error(Format("Failed loading AssetBundle {0} at path {1}!", mName, path)); }

    const std::string path;

private:
    std::string mName;
};

namespace
{
// Without a slash, npos + 1 wraps to 0 and the whole path is the name.
std::string NameIn(const std::string& path) { return path.substr(path.rfind('/') + 1); }

// The ending of an asset's file tells its class.
ClassInfo KindOf(const std::string& assetPath)
{
    if (assetPath.ends_with(".prefab"))
        return ClassInfo::Of<SceneObject>();
    if (assetPath.ends_with(".mat"))
        return ClassInfo::Of<Material>();
    if (assetPath.ends_with(".asset"))
        return ClassInfo::Of<DataAsset>();
    return ClassInfo::Of<TextAsset>();
}
}

// ---------------------------------------------------------------- Loading

std::optional<std::string> AssetBundleManager::GetBundlePath(const std::string& bundleName, bool throwError)
{
    const std::vector<std::string>& known = BundleContent::Instance().GetAllBundles();
    for (const int dlc : DLCUtil::DLCs(true))
    {
        // Bundles of packages that aren't installed are passed over, even if the catalogue knows
        // them.
        if (!DLCUtil::IsDLCInstalled(dlc, DLCUtil::DLCInstallationType::ANY))
            continue;
        const std::string name = Text::Lower(DLCUtil::DLCName(dlc));
        // For a package named "Winter", both "cloud" and "winter_cloud" lead to "winter_cloud".
        // The first installed package with a match wins, so the order of DLCs matters for names
        // without a prefix.
        const std::string decorated = bundleName.starts_with(name + "_") ? bundleName : name + "_" + bundleName;
        if (std::find(known.begin(), known.end(), decorated) != known.end())
            return GetBundleInDirectory(decorated, DLCUtil::DLCStreamingAssetsPath(dlc, DLCUtil::DLCInstallationType::ANY));
    }
    if (throwError)
        throw std::runtime_error("Could not find Bundle: " + bundleName);
    return {};
}

// False while a load is still running, as only Finish makes the entry.
bool AssetBundleManager::IsLoaded(const std::string& bundleName) { return Now().bundles.contains(bundleName); }

void AssetBundleManager::LoadAssetBundle(const std::string& bundleName, AssetBundleLifecycleMode lifecycleMode, bool cacheInMemory)
{
    State& state = Now();
    // A bundle that is already being loaded is skipped, which also ends the recursion when two
    // bundles need each other. If an asynchronous load is under way, this returns before the
    // bundle is there; Use checks for that.
    if (!state.loadingOperations.contains(bundleName) && !IsLoaded(bundleName))
    {
        const Loading loading(bundleName);
        // Dependencies get no reference count. What keeps them is the manifest of the bundle that
        // needs them, which UnloadUnusedBundles reads.
        for (const std::string& dependency : loading.state().manifest->Dependencies)
            LoadAssetBundle(dependency, AssetBundleLifecycleMode::REFERENCE_COUNTED, cacheInMemory);
        LogInfo("Loading Bundle: " + NameIn(loading.path));
        std::vector<Bytes> data;
        if (cacheInMemory)
            for (const std::string& file : Files::List(loading.path + "/", "", true))
                Files::Read(file, data.emplace_back());
        loading.Finish(Assets::LoadBundle(loading.path), std::move(data));
    }
    if (lifecycleMode == AssetBundleLifecycleMode::MANUAL)
        state.manualBundles.insert(bundleName);
}

void AssetBundleManager::LoadAssetBundles(const std::vector<std::string>& bundleNames, AssetBundleLifecycleMode lifecycleMode, bool cacheInMemory)
{
    for (const std::string& name : bundleNames)
        LoadAssetBundle(name, lifecycleMode, cacheInMemory);
}

// The texts are taken by value because the routine goes on after the caller's own may be gone.
Routine AssetBundleManager::LoadAssetBundleAsync(std::string bundleName, AssetBundleLifecycleMode lifecycleMode, bool cacheInMemory)
{
    State& state = Now();
    // Looks again each frame, as another waiter may have started the load first. If the other load
    // failed, the bundle is in neither map and this routine tries it itself.
    while (state.loadingOperations.contains(bundleName))
        co_await NextFrame();
    if (!IsLoaded(bundleName))
    {
        const Loading loading(bundleName);
        for (const std::string& dependency : loading.state().manifest->Dependencies)
        {
            // Say A and B need each other and A came first: A waits for B, so B finds A waiting
            // for it, skips it and finishes, and then A goes on. Without this B would wait for A
            // in the loop above, and neither would end.
            if (state.IsWaitingFor(dependency, bundleName))
                continue;                               // they need each other: whoever came last goes on
            // Must be set before the wait starts, since the loads begun by it check this chain.
            loading.state().waitsFor = dependency;
            co_await LoadAssetBundleAsync(dependency, AssetBundleLifecycleMode::REFERENCE_COUNTED, cacheInMemory);
            // Success is judged by whether the dependency is loaded now. Failing here also removes
            // this bundle's entry, so those who wait for it go on.
            if (!IsLoaded(dependency))
                loading.Fail();
        }
        loading.state().waitsFor.clear();
        LogInfo("Loading Bundle: " + NameIn(loading.path));
        std::vector<Bytes> data;
        if (cacheInMemory)
            for (const std::string& file : Files::List(loading.path + "/", "", true))
            {
                Files::Read(file, data.emplace_back());
                // One file per frame, so that a large bundle doesn't hold up a single frame with
                // all its reading.
                co_await NextFrame();
            }
        const Operation request = Assets::RequestBundle(loading.path);
        co_await request;
        loading.Finish(As<Bundle>(request.result()), std::move(data));
    }
    if (lifecycleMode == AssetBundleLifecycleMode::MANUAL)
        state.manualBundles.insert(bundleName);
}

Routine AssetBundleManager::LoadAssetBundlesAsync(std::vector<std::string> bundleNames, AssetBundleLifecycleMode lifecycleMode, bool cacheInMemory)
{
    // One after the other: the next load starts only when the one before has ended.
    for (const std::string& name : bundleNames)
        co_await LoadAssetBundleAsync(name, lifecycleMode, cacheInMemory);
}

// ---------------------------------------------------------------- Who uses what

void AssetBundleManager::AddReference(const std::string& bundleName)
{
    const auto found = Now().bundles.find(bundleName);
    // Only logged, not thrown, so a caller who depends on the reference has to check IsLoaded, as
    // Use does.
    if (found == Now().bundles.end())
        return LogError(Format("Cannot add reference for bundle '{0}'. It is not loaded", bundleName));
    ++found->second.references;
}

// The count can't fall below 0, and reaching 0 leaves the bundle loaded until the next round of
// unloading.
void AssetBundleManager::ReleaseReference(const std::string& bundleName)
{
    const auto found = Now().bundles.find(bundleName);
    if (found == Now().bundles.end())
        LogError(Format("Cannot release reference for bundle '{0}'. It is not loaded", bundleName));
    else if (found->second.references == 0)
        LogError(Format("Cannot release reference for bundle '{0}'. The reference count already is 0", bundleName));
    else
        --found->second.references;
}

void AssetBundleManager::UnloadAssetBundle(const std::string& bundleName, bool destroyObjects)
{
    State& state = Now();
    if (state.loadingOperations.contains(bundleName))
        return LogError(Format("Trying to unload assetbundle '{0}' while loading is still in progress", bundleName));
    // Only the manual mark is taken away here. The bundle itself stays if it has references or if
    // another one depends on it.
    if (state.manualBundles.erase(bundleName) == 0)
        return LogError(Format("Trying to unload assetbundle '{0}' but it was not loaded as a manual bundle", bundleName));
    UnloadUnusedBundles(destroyObjects);
}

// Bundles that only the unloaded ones needed go in the next round. A bundle that is being loaded keeps those that it needs.
void AssetBundleManager::UnloadUnusedBundles(bool destroyObjects)
{
    State& state = Now();
    // If A needs B and B needs C, and only A was marked, unloading A takes three rounds: A, then
    // B, then C. A fourth finds nothing and returns.
    for (;;)
    {
        std::set<std::string> used = state.manualBundles;
        for (const auto& [name, loaded] : state.bundles)
        {
            used.insert(loaded.manifest->Dependencies.begin(), loaded.manifest->Dependencies.end());
            if (loaded.references > 0)
                used.insert(name);
        }
        for (const auto& [name, load] : state.loadingOperations)
            used.insert(load.manifest->Dependencies.begin(), load.manifest->Dependencies.end());
        // Names are collected first because unloading erases from the map that is being walked.
        std::vector<std::string> unused;
        for (const auto& [name, loaded] : state.bundles)
            if (!used.contains(name))
                unused.push_back(name);
        if (unused.empty())
            return;
        for (const std::string& name : unused)
            UnloadAssetBundleInternal(name, destroyObjects);
    }
}

void AssetBundleManager::UnloadAssetBundleInternal(const std::string& bundleName, bool destroyObjects)
{
    LogInfo("Unloading AssetBundle " + bundleName);
    const auto found = Now().bundles.find(bundleName);
    // The entry is erased before Unload, so this copy keeps the bundle alive until then. The
    // lookup isn't checked, as the only caller passes names it has just found in the map.
    const Ref<Bundle> bundle = found->second.bundle;
    Now().bundles.erase(found);
    if (bundle)
        bundle->Unload(destroyObjects);
}

// ---------------------------------------------------------------- Assets

AssetBundleManager::Use::Use(const std::string& bundleName) : mName(bundleName)
{
    LoadAssetBundle(bundleName, AssetBundleLifecycleMode::REFERENCE_COUNTED);
    AddReference(bundleName);
    // Happens when an asynchronous load is still running. As the constructor throws, the
    // destructor doesn't run, so no reference is released that was never added.
    if (!IsLoaded(bundleName))
        throw std::runtime_error("Bundle " + bundleName + " is still being loaded");
}

// The reference held by this Use keeps the entry through UnloadUnusedBundles, so at() finds it.
Bundle& AssetBundleManager::Use::bundle() const { return *Now().bundles.at(mName).bundle; }

static EngineObject* Take(Bundle& bundle, const std::string& assetPath)
{
    // "Assets/Resource/Cloud.prefab" is asked for as "Cloud" with the class SceneObject; the
    // folder plays no part within the bundle.
    const std::string name = NameIn(assetPath);
    return bundle.LoadByClass(name.substr(0, name.rfind('.')), KindOf(assetPath));
}

EngineObject* AssetBundleManager::LoadObject(const std::string& bundleName, const std::string& assetPath)
{
    // The reference ends with this call. For the bundle to outlast the next unloading, the caller
    // needs a reference of its own or a MANUAL load.
    const Use use(bundleName);
    return Take(use.bundle(), assetPath);
}

Routine AssetBundleManager::WithBundle(std::string bundleName, std::function<void(Bundle&)> call)
{
    co_await LoadAssetBundleAsync(bundleName, AssetBundleLifecycleMode::REFERENCE_COUNTED);
    // If the load came to nothing, the routine ends without making the call.
    if (!IsLoaded(bundleName))
        co_return;
    const Use use(bundleName);
    call(use.bundle());
}

Routine AssetBundleManager::LoadObjectAsync(std::string bundleName, std::string assetPath, std::function<void(EngineObject*)> take)
{
    // The lambda keeps copies of the path and the callback, as it runs after this function has
    // returned.
    return WithBundle(std::move(bundleName), [assetPath, take](Bundle& bundle) { take(Take(bundle, assetPath)); });
}

// ---------------------------------------------------------------- Resources

void AssetBundleManager::LoadResourceBundles()
{
    State& state = Now();
    // The list is built anew, so this can be called again after a package was installed; bundles
    // already loaded aren't loaded twice.
    state.resourceBundles.clear();
    for (const int dlc : DLCUtil::DLCs(true))
    {
        if (!DLCUtil::IsDLCInstalled(dlc, DLCUtil::DLCInstallationType::ANY))
            continue;
        const std::string name = Text::Lower(DLCUtil::DLCName(dlc)) + "_assets_resources";
        // MANUAL, because FindResources reads the entry with at() and relies on it staying loaded.
        LoadAssetBundle(name, AssetBundleLifecycleMode::MANUAL);
        state.resourceBundles.emplace_back(dlc, name);
    }
}

// Of a package that isn't installed there are none.
std::optional<std::string> AssetBundleManager::ResourceBundleOf(int dlc)
{
    if (!DLCUtil::IsDLCInstalled(dlc, DLCUtil::DLCInstallationType::ANY))
        return {};
    for (const auto& [package, bundle] : Now().resourceBundles)
        if (package == dlc)
            return bundle;
    // An installed package that isn't in the list means that LoadResourceBundles hasn't run since
    // it was installed.
    throw std::out_of_range(Format("The resources of package {0} aren't loaded", dlc));
}

EngineObject* AssetBundleManager::FindResource(const std::string& path, std::optional<int> dlc)
{
    if (!dlc)
    {
        // Without a package, they are searched in the order in which they were loaded, and the
        // first hit wins.
        for (const auto& [package, bundle] : Now().resourceBundles)
            if (EngineObject* found = FindResource(path, package))
                return found;
        return nullptr;
    }
    const std::optional<std::string> bundle = ResourceBundleOf(*dlc);
    const std::string assetPath = DLCUtil::ResourceToAssetPath(path, *dlc);
    // The catalogue is asked first, so a path that isn't in this bundle gives null without a load
    // being tried.
    return bundle && BundleContent::Instance().GetBundleForAsset(assetPath) == *bundle ? LoadObject(*bundle, assetPath) : nullptr;
}

std::vector<EngineObject*> AssetBundleManager::FindResources(const std::string& path, std::optional<int> dlc)
{
    std::vector<EngineObject*> all;
    // The path is a plain prefix, not a folder: one that ends in "Cloud" also brings
    // "Cloud2.prefab". Packages that aren't installed add nothing, and assets that fail to load
    // are left out.
    for (const int package : dlc ? std::vector{ *dlc } : DLCUtil::DLCs(true))
        if (const std::optional<std::string> bundle = ResourceBundleOf(package))
            for (const std::string& asset : Now().bundles.at(*bundle).manifest->Assets)
                if (asset.starts_with(DLCUtil::ResourceToAssetPath(path, package)))
                    if (EngineObject* found = LoadObject(*bundle, asset))
                        all.push_back(found);
    return all;
}
