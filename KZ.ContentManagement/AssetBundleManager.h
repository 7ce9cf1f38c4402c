// AssetBundleManager.h
// The newer framework's bundles: loaded after those they need, kept while somebody uses them. The game's own content comes
// through the AssetBundleManager of Scripts/General; both share what both have loaded.
#pragma once

#include "Engine/Assets/Assets.h"
#include "Engine/Graphics/Material.h"
#include "KZ.CoreFramework/AsyncOp.h"

#include <optional>

namespace KZ::ContentManagement::AssetBundles
{
enum class AssetBundleLifecycleMode
{
    MANUAL = 0,                 // stays until it's unloaded by name
    REFERENCE_COUNTED = 1,      // stays while something uses it
};

class AssetBundleManager
{
public:
    // The file among all installed packages. None or an exception when there is no such bundle.
    static std::optional<std::string> GetBundlePath(const std::string& bundleName, bool throwError);
    static std::string GetBundleInDirectory(const std::string& decoratedBundleName, const std::string& bundleDir) { return bundleDir + "/" + decoratedBundleName; }
    static bool AssetBundleExists(const std::string& bundleName) { return GetBundlePath(bundleName, false).has_value(); }

    // 'cacheInMemory' reads all its files at once, so that later loads don't wait for the disk.
    static void LoadAssetBundle(const std::string& bundleName, AssetBundleLifecycleMode lifecycleMode, bool cacheInMemory = false);
    static void LoadAssetBundles(const std::vector<std::string>& bundleNames, AssetBundleLifecycleMode lifecycleMode, bool cacheInMemory = false);
    static Routine LoadAssetBundleAsync(std::string bundleName, AssetBundleLifecycleMode lifecycleMode, bool cacheInMemory = false);
    static Routine LoadAssetBundlesAsync(std::vector<std::string> bundleNames, AssetBundleLifecycleMode lifecycleMode, bool cacheInMemory = false);
    static bool IsLoaded(const std::string& bundleName);

    static void AddReference(const std::string& bundleName);
    static void ReleaseReference(const std::string& bundleName);
    static void UnloadAssetBundle(const std::string& bundleName, bool destroyObjects);          // one that was loaded to stay
    static void UnloadUnusedBundles(bool destroyObjects);

    // An asset is named by its path in the project: "Assets/Resource/Cloud.prefab".
    template <class T> static T* LoadAsset(const std::string& bundleName, const std::string& assetPath) { return As<T>(LoadObject(bundleName, assetPath)); }
    template <class T> static std::shared_ptr<AsyncOp<T*>> LoadAssetAsync(const std::string& bundleName, const std::string& assetPath)
    {
        return NewAsyncOp<T*>([=](std::shared_ptr<AsyncOp<T*>> op) {
            return LoadObjectAsync(bundleName, assetPath, [op](EngineObject* asset) { op->Finish(As<T>(asset)); });
        });
    }
    template <class T> static std::vector<T*> LoadAllAssets(const std::string& bundleName)
    {
        const Use use(bundleName);
        return use.bundle().LoadAll<T>();
    }
    template <class T> static std::shared_ptr<AsyncOp<std::vector<T*>>> LoadAllAssetsAsync(const std::string& bundleName)
    {
        using Op = AsyncOp<std::vector<T*>>;
        return NewAsyncOp<std::vector<T*>>([=](std::shared_ptr<Op> op) { return WithBundle(bundleName, [=](Bundle& bundle) { op->Finish(bundle.LoadAll<T>()); }); });
    }

    // Every package brings one bundle of resources, which are found without naming the bundle.
    static void LoadResourceBundles();
    template <class T> static T* LoadResource(const std::string& resourcePath, const std::optional<std::string>& extension, std::optional<int> dlc = {})
    {
        if (extension)
            return As<T>(FindResource(resourcePath + *extension, dlc));
        for (const char* ending : { ".prefab", ".asset", ".mat" })
            if (std::string_view(ending) != ".mat" || std::is_same_v<T, Material>)
                if (T* found = LoadResource<T>(resourcePath, ending, dlc))
                    return found;
        return nullptr;
    }
    // All whose path begins so.
    template <class T> static std::vector<T*> LoadAllResources(const std::string& resourcePath, std::optional<int> dlc = {})
    {
        std::vector<T*> all;
        for (EngineObject* resource : FindResources(resourcePath, dlc))
            if (T* wanted = As<T>(resource))
                all.push_back(wanted);
        return all;
    }

    // Loads the bundle if need be, and holds it meanwhile.
    class Use
    {
    public:
        explicit Use(const std::string& bundleName);
        ~Use() { ReleaseReference(mName); }
        Use(const Use&) = delete;
        Use& operator=(const Use&) = delete;
        Bundle& bundle() const;

    private:
        std::string mName;
    };

private:
    struct State;
    class Loading;
    static State& Now();

    static EngineObject* LoadObject(const std::string& bundleName, const std::string& assetPath);
    static Routine LoadObjectAsync(std::string bundleName, std::string assetPath, std::function<void(EngineObject*)> take);
    static Routine WithBundle(std::string bundleName, std::function<void(Bundle&)> call);
    static std::optional<std::string> ResourceBundleOf(int dlc);
    static EngineObject* FindResource(const std::string& path, std::optional<int> dlc);
    static std::vector<EngineObject*> FindResources(const std::string& path, std::optional<int> dlc);
    static void UnloadAssetBundleInternal(const std::string& bundleName, bool destroyObjects);
};
}
