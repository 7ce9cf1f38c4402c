// AssetBundleManager.h
// Loads the bundles that most of the game's content ships in, each after those it depends on, and
// answers assets by bundle and name.
//
// A bundle may exist in variants: by definition (what the device can bear: "data.sd"), or by definition
// and type (the season: "particles_variants.sd_winter"). Callers ask by the bare name.
#pragma once

#include "Engine/Assets/Assets.h"
#include "Engine/Core/Behaviour.h"
#include "Scripts/General/RuntimePlatform.h"

class AssetBundleConfiguration;
class AsyncLoadOperation;
class Material;
struct AssetBundleDefinition;

class AssetBundleManager : public Behaviour
{
public:
    static AssetBundleManager* instance();              // made on first use; lives as long as the program

    // ---- assets; T may be SceneObject for a template
    template <class T> T* GetAssetFromBundle(const std::string& bundleName, const std::string& assetName) const
    {
        Bundle* bundle = FindBundle(bundleName);
        T* asset = bundle ? bundle->Load<T>(assetName) : nullptr;
        if (bundle && !asset)
            ReportMissing(bundleName, assetName);
        return asset;
    }
    template <class T> std::vector<T*> GetAllAssetsFromBundle(const std::string& bundleName) const
    {
        Bundle* bundle = FindBundle(bundleName);
        return bundle ? bundle->LoadAll<T>() : std::vector<T*>();
    }
    // Gives a material its picture.
    void SetupMaterialReference(const std::string& materialBundle, const std::string& materialName, const std::string& textureBundle,
        const std::string& textureName) const;
    void SetupMaterialReference(Material* material, const std::string& textureBundle, const std::string& textureName) const;

    // ---- which variants are used
    const std::vector<const AssetBundleDefinition*>& GetSupportedDefinitions() const { return mSupportedDefinitions; }
    std::string GetDefinition() const;                  // the name of the current one; "" when there is none
    void SetDefinition(const std::string& name);
    // The one that was used last time if all went well then, else the best that the device supports.
    void AutoDetectDefinition(const std::string& loadedDefinition = "");
    const std::string& GetBundleType() const { return mBundleType; }
    void SetBundleType(const std::string& type) { mBundleType = type; }
    std::string bundleVariant() const;                  // "sd_winter"

    // ---- loading
    RoutineHandle Initialze();                          // the manifest: which bundles, variants and dependencies exist
    std::shared_ptr<AsyncLoadOperation> LoadBundle(const std::string& bundleName);
    RoutineHandle UnloadBundles();                      // with everything that came from them
    Routine ReloadBundles();                            // those whose variant is another one now

    // Keys are names as loaded, with the variant: "particles_variants.sd_winter".
    bool IsBundleLoaded(const std::string& key) const;
    std::string RemapVariantName(const std::string& bundleName) const;          // the key that a name stands for now
    std::string GetValidBundleName(const std::string& bundleName) const;        // the loaded key; "" and an error when there is none
    // Whether the loaded bundle, or one it depends on, carries another variant.
    bool BundleChanged(const std::string& bundleName, const std::string& bundleVariant) const;

    std::string pathToBundles() const;
    static std::string GetFolderForAssetBundle(RuntimePlatform platform);

private:
    class AsyncOperation_LoadAssetbundle;
    struct AssetBundleWithDependencies
    {
        std::string key;
        Ref<Bundle> assetbundle;
        std::vector<std::string> dependencies;          // their keys
    };
    static const ComponentClass<AssetBundleManager> registered;

    void LoadConfiguration();
    void SetDefinition(const AssetBundleDefinition& definition);
    Bundle* FindBundle(const std::string& bundleName) const;
    static void ReportMissing(const std::string& bundleName, const std::string& assetName);
    const AssetBundleWithDependencies* FindLoaded(const std::string& bundleName) const;
    std::vector<std::string> DependenciesOf(const std::string& bundleName) const;
    void UseVariant(const std::string& key);
    Routine LoadManifest();
    Routine UnloadAll();

    static Ref<AssetBundleManager> _instance;

    Ref<BundleManifest> manifest;
    std::vector<AssetBundleWithDependencies> bundles;   // in the order in which they were loaded
    Ref<AssetBundleConfiguration> mConfiguration;
    std::vector<const AssetBundleDefinition*> mSupportedDefinitions;
    const AssetBundleDefinition* mDefinition = nullptr;
    std::string mBundleType = "default";
};
