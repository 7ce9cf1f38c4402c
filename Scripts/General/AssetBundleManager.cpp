/*
 * Loads asset bundles together with those they depend on, in the variant that suits the device.
 * Initialze should finish first, because without the manifest names aren't remapped and
 * dependencies aren't known. LoadBundle then starts an operation that picks the variant, loads the
 * dependencies and adds an entry to bundles. Lookups search that list by base name, so callers
 * needn't know the variant. After a change of definition, ReloadBundles replaces the entries whose
 * variant no longer fits.
 */
#include "Scripts/General/AssetBundleManager.h"

#include "Engine/Assets/AssetProblems.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Texture.h"
#include "Scripts/General/AssetBundleConfiguration.h"
#include "Scripts/General/AsyncLoadOperation.h"
#include "Scripts/General/Config.h"

#include <algorithm>

const ComponentClass<AssetBundleManager> AssetBundleManager::registered = ComponentClass<AssetBundleManager>("AssetBundleManager");
Ref<AssetBundleManager> AssetBundleManager::_instance;

namespace
{
// "particles_variants.sd_winter" consists of the bundle's own name and its variant.
std::string BaseName(const std::string& name) { return name.substr(0, name.find('.')); }
std::string VariantOf(const std::string& key)
{
    // Splits at the first dot, as BaseName does, so the two parts always belong together. A name
    // without a dot has an empty variant.
    const size_t dot = key.find('.');
    return dot == std::string::npos ? "" : key.substr(dot + 1);
}

std::string Loading(const char* what, const std::string& url) { return Format("BundleRequest Loading {0} file from \"{1}\"", what, url); }

void LogFailure(const char* what, const std::string& url, const Operation& request)
{
    LogError(Loading(what, url) + " failed. Result:Failed, Error: " + request.error());
}
}

// ---------------------------------------------------------------- Set-up

AssetBundleManager* AssetBundleManager::instance()
{
    // Made at the first request and kept when scenes change, since the list of loaded bundles has
    // to outlive them. The configuration is read before anyone gets the manager.
    if (!_instance)
    {
        SceneObject* object = SceneObject::Create("AssetBundleManager");
        object->KeepAcrossScenes();
        _instance = object->Add<AssetBundleManager>();
        _instance->LoadConfiguration();
    }
    return _instance;
}

void AssetBundleManager::LoadConfiguration()
{
    mConfiguration = Assets::Resource<AssetBundleConfiguration>("AssetBundles/AssetBundleConfiguration");
    // The supported definitions are pointers into mConfiguration, so that must stay as long as
    // they are used.
    if (mConfiguration)
        mSupportedDefinitions = mConfiguration->GetSupportedDefinitions(kCurrentPlatform);
    if (mSupportedDefinitions.empty())
        return LogError("No asset-bundle definition is supported on this device: only bundles without variants can be loaded");
    // Only a start: AutoDetectDefinition compares the others with it, and SetDefinition may
    // replace it.
    mDefinition = mSupportedDefinitions.front();
}

std::string AssetBundleManager::GetFolderForAssetBundle(RuntimePlatform platform)
{
    switch (platform)
    {
    case RuntimePlatform::kAndroid: return "Android";
    case RuntimePlatform::kIOS: return "iOS";
    case RuntimePlatform::kLinux: return "Linux";
    case RuntimePlatform::kOSX: return "OSX";
    case RuntimePlatform::kWindows: return "Windows";
    }
    return "";
}

// Ends with a slash, because callers append the file name directly.
std::string AssetBundleManager::pathToBundles() const { return Assets::BundleFolder() + GetFolderForAssetBundle(kCurrentPlatform) + "/"; }

// ---------------------------------------------------------------- Definitions

std::string AssetBundleManager::GetDefinition() const { return mDefinition ? mDefinition->name : ""; }
// Definition "sd" and type "winter" give "sd_winter".
std::string AssetBundleManager::bundleVariant() const { return GetDefinition() + "_" + mBundleType; }

