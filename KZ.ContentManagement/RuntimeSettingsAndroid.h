// RuntimeSettingsAndroid.h
// What the project has set for phones of this kind.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace KZ::ContentManagement::Platforms::Android
{
enum class AdType
{
    InterstitialAd = 0,
    RewardedAd = 1,
};
enum class AdBorderAnchor                       // the edge of the screen that a banner keeps to
{
    top = 0,
    bottom = 1,
    center = 2,
    left = 3,
    right = 4,
};

// A film as its network knows it, and under each network's name all of them. The keys are the AD_KEY_... below.
using Placement = std::map<std::string, std::string>;
using PlacementTable = std::map<std::string, std::vector<Placement>>;

class IRuntimeSettingsAndroid
{
public:
    virtual ~IRuntimeSettingsAndroid() = default;
    virtual std::string GetContentProviderAuthority() const = 0;
    virtual int GetMainObbFileVersion() const = 0;              // -1: there are no such files
    virtual int GetPatchObbFileVersion() const = 0;
    virtual bool GetUseGooglePlayServices() const = 0;
    virtual bool GetUseCloudSave() const = 0;
    virtual std::string GetInterstitialsModule() const = 0;
    virtual std::string GetInterstitialGameID() const = 0;
    virtual std::string GetInterstitialItemID() const = 0;
    virtual PlacementTable GetInterstitialItemIDs() const = 0;
    virtual bool GetUseMoregames() const = 0;
    virtual std::string GetMoregamesPlatform() const = 0;
};

// How the newer framework would frame a banner. This game's comes from the older one, so there is none here.
struct AdBannerSettings
{
    static constexpr bool UseAdBanner = false;
    static constexpr bool AdBannerLogEnable = false;
    static constexpr bool AdBannerBorderEnabled = false;
    static constexpr int AdBannerBorderX = 0;
    static constexpr int AdBannerBorderY = 0;
    static constexpr int AdBannerBorderSize = 0;
    static constexpr const char* AdBannerBorderColor = "0xFF000000";
    static constexpr const char* AdBannerGameID = nullptr;              // none; so are the next three
    static constexpr const char* AdBannerItemID = nullptr;
    static constexpr const char* AdBannerAnchor = nullptr;
    static constexpr const char* AdBannerOfflineURL = nullptr;
};

class RuntimeSettingsAndroid : public AdBannerSettings
{
public:
    static constexpr bool InterstitialsEnableLogs = true;
    static constexpr const char* AD_KEY_GAME_ID = "GameID";
    static constexpr const char* AD_KEY_TYPE = "AdType";
    static constexpr const char* AD_KEY_ID = "AdID";
    static constexpr const char* AD_KEY_REWARD = "AdReward";

    static std::string ContentProviderAuthority() { return settings().GetContentProviderAuthority(); }
    static int MainObbFileVersion() { return settings().GetMainObbFileVersion(); }
    static int PatchObbFileVersion() { return settings().GetPatchObbFileVersion(); }
    static bool UseGooglePlayServices() { return settings().GetUseGooglePlayServices(); }
    static bool UseCloudSave() { return settings().GetUseCloudSave(); }
    static std::string InterstitialsModule() { return settings().GetInterstitialsModule(); }
    static std::string InterstitialGameID() { return settings().GetInterstitialGameID(); }
    static std::string InterstitialItemID() { return settings().GetInterstitialItemID(); }
    static PlacementTable InterstitialItemIDs() { return settings().GetInterstitialItemIDs(); }
    static bool UseMoregames() { return settings().GetUseMoregames(); }
    static std::string MoregamesPlatform() { return settings().GetMoregamesPlatform(); }

private:
    static const IRuntimeSettingsAndroid& settings();
};
}
