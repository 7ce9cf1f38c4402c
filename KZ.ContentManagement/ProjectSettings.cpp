// The facts of this project, for the newer framework. Another game brings its own under the same names.
#include "KZ.ContentManagement/DLCUtil.h"
#include "KZ.ContentManagement/RuntimeSettings.h"
#include "KZ.ContentManagement/RuntimeSettingsAndroid.h"
#include "KZ.ContentManagement/VersionControl.h"
#include "KZ.CoreFramework/RuntimeUtil.h"

#include <stdexcept>

namespace KZ::ContentManagement
{
namespace
{
// Second half of the key for the types below. DLCUtil.cpp and RuntimeSettings.cpp ask with the
// same text, so a change here has to be made there too.
constexpr char kAssembly[] = "KZ.ContentManagement.Generated.Internal.Runtime";

class ProjectSettings final : public Runtime::IRuntimeSettings
{
public:
    std::string ShortProjectName() const override { return "PellmoorTwo"; }
    const Runtime::IPlatform& Platform() override
    {
        // Made at the first request and owned by these settings, so the reference lasts as long as
        // they do.
        if (!cachedPlatform)
            cachedPlatform = RuntimeUtil::GetGeneratedRuntimeType<Runtime::IPlatform>("KZ.ContentManagement.Platforms.Android.Platform", "KZ.ContentManagement.Android.Runtime");
        return *cachedPlatform;
    }

private:
    std::unique_ptr<Runtime::IPlatform> cachedPlatform;
};
// Nothing here calls this object by name; it's there for its constructor, which ties the class to
// the name that RuntimeSettings::settings() asks for. Changing that text on one side only would
// break the link.
const RuntimeUtil::Generated<Runtime::IRuntimeSettings, ProjectSettings> settings("KZ.ContentManagement.Generated.Runtime.RuntimeSettings", kAssembly);

using Platforms::Android::RuntimeSettingsAndroid;

// The network that plays the films, and the game's number there, are stand-ins: the films are played by this machine.
class AndroidSettings final : public Platforms::Android::IRuntimeSettingsAndroid
{
public:
    std::string GetContentProviderAuthority() const override { return "com.kz.pellmoor2.fileprovider"; }
    int GetMainObbFileVersion() const override { return -1; }
    int GetPatchObbFileVersion() const override { return -1; }
    bool GetUseGooglePlayServices() const override { return false; }
    bool GetUseCloudSave() const override { return false; }
    // Gives "com.kz.interstitials.Local". The table of placements uses the same constant as its
    // key, so module and table name the same network.
    std::string GetInterstitialsModule() const override { return std::string("com.kz.interstitials.") + kNetwork; }
    std::string GetInterstitialGameID() const override { return "1000000"; }
    std::string GetInterstitialItemID() const override { return ""; }
    Platforms::Android::PlacementTable GetInterstitialItemIDs() const override
    {
        std::vector<Platforms::Android::Placement> placements;
        // One placement for each item, alike but for its AD_KEY_ID. The first reads GameID
        // "1000000", AdType "RewardedAd", AdID "Rewarded_Android", AdReward "1"; all three stand
        // in one list under "Local".
        for (const char* item : { "Rewarded_Android", "Double_Daily_Reward_Android", "XP_Boost_Android" })
            placements.push_back({ { RuntimeSettingsAndroid::AD_KEY_GAME_ID, GetInterstitialGameID() }, { RuntimeSettingsAndroid::AD_KEY_TYPE, "RewardedAd" },
                { RuntimeSettingsAndroid::AD_KEY_ID, item }, { RuntimeSettingsAndroid::AD_KEY_REWARD, "1" } });
        return { { kNetwork, placements } };
    }
    bool GetUseMoregames() const override { return false; }
    std::string GetMoregamesPlatform() const override { return ""; }

private:
    static constexpr char kNetwork[] = "Local";
};
const RuntimeUtil::Generated<Platforms::Android::IRuntimeSettingsAndroid, AndroidSettings> android("KZ.ContentManagement.Runtime.RuntimeSettingsAndroid", kAssembly);

// This project has no packages: 0 stands for the game itself.
void Expect(int dlc)
{
    // Keeps the promise of IDlcInfo that an unknown number throws: 0 passes, 1 and -1 don't.
    if (dlc != static_cast<int>(DLC::BASE_GAME))
        throw std::out_of_range("There is no package " + std::to_string(dlc));
}

class DlcInfo final : public AssetBundles::IDlcInfo
{
public:
    const std::vector<int>& FullDlcList() const override { return fullDlcList; }
    const std::vector<int>& RealDlcList() const override { return realDlcList; }
    std::string DlcNameInternal(int dlc) const override { return Of(dlc, "BaseGame"); }
    std::string DlcDisplayNameInternal(int dlc) const override { return Of(dlc, "Base Game"); }
    std::string DlcBundlePrefixInternal(int dlc) const override { return Of(dlc, "basegame_"); }
    std::string DlcAssetPathInternal(int dlc) const override { return Of(dlc, "Assets"); }

private:
    static const char* Of(int dlc, const char* text)
    {
        // The check comes before the text is given out, so the four answers above refuse a wrong
        // number alike.
        Expect(dlc);
        return text;
    }
    std::vector<int> fullDlcList = { static_cast<int>(DLC::BASE_GAME) };
    // Stays empty, so a loop over DLCs(false), such as the one in InitStoreManager, does nothing
    // here.
    std::vector<int> realDlcList;
};
const RuntimeUtil::Generated<AssetBundles::IDlcInfo, DlcInfo> dlcInfo("KZ.ContentManagement.AssetBundles.DlcInfo", kAssembly);

class StoreMapping final : public Runtime::IDLCStoreMapping
{
public:
    std::string GetDlcIdentifier(int dlc) const override
    {
        Expect(dlc);
        return "BaseGame";
    }
    bool IsDlcPreinstalled(int dlc) const override
    {
        Expect(dlc);
        return true;
    }
};
const RuntimeUtil::Generated<Runtime::IDLCStoreMapping, StoreMapping> storeMapping("KZ.ContentManagement.Runtime.DLCStoreMapping", kAssembly);

#ifndef SOURCE_STATE
// Five bars part six empty texts, so Part finds one for each index from 0 to 5 even when the build
// sets nothing.
#define SOURCE_STATE "|||||"
#endif

// "revision|node|branch|user|date|build user", as the build found them.
class VersionControlInfo final : public IVersionControlInfo
{
public:
    std::string Revision() const override { return Part(0); }
    std::string Node() const override { return Part(1); }
    std::string Branch() const override { return Part(2); }
    std::string User() const override { return Part(3); }
    std::string Date() const override { return Part(4); }
    std::string BuildUser() const override { return Part(5); }

private:
    static std::string Part(int index)
    {
        std::string_view rest = SOURCE_STATE;
        // Cuts one part and its bar off the front per step: for "7|ab|main|||" and index 2, "7|"
        // and "ab|" go and "main" is left before the next bar. When no bar is left, npos + 1 wraps
        // round to 0 and nothing is cut.
        for (; index > 0; --index)
            rest.remove_prefix(rest.find('|') + 1);
        return std::string(rest.substr(0, rest.find('|')));
    }
};
const RuntimeUtil::Generated<IVersionControlInfo, VersionControlInfo> versionControl("KZ.ContentManagement.VersionControlInfo", kAssembly);
}

const IVersionControlInfo& VersionControl::GetVersionControlInfo()
{
    static std::unique_ptr<IVersionControlInfo> cachedInfo;
    // Asked for by name like the other types, though the class stands above, and kept for later
    // calls.
    if (!cachedInfo)
        cachedInfo = RuntimeUtil::GetGeneratedRuntimeType<IVersionControlInfo>("KZ.ContentManagement.VersionControlInfo", kAssembly);
    return *cachedInfo;
}
}