void AssetBundleManager::SetDefinition(const AssetBundleDefinition& definition)
{
    // Only the address is kept, so the definition has to be one of those in mConfiguration and not
    // a temporary one.
    mDefinition = &definition;
    Config::SetCurrentAssetBundleDefinition(definition.name);
}

void AssetBundleManager::SetDefinition(const std::string& name)
{
    // Choosing the current definition again changes nothing, not even in Config. A name that isn't
    // supported leaves the current one in place.
    if (mDefinition && mDefinition->name == name)
        return;
    for (const AssetBundleDefinition* definition : mSupportedDefinitions)
        if (definition->name == name)
            return SetDefinition(*definition);
    LogError("Definition \"" + name + "\" not supported on this platform");
}

void AssetBundleManager::AutoDetectDefinition(const std::string& loadedDefinition)
{
    // The earlier definition is taken again only if the last load succeeded; one that may have
    // caused a failure isn't repeated just because it was used before.
    const bool servedWell = Config::LastLoadSuccessful() && !loadedDefinition.empty() && mConfiguration;
    const AssetBundleDefinition* last = servedWell ? mConfiguration->GetDefinition(loadedDefinition) : nullptr;
    if (last && last->IsSupportOnPlatform(kCurrentPlatform))
        return SetDefinition(*last);
    // SetDefinition moves mDefinition along, so each one is compared with the best so far. With
    // orders 0, 2 and 1, starting at the first, the second is taken and the third isn't. At equal
    // order the earlier one stays.
    for (const AssetBundleDefinition* definition : mSupportedDefinitions)
        if (!mDefinition || definition->order > mDefinition->order)
            SetDefinition(*definition);
}

// ---------------------------------------------------------------- Names

std::string AssetBundleManager::RemapVariantName(const std::string& bundleName) const
{
    if (!manifest)
        return bundleName;
    const std::vector<std::string> variants = manifest->Variants();
    // Tries the plain definition first, then the one with the type: for "ui" that is "ui.sd", then
    // "ui.sd_winter". A variant in the given name is ignored here, but if neither key is in the
    // manifest, the name comes back unchanged.
    for (const std::string& variant : { GetDefinition(), bundleVariant() })
    {
        const std::string key = BaseName(bundleName) + "." + variant;
        if (std::find(variants.begin(), variants.end(), key) != variants.end())
            return key;
    }
    return bundleName;
}

bool AssetBundleManager::IsBundleLoaded(const std::string& key) const
{
    return std::any_of(bundles.begin(), bundles.end(), [&](const AssetBundleWithDependencies& bundle) { return bundle.key == key; });
}

// The beginning of a name will do, but the whole name comes first: "particles" isn't "particles_variants".
const AssetBundleManager::AssetBundleWithDependencies* AssetBundleManager::FindLoaded(const std::string& bundleName) const
{
    // The result points into bundles and is valid only until an entry is added or removed, so it
    // should be used at once and not kept.
    const std::string base = BaseName(bundleName);
    for (const AssetBundleWithDependencies& bundle : bundles)
        if (BaseName(bundle.key) == base)
            return &bundle;
    for (const AssetBundleWithDependencies& bundle : bundles)
        if (bundle.key.starts_with(base))
            return &bundle;
    LogError("Can't get valid bundle name for: " + bundleName + ". The bundle is not loaded.");
    return nullptr;
}

std::string AssetBundleManager::GetValidBundleName(const std::string& bundleName) const
{
    const AssetBundleWithDependencies* bundle = FindLoaded(bundleName);
    return bundle ? bundle->key : "";
}

Bundle* AssetBundleManager::FindBundle(const std::string& bundleName) const
{
    const AssetBundleWithDependencies* bundle = FindLoaded(bundleName);
    return bundle ? bundle->assetbundle.get() : nullptr;
}

void AssetBundleManager::ReportMissing(const std::string& bundleName, const std::string& assetName)
{
    AssetProblems::Report("Bundle '" + bundleName + "'", "nothing of the wanted kind is called '" + assetName + "'");
}

