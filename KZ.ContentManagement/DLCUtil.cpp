/*
 * Answers where a package's assets lie and whether it's installed. The facts about packages come
 * from an IDlcInfo that is looked up by name at first use and then kept, paths are put together
 * from them, and the store manager is asked about what is installed.
 */
#include "KZ.ContentManagement/DLCUtil.h"

#include "Engine/Files/Files.h"
#include "KZ.CoreFramework/RuntimeUtil.h"
#include "KZ.CoreFramework/StoreManager.h"

#include <map>

using namespace KZ;
using namespace KZ::ContentManagement;
using AssetBundles::DLCUtil;

static constexpr char kAssembly[] = "KZ.ContentManagement.Generated.Internal.Runtime";

const Runtime::IDLCStoreMapping& Runtime::DLCStoreMapping::mapping()
{
    static std::unique_ptr<IDLCStoreMapping> cachedMapping;
    if (!cachedMapping)
        cachedMapping = RuntimeUtil::GetGeneratedRuntimeType<IDLCStoreMapping>("KZ.ContentManagement.Runtime.DLCStoreMapping", kAssembly);
    return *cachedMapping;
}

const AssetBundles::IDlcInfo& DLCUtil::dlcInfo()
{
    static std::unique_ptr<IDlcInfo> dlcInfoCached;
    if (!dlcInfoCached)
        dlcInfoCached = RuntimeUtil::GetGeneratedRuntimeType<IDlcInfo>("KZ.ContentManagement.AssetBundles.DlcInfo", kAssembly);
    return *dlcInfoCached;
}

const std::string& DLCUtil::DLCResourcePath(int dlc)
{
    static std::map<int, std::string> cachedDlcResourcePaths;
    // A map's entries stay where they are when others are added, so the reference handed out
    // remains valid. An empty text marks a path that isn't built yet.
    std::string& path = cachedDlcResourcePaths[dlc];
    if (path.empty())
        path = DLCAssetPath(dlc) + "/Resource";
    return path;
}

static void RemoveAll(std::string& text, const std::string& part)
{
    // Goes on searching where it has just cut. The part mustn't be empty: that would be found for
    // ever.
    for (size_t at = text.find(part); at != std::string::npos; at = text.find(part, at))
        text.erase(at, part.size());
}

std::string DLCUtil::AssetToResourcePath(std::string assetPath)
{
    // "Assets/Resource/Trees/prefTreeBag.prefab" becomes "Trees/prefTreeBag" when a package's
    // resource path is "Assets/Resource".
    RemoveAll(assetPath, ".prefab");
    RemoveAll(assetPath, ".asset");
    for (const int dlc : DLCs(true))
        RemoveAll(assetPath, DLCResourcePath(dlc) + "/");
    return assetPath;
}

// Without the slash at its end.
std::string DLCUtil::StreamingAssetsPath()
{
    const std::string& folder = Files::AssetsFolder();
    return folder.ends_with('/') ? folder.substr(0, folder.size() - 1) : folder;
}

std::string DLCUtil::DLCStreamingAssetsPath(int dlc, DLCInstallationType installType)
{
    return StoreManagerExtensions::GetDlcDataPath(StoreManager::Instance(), dlc, installType);
}

bool DLCUtil::IsDLCInstalled(int dlc, DLCInstallationType installType)
{
    return StoreManagerExtensions::GetDlcInstallState(StoreManager::Instance(), dlc, installType) == DlcInstallState::INSTALLED;
}
