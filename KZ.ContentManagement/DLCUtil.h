// DLCUtil.h
// Packages of content, by number. The game itself is number 0; others would come from a store.
#pragma once

#include <string>
#include <vector>

namespace KZ::ContentManagement
{
enum class DLC
{
    BASE_GAME = 0,
};
}

namespace KZ::ContentManagement::Runtime
{
class IDLCStoreMapping
{
public:
    virtual ~IDLCStoreMapping() = default;
    virtual std::string GetDlcIdentifier(int dlc) const = 0;            // the store's name for it
    virtual bool IsDlcPreinstalled(int dlc) const = 0;                  // it comes with the program
};

class DLCStoreMapping
{
public:
    static std::string GetDlcIdentifier(int dlc) { return mapping().GetDlcIdentifier(dlc); }
    static bool IsDlcPreinstalled(int dlc) { return mapping().IsDlcPreinstalled(dlc); }

private:
    static const IDLCStoreMapping& mapping();
};
}

namespace KZ::ContentManagement::AssetBundles
{
// For a number that there isn't, these throw.
class IDlcInfo
{
public:
    virtual ~IDlcInfo() = default;
    virtual const std::vector<int>& FullDlcList() const = 0;
    virtual const std::vector<int>& RealDlcList() const = 0;            // without the game itself
    virtual std::string DlcNameInternal(int dlc) const = 0;
    virtual std::string DlcDisplayNameInternal(int dlc) const = 0;
    virtual std::string DlcBundlePrefixInternal(int dlc) const = 0;
    virtual std::string DlcAssetPathInternal(int dlc) const = 0;
};

class DLCUtil
{
public:
    enum class DLCInstallationType
    {
        ANY = 0,
        PREINSTALLED = 1,
        DOWNLOADED = 2,
    };

    static const std::vector<int>& DLCs(bool includeBaseGame) { return includeBaseGame ? dlcInfo().FullDlcList() : dlcInfo().RealDlcList(); }
    static bool IsBaseGame(int dlc) { return dlc == static_cast<int>(DLC::BASE_GAME); }
    static bool IsDLCInstalled(int dlc, DLCInstallationType installType);

    static std::string DLCName(int dlc) { return dlcInfo().DlcNameInternal(dlc); }
    static std::string DLCDisplayName(int dlc) { return dlcInfo().DlcDisplayNameInternal(dlc); }
    static std::string DLCBundlePrefix(int dlc) { return dlcInfo().DlcBundlePrefixInternal(dlc); }
    static std::string GetBundleName(int dlc, const std::string& bundle) { return DLCBundlePrefix(dlc) + bundle; }

    // Where assets lie in the project...
    static std::string DLCAssetPath(int dlc) { return dlcInfo().DlcAssetPathInternal(dlc); }
    static const std::string& DLCResourcePath(int dlc);
    static std::string GetFullAssetPath(int dlc, const std::string& relativePath) { return DLCAssetPath(dlc) + "/" + relativePath; }
    static std::string ResourceToAssetPath(const std::string& resourcePath, int dlc) { return DLCResourcePath(dlc) + "/" + resourcePath; }
    static std::string AssetToResourcePath(std::string assetPath);
    // ... and in the installed game. None for a package that isn't there.
    static std::string StreamingAssetsPath();
    static std::string DLCStreamingAssetsPath(int dlc, DLCInstallationType installType);

private:
    static const IDlcInfo& dlcInfo();
};
}