bool AssetBundleManager::BundleChanged(const std::string& bundleName, const std::string& bundleVariant) const
{
    // Expects bundleName without a variant. The dependencies are asked in the same way, so a
    // bundle also counts as changed when only something below it has another variant. With an
    // empty bundleVariant, or for a bundle that isn't loaded, the answer is false.
    return std::any_of(bundles.begin(), bundles.end(), [&](const AssetBundleWithDependencies& bundle) {
        if (BaseName(bundle.key) != bundleName)
            return false;
        return (!bundleVariant.empty() && VariantOf(bundle.key) != bundleVariant)
            || std::any_of(bundle.dependencies.begin(), bundle.dependencies.end(),
                [&](const std::string& dependency) { return BundleChanged(BaseName(dependency), bundleVariant); });
    });
}

// ---------------------------------------------------------------- Assets

void AssetBundleManager::SetupMaterialReference(const std::string& materialBundle, const std::string& materialName,
    const std::string& textureBundle, const std::string& textureName) const
{
    SetupMaterialReference(GetAssetFromBundle<Material>(materialBundle, materialName), textureBundle, textureName);
}

void AssetBundleManager::SetupMaterialReference(Material* material, const std::string& textureBundle, const std::string& textureName) const
{
    if (material)
        material->setMainTexture(GetAssetFromBundle<Texture>(textureBundle, textureName));
}

// ---------------------------------------------------------------- Loading

RoutineHandle AssetBundleManager::Initialze() { return StartRoutine(LoadManifest()); }

Routine AssetBundleManager::LoadManifest()
{
    // The manifest's file is named like its folder, for example "Linux/Linux".
    const std::string url = pathToBundles() + GetFolderForAssetBundle(kCurrentPlatform);
    const Operation request = Assets::RequestBundle(url);
    co_await request;

    if (!request.error().empty())
        LogFailure("AssetBundleManifest", url, request);
    else if (auto* received = As<BundleManifest>(request.result()))
    {
        // The old manifest goes only once a new one has arrived, so a failed request leaves the
        // names and dependencies usable.
        if (manifest)
            Destroy(manifest);
        manifest = received;
    }
    else
        LogError(Loading("AssetBundleManifest", url) + " failed to load. (manifest == null)");
}

// Loads one bundle after those it depends on.
class AssetBundleManager::AsyncOperation_LoadAssetbundle final : public AsyncLoadOperation
{
public:
    AsyncOperation_LoadAssetbundle(AssetBundleManager* manager, std::string name) : mAssetBundleManager(manager), mBundleName(std::move(name)) {}

private:
    Routine Update() override
    {
        // The key is fixed at the start and used to the end, even if the definition changes while
        // the dependencies load.
        const std::string key = mAssetBundleManager->RemapVariantName(mBundleName);
        if (!mAssetBundleManager->IsBundleLoaded(key))
        {
            co_await StartOnManager(LoadDependencies());
            // Bundles that are already loaded are pointed to this variant before its own file is
            // requested.
            mAssetBundleManager->UseVariant(key);
        }
        // A dependency may have needed it too.
        if (!mAssetBundleManager->IsBundleLoaded(key))
            co_await StartOnManager(LoadFile(key));
        // Reached after a failure too, so it tells that the work is over, not that the bundle is
        // there.
        progress = 1;
    }

    Routine LoadDependencies()
    {
        const std::vector<std::string> names = mAssetBundleManager->DependenciesOf(mBundleName);
        // The dependencies share the first half of the progress. With four of them each gets
        // 0.125; when the third is half loaded, the progress is 2 * 0.125 + 0.5 * 0.125 = 0.3125.
        const float part = 0.5f / static_cast<float>(names.size());
        for (const std::string& name : names)
        {
            // Has to be worked out before the push_back below, so that it counts just the
            // dependencies already finished.
            const float before = static_cast<float>(mDependencies.size()) * part;
            mDependencies.push_back(mAssetBundleManager->RemapVariantName(name));
            for (const auto operation = mAssetBundleManager->LoadBundle(name); !operation->isDone(); co_await NextFrame())
                progress = before + operation->progress * part;
        }
    }

