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
        const BundleManifest* manifest = nullptr;
        int references = 0;                             // of those who use it right now
        std::vector<Bytes> data;                        // its files, when they were to be kept
    };
    std::map<std::string, Loaded> bundles;
    std::set<std::string> manualBundles;
    std::set<std::string> loadingOperations;
    std::vector<std::pair<int, std::string>> resourceBundles;           // by package
};

AssetBundleManager::State& AssetBundleManager::Now()
{
    static State state;
    static const EventToken end = RuntimeUtil::Quitting().Add([] { state = {}; });
    (void)end;
    return state;
}

namespace
{
std::string NameIn(const std::string& path) { return path.substr(path.rfind('/') + 1); }

// A name is in 'loadingOperations' as long as this lives, however the load ends.
class Loading
{
public:
    Loading(std::set<std::string>& names, const std::string& name) : mNames(names), mName(name) { mNames.insert(name); }
    ~Loading() { mNames.erase(mName); }

private:
    std::set<std::string>& mNames;
    std::string mName;
};

std::vector<Bytes> ReadAll(const std::string& folder)
{
    std::vector<Bytes> data;
    for (const std::string& path : Files::List(folder + "/", "", true))
        Files::Read(path, data.emplace_back());
    return data;
}

// What an asset is can be told from its ending.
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
        if (!DLCUtil::IsDLCInstalled(dlc, DLCUtil::DLCInstallationType::ANY))
            continue;
        const std::string name = Text::Lower(DLCUtil::DLCName(dlc));
        const std::string decorated = bundleName.starts_with(name + "_") ? bundleName : name + "_" + bundleName;
        if (std::find(known.begin(), known.end(), decorated) != known.end())
            return GetBundleInDirectory(decorated, DLCUtil::DLCStreamingAssetsPath(dlc, DLCUtil::DLCInstallationType::ANY));
    }
    if (throwError)
        throw std::runtime_error("Could not find Bundle: " + bundleName);
    return {};
}

bool AssetBundleManager::IsLoaded(const std::string& bundleName) { return Now().bundles.contains(bundleName); }

void AssetBundleManager::LoadAssetBundle(const std::string& bundleName, AssetBundleLifecycleMode lifecycleMode, bool cacheInMemory)
{
    State& state = Now();
    if (!state.loadingOperations.contains(bundleName) && !IsLoaded(bundleName))
    {
        const Loading loading(state.loadingOperations, bundleName);
        const std::string path = *GetBundlePath(bundleName, true);
        const BundleManifest* manifest = BundleContent::Instance().GetManifest(NameIn(path));
        for (const std::string& dependency : manifest->Dependencies)
            LoadAssetBundle(dependency, AssetBundleLifecycleMode::REFERENCE_COUNTED, cacheInMemory);
        LogInfo("Loading Bundle: " + NameIn(path));
        Bundle* bundle = Assets::LoadBundle(path);
        if (!bundle)
            throw std::runtime_error(Format("Failed loading AssetBundle {0} at path {1}!", bundleName, path));
        state.bundles[bundleName] = { bundle, manifest, 0, cacheInMemory ? ReadAll(path) : std::vector<Bytes>() };
    }
    if (lifecycleMode == AssetBundleLifecycleMode::MANUAL)
        state.manualBundles.insert(bundleName);
}

void AssetBundleManager::LoadAssetBundles(const std::vector<std::string>& bundleNames, AssetBundleLifecycleMode lifecycleMode, bool cacheInMemory)
{
    for (const std::string& name : bundleNames)
        LoadAssetBundle(name, lifecycleMode, cacheInMemory);
}

Routine AssetBundleManager::LoadAssetBundleAsync(std::string bundleName, AssetBundleLifecycleMode lifecycleMode, bool cacheInMemory)
{
    State& state = Now();
    while (state.loadingOperations.contains(bundleName))
        co_await NextFrame();
    if (!IsLoaded(bundleName))
    {
        const Loading loading(state.loadingOperations, bundleName);
        const std::string path = *GetBundlePath(bundleName, true);
        const BundleManifest* manifest = BundleContent::Instance().GetManifest(NameIn(path));
        for (const std::string& dependency : manifest->Dependencies)
            if (!state.loadingOperations.contains(dependency))          // else they need each other: whoever came first goes on
                co_await LoadAssetBundleAsync(dependency, AssetBundleLifecycleMode::REFERENCE_COUNTED, cacheInMemory);
        LogInfo("Loading Bundle: " + NameIn(path));
        const Operation request = Assets::RequestBundle(path);
        co_await request;
        auto* bundle = As<Bundle>(request.result());
        if (!bundle)
            throw std::runtime_error(Format("Failed loading AssetBundle {0} at path {1}!", bundleName, path));
        state.bundles[bundleName] = { bundle, manifest, 0, cacheInMemory ? ReadAll(path) : std::vector<Bytes>() };
    }
    if (lifecycleMode == AssetBundleLifecycleMode::MANUAL)
        state.manualBundles.insert(bundleName);
}

