/*
 * Turns the JSON catalogue of bundles into lookup tables and answers questions from them. Instance
 * reads and parses the file on first use, CreateFromSerializedData fills the tables from the
 * packages first and the manifests second, and the getters only look things up. A catalogue is
 * handed out only when it has been built in full, since a duplicate or a number out of range
 * throws on the way.
 */
#include "KZ.ContentManagement/BundleContent.h"

#include "Engine/Files/Data.h"
#include "Engine/Files/Files.h"
#include "KZ.ContentManagement/DLCUtil.h"

#include <limits>
#include <optional>
#include <stdexcept>

using namespace KZ::ContentManagement::AssetBundles;

namespace
{
template <class Map, class Key, class Value> void Add(Map& map, const Key& key, Value value)
{
    // emplace leaves an existing entry alone and returns false, so without this check the second
    // of two would vanish silently.
    if (!map.emplace(key, std::move(value)).second)
        throw std::runtime_error("The catalogue of bundles has something twice");
}

template <class Map, class Key> const typename Map::mapped_type* Find(const Map& map, const Key& key)
{
    const auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

template <class Whole> Whole ReadWhole(const Data& data)
{
    const double number = data.number();
    // Written as a negated range so that NaN, which fails both comparisons, is refused too. For
    // the CRC 4294967295 passes and -1 doesn't; a fraction is cut off, 2.7 giving 2.
    if (!(number >= std::numeric_limits<Whole>::min() && number <= std::numeric_limits<Whole>::max()))
        throw std::runtime_error("The catalogue of bundles has a number that is too large");
    return static_cast<Whole>(number);
}

std::vector<std::string> Texts(const Data& list)
{
    std::vector<std::string> texts;
    for (const Data& text : list.items())
        texts.push_back(text.text());
    return texts;
}
}

std::string BundleContent::Path() { return DLCUtil::StreamingAssetsPath() + "/AssetBundles/BundleContent.json"; }

const BundleContent& BundleContent::Instance()
{
    static std::optional<BundleContent> instance;
    if (!instance)
    {
        std::string text;
        if (!Files::ReadText(Path(), text))
            throw std::runtime_error("There is no catalogue of bundles at " + Path());
        instance = CreateFromSerializedData(Data::Parse(text, Path()));
    }
    return *instance;
}

BundleContent BundleContent::CreateFromSerializedData(const Data& data)
{
    BundleContent content;
    for (const Data& entry : data["dlcToBundleMapping"].items())
    {
        const int dlc = ReadWhole<int>(entry["dlc"]);
        const std::vector<std::string> names = Texts(entry["bundles"]);
        // A bundle belongs to one package: its name under a second one throws here.
        for (const std::string& name : names)
            Add(content.bundleToDlcMapping, name, dlc);
        Add(content.dlcToBundleMapping, dlc, names);
    }
    for (const Data& entry : data["manifests"].items())
    {
        const BundleManifest manifest{ entry["BundleName"].text(), ReadWhole<uint32_t>(entry["CRC"]), Texts(entry["Assets"]), Texts(entry["Guids"]), Texts(entry["Dependencies"]) };
        // GUIDs and assets are paired by position. Surplus GUIDs pass: they stay in the manifest,
        // but the loop below doesn't reach them.
        if (manifest.Guids.size() < manifest.Assets.size())
            throw std::runtime_error("Not all assets of " + manifest.BundleName + " have a GUID");
        for (size_t i = 0; i < manifest.Assets.size(); ++i)
        {
            Add(content.guidToPathMapping, manifest.Guids[i], manifest.Assets[i]);
            Add(content.assetToBundleMapping, manifest.Assets[i], manifest.BundleName);
        }
        content.bundles.push_back(manifest.BundleName);
        Add(content.manifests, manifest.BundleName, manifest);
    }
    return content;
}

const BundleManifest* BundleContent::GetManifest(const std::string& bundle) const { return Find(manifests, bundle); }
const std::vector<std::string>* BundleContent::GetBundlesForDLC(int dlc) const { return Find(dlcToBundleMapping, dlc); }

std::string BundleContent::GuidToAssetPath(const std::string& guid) const
{
    const std::string* path = Find(guidToPathMapping, guid);
    return path ? *path : "";
}

std::string BundleContent::GetBundleForAsset(const std::string& path) const
{
    const std::string* bundle = Find(assetToBundleMapping, path);
    return bundle ? *bundle : "";
}

int BundleContent::GetDLCForBundle(const std::string& bundle) const
{
    const int* dlc = Find(bundleToDlcMapping, bundle);
    // An unknown bundle gets the same answer as one of the game itself, whose number is 0.
    return dlc ? *dlc : 0;
}
