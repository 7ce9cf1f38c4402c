// BundleContent.h
// The catalogue of bundles: which there are, what lies in each, and what each needs. It's read once.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <unordered_map>
#include <vector>

class Data;

namespace KZ::ContentManagement::AssetBundles
{
struct BundleManifest
{
    std::string BundleName;                             // also its file's
    uint32_t CRC = 0;
    std::vector<std::string> Assets;                    // paths, with their endings
    std::vector<std::string> Guids;                     // one for each of them
    std::vector<std::string> Dependencies;              // bundles that come before it, in their order
};

class BundleContent final
{
public:
    static const BundleContent& Instance();             // throws when the catalogue can't be read, and tries again the next time
    static BundleContent CreateFromSerializedData(const Data& data);        // throws when something is in it twice
    static std::string Path();

    const std::vector<std::string>& GetAllBundles() const { return bundles; }
    // None, an empty text or 0 for what there isn't.
    const BundleManifest* GetManifest(const std::string& bundle) const;
    std::string GuidToAssetPath(const std::string& guid) const;
    std::string GetBundleForAsset(const std::string& path) const;
    const std::vector<std::string>* GetBundlesForDLC(int dlc) const;
    int GetDLCForBundle(const std::string& bundle) const;

private:
    std::vector<std::string> bundles;
    std::unordered_map<std::string, std::string> guidToPathMapping;
    std::unordered_map<std::string, std::string> assetToBundleMapping;
    std::map<int, std::vector<std::string>> dlcToBundleMapping;
    std::unordered_map<std::string, int> bundleToDlcMapping;
    std::unordered_map<std::string, BundleManifest> manifests;
};
}