    // The key is taken by value, because the routine goes on over several frames and needs a copy
    // of its own.
    Routine LoadFile(std::string key)
    {
        const std::string url = mAssetBundleManager->pathToBundles() + key;
        const Operation request = Assets::RequestBundle(url);
        // The file fills the progress from 0.5 to 0.99: half of it gives 0.745. Update adds the
        // rest at the end.
        for (; !request.isDone(); co_await NextFrame())
            progress = 0.5f + request.progress() * 0.49f;

        auto* bundle = As<Bundle>(request.result());
        if (!request.error().empty())
            LogFailure("AssetBundle", url, request);
        else if (!bundle)
            LogError(Loading("AssetBundle", url) + " failed: it holds no bundle");
        else
        {
            LogInfo(Loading("AssetBundle", url) + " Success.");
            // An entry is made only on success. After a failure the key still counts as not
            // loaded, and another LoadBundle requests it again.
            mAssetBundleManager->bundles.push_back({ key, bundle, mDependencies });
        }
        LogInfo("Finished loading " + key);
    }

    AssetBundleManager* mAssetBundleManager;
    std::string mBundleName;
    std::vector<std::string> mDependencies;             // as they were loaded
};

std::shared_ptr<AsyncLoadOperation> AssetBundleManager::LoadBundle(const std::string& bundleName)
{
    return AsyncLoadOperation::Begin<AsyncOperation_LoadAssetbundle>(this, bundleName);
}

std::vector<std::string> AssetBundleManager::DependenciesOf(const std::string& bundleName) const
{
    // Without a manifest a bundle is loaded as if it depended on nothing.
    return manifest ? manifest->Dependencies(bundleName) : std::vector<std::string>();
}

// The loaded bundles that depend on any variant of it depend on this one from now on.
void AssetBundleManager::UseVariant(const std::string& key)
{
    if (VariantOf(key).empty())
        return;
    // If "ui.hd" is loaded in place of "ui.sd", a bundle that listed "ui.sd" now lists "ui.hd".
    // BundleChanged follows these lists, so they must name the variant in use.
    for (AssetBundleWithDependencies& bundle : bundles)
        for (std::string& dependency : bundle.dependencies)
            if (BaseName(dependency) == BaseName(key))
                dependency = key;
}

// ---------------------------------------------------------------- Unloading

RoutineHandle AssetBundleManager::UnloadBundles() { return StartRoutine(UnloadAll()); }

Routine AssetBundleManager::UnloadAll()
{
    // The routine waits a frame after each bundle, and the list may change meanwhile, so it goes
    // through a copy.
    const std::vector<AssetBundleWithDependencies> all = bundles;
    for (const AssetBundleWithDependencies& bundle : all)
    {
        if (bundle.assetbundle)
            bundle.assetbundle->Unload(true);
        co_await NextFrame();
    }
    bundles.clear();
}

Routine AssetBundleManager::ReloadBundles()
{
    std::vector<std::string> names;
    // Goes backwards, so that erasing an entry doesn't shift those still to be visited.
    for (size_t i = bundles.size(); i-- > 0;)
    {
        const std::string variant = VariantOf(bundles[i].key);
        // An underscore marks a variant with a type, so a definition's own name must not contain
        // one. When the definition changes from "sd" to "hd" and the type is "winter", "ui.sd" is
        // replaced by "ui.hd" and "particles.sd_winter" by "particles.hd_winter". Bundles without
        // a variant stay loaded.
        const std::string wanted = variant.find('_') == std::string::npos ? GetDefinition() : bundleVariant();
        if (variant.empty() || variant == wanted)
            continue;
        names.push_back(BaseName(bundles[i].key) + "." + wanted);
        if (bundles[i].assetbundle)
            bundles[i].assetbundle->Unload(true);
        bundles.erase(bundles.begin() + static_cast<std::ptrdiff_t>(i));
    }
    // Loading begins only after all outdated bundles are unloaded, and one bundle is finished
    // before the next starts.
    for (const std::string& name : names)
        for (const auto operation = LoadBundle(name); !operation->isDone();)
            co_await NextFrame();
}
