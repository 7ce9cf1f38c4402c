/*
 * Finds the path and bundle behind a GUID, and loads scenes by GUID while a Use holds their
 * bundle.
 */
#include "KZ.ContentManagement/AssetReference.h"

#include <stdexcept>

using namespace KZ::ContentManagement::AssetBundles;

// The path must be declared before the bundle in the struct, since the second lookup uses the
// first.
AssetPlace::AssetPlace(const std::string& guid)
    : path(BundleContent::Instance().GuidToAssetPath(guid)), bundle(BundleContent::Instance().GetBundleForAsset(path))
{
    if (bundle.empty())
        throw std::runtime_error("No bundle has an asset with the GUID '" + guid + "'");
}

// Scenes are found by their names.
static std::string NameOf(const std::string& path)
{
    const size_t begin = path.rfind('/') + 1;
    return path.substr(begin, path.rfind('.') - begin);
}

void SceneReference::LoadScene(Scenes::Mode mode) const
{
    const AssetPlace place(guid);
    const AssetBundleManager::Use use(place.bundle);
    ResourceUtil::LoadScene(NameOf(place.path), mode);
}

// Gets the place by value, so the SceneReference needn't outlive the routine. An unknown GUID
// throws in LoadSceneAsync itself, before the routine starts.
static Routine LoadThenScene(AssetPlace place, Scenes::Mode mode)
{
    co_await AssetBundleManager::LoadAssetBundleAsync(place.bundle, AssetBundleLifecycleMode::REFERENCE_COUNTED);
    const AssetBundleManager::Use use(place.bundle);
    co_await ResourceUtil::LoadSceneAsync(NameOf(place.path), mode);
}

Routine SceneReference::LoadSceneAsync(Scenes::Mode mode) const { return LoadThenScene(AssetPlace(guid), mode); }
