/*
 * Chooses the bundle variants, then loads the bundles one after another. The constructor makes the
 * choice from single values in the save files, because the saved game itself isn't loaded yet.
 * Update then initialises the manager, unloads the old bundles, loads the listed ones and finally
 * sets up the material references.
 */
#include "Scripts/SaveGame/AsyncOperation_LoadAssetBundles.h"

#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/SaveGame/SaveGameDeserializer.h"
#include "Scripts/SaveGame/SaveGameFiles.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

static constexpr const char* mBundlesToLoad[] = { "scenes", "data", "shopitems", "prefabs", "particles", "particles_variants", "lookuptexturedata" };

AsyncOperation_LoadAssetBundles::AsyncOperation_LoadAssetBundles()
{
    const std::string local = SaveGameFiles::GetFilePath(SaveGameFiles::FILENAME_LOCAL_DATA, false);
    const std::string manager = SaveGameFiles::GetFilePath(SaveGameFiles::FILENAME_MANAGER, false);
    AssetBundleManager::instance()->AutoDetectDefinition(SaveGameDeserializer::TryGetValue<std::string>(local, "CurrentAssetBundleDefinition", ""));
    // kUndefined is the fallback when no environment was saved.
    const auto environment = SaveGameDeserializer::TryGetValue(manager, "CurrentEnvironment", Environments::kUndefined);
    AssetBundleManager::instance()->SetBundleType(EnvironmentsManager::GetAssetBundleTypeForEnvironment(environment));
}

Routine AsyncOperation_LoadAssetBundles::Update()
{
    AssetBundleManager& bundles = *AssetBundleManager::instance();
    co_await bundles.Initialze();
    progress = 0.1f;
    // Old bundles go before the loop asks for new ones.
    co_await bundles.UnloadBundles();
    progress = 0.2f;
    // Seven bundles share the range from 0.2 to 1, about 0.114 each. With two loaded and the third
    // half done, progress is 0.2 + 0.114 * 2.5, about 0.49.
    constexpr float kShare = 0.8f / std::size(mBundlesToLoad);
    for (size_t i = 0; i < std::size(mBundlesToLoad); ++i)
    {
        const std::shared_ptr<AsyncLoadOperation> operation = bundles.LoadBundle(mBundlesToLoad[i]);
        // The next bundle is requested only when this one is done.
        for (; !operation->isDone(); co_await NextFrame())
            progress = 0.2f + kShare * (static_cast<float>(i) + operation->progress);
    }
    bundles.SetupMaterialReference("materials", "matCloud", "spritesheets", "clouds");
    bundles.SetupMaterialReference("materials", "matShadowAtlas", "spritesheets", "shadows");
    bundles.SetupMaterialReference("materials", "PuddleMaterial", "spritesheets", "puddles");
    progress = 1;
}