Routine AssetBundleManager::LoadAssetBundlesAsync(std::vector<std::string> bundleNames, AssetBundleLifecycleMode lifecycleMode, bool cacheInMemory)
{
    for (const std::string& name : bundleNames)
        co_await LoadAssetBundleAsync(name, lifecycleMode, cacheInMemory);
}

// ---------------------------------------------------------------- Who uses what

void AssetBundleManager::AddReference(const std::string& bundleName)
{
    const auto found = Now().bundles.find(bundleName);
    if (found == Now().bundles.end())
        return LogError(Format("Cannot add reference for bundle '{0}'. It is not loaded", bundleName));
    ++found->second.references;
}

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
    if (state.manualBundles.erase(bundleName) == 0)
        return LogError(Format("Trying to unload assetbundle '{0}' but it was not loaded as a manual bundle", bundleName));
    UnloadUnusedBundles(destroyObjects);
}

// What only the unloaded ones needed goes in the next round.
void AssetBundleManager::UnloadUnusedBundles(bool destroyObjects)
{
    State& state = Now();
    for (;;)
    {
        std::set<std::string> used = state.manualBundles;
        for (const auto& [name, loaded] : state.bundles)
        {
            used.insert(loaded.manifest->Dependencies.begin(), loaded.manifest->Dependencies.end());
            if (loaded.references > 0)
                used.insert(name);
        }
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
    const Ref<Bundle> bundle = found->second.bundle;
    Now().bundles.erase(found);
    if (bundle)
        bundle->Unload(destroyObjects);
}

// ---------------------------------------------------------------- Assets

AssetBundleManager::Use::Use(const std::string& bundleName) : mName(bundleName)
{
    LoadAssetBundle(bundleName, AssetBundleLifecycleMode::REFERENCE_COUNTED);
    if (!IsLoaded(bundleName))
        throw std::runtime_error("Bundle " + bundleName + " is still being loaded");
    AddReference(bundleName);
}

Bundle& AssetBundleManager::Use::bundle() const { return *Now().bundles.at(mName).bundle; }

static EngineObject* Take(Bundle& bundle, const std::string& assetPath)
{
    const std::string name = NameIn(assetPath);
    return bundle.LoadByClass(name.substr(0, name.rfind('.')), KindOf(assetPath));
}

EngineObject* AssetBundleManager::LoadObject(const std::string& bundleName, const std::string& assetPath)
{
    const Use use(bundleName);
    return Take(use.bundle(), assetPath);
}

Routine AssetBundleManager::WithBundle(std::string bundleName, std::function<void(Bundle&)> call)
{
    co_await LoadAssetBundleAsync(bundleName, AssetBundleLifecycleMode::REFERENCE_COUNTED);
    const Use use(bundleName);
    call(use.bundle());
}

Routine AssetBundleManager::LoadObjectAsync(std::string bundleName, std::string assetPath, std::function<void(EngineObject*)> take)
{
    return WithBundle(std::move(bundleName), [assetPath, take](Bundle& bundle) { take(Take(bundle, assetPath)); });
}

// ---------------------------------------------------------------- Resources

void AssetBundleManager::LoadResourceBundles()
{
    State& state = Now();
    state.resourceBundles.clear();
    for (const int dlc : DLCUtil::DLCs(true))
    {
        if (!DLCUtil::IsDLCInstalled(dlc, DLCUtil::DLCInstallationType::ANY))
            continue;
        const std::string name = Text::Lower(DLCUtil::DLCName(dlc)) + "_assets_resources";
        LoadAssetBundle(name, AssetBundleLifecycleMode::MANUAL);
        state.resourceBundles.emplace_back(dlc, name);
    }
}

EngineObject* AssetBundleManager::FindResource(const std::string& path, std::optional<int> dlc)
{
    for (const auto& [package, bundle] : Now().resourceBundles)
        if (!dlc || package == *dlc)
        {
            const std::string assetPath = DLCUtil::ResourceToAssetPath(path, package);
            if (BundleContent::Instance().GetBundleForAsset(assetPath) == bundle)
                if (EngineObject* found = LoadObject(bundle, assetPath))
                    return found;
        }
    return nullptr;
}

std::vector<EngineObject*> AssetBundleManager::FindResources(const std::string& path, std::optional<int> dlc)
{
    std::vector<EngineObject*> all;
    for (const auto& [package, bundle] : Now().resourceBundles)
        if (!dlc || package == *dlc)
            for (const std::string& asset : Now().bundles.at(bundle).manifest->Assets)
                if (asset.starts_with(DLCUtil::ResourceToAssetPath(path, package)))
                    if (EngineObject* found = LoadObject(bundle, asset))
                        all.push_back(found);
    return all;
}
