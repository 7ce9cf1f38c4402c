// Config.h
// The player's settings, counters that live across starts, the banner and layout switches, and the
// timings that the configuration server sends. Nearly all of it is class-wide: it can be read before the
// game scene exists and outlives it. The component in the scene loads and saves it.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/Event.h"
#include "Scripts/General/ConfigData.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

#include <optional>

class Config : public Behaviour, public ISavegameSerializeable
{
public:
    static constexpr float EPSILON = 0.001f;
    static float AxisPressedRatio() { return 0.2f; }            // how far a stick must be pushed to count as pressed

    // Pages that the menus open. Whoever runs the game sets them; empty ones have no button.
    static std::string PRIVACY_POLICY_URL();
    static std::string COMPANY_FACEBOOK_URL();
    static std::string COMPANY_YOUTUBE_URL();
    static std::string COMPANY_INSTAGRAM_URL();
    static std::string COMPANY_TWITTER_URL();
    static std::string RATE_ME_URL();

    static constexpr const char* SOCIAL_GAMING_MODULE_IDENTIFIER = "DefaultModule";
    static constexpr const char* MORE_GAMES_MODULE_IDENTIFIER = "DefaultModule";
    static constexpr const char* CLOUD_STORAGE_MODULE_IDENTIFIER = "DefaultModule";
    static constexpr const char* VIDEO_INTERSTITIALS_MODULE_IDENTIFIER = "VideoInterstitials";
    static constexpr const char* REWARDED_INTERSTITIALS_MODULE_IDENTIFIER = "AdColonyRewarded";
    static constexpr const char* DOUBLE_DAILY_INTERSTITIALS_MODULE_IDENTIFIER = "AdColonyDoubleDaily";
    static constexpr const char* XP_BOOST_INTERSTITIALS_MODULE_IDENTIFIER = "AdColonyXpBoost";
    static constexpr const char* RATE_ME_DIALOG_MODULE_IDENTIFIER = "RateMeDialog";
    static constexpr const char* FACEBOOK_DIALOG_MODULE_IDENTIFIER = "FacebookDialog";
    static constexpr const char* SPONSORPAY_OFFERWALL_MODULE_IDENTIFIER = "SponsorPayOfferwall";
    static constexpr const char* SUPERSONIC_OFFERWALL_MODULE_IDENTIFIER = "SuperSonicOfferwall";
    static constexpr const char* VIRTUAL_CURRENCY_MANAGER_MODULE_IDENTIFIER = "VirtualCurrencyManager";
    static constexpr const char* VIDEO_INTERSTITIALS_ITEM_IDENTIFIER = "Interstitial_Android";
    static constexpr const char* REWARDED_INTERSTITIALS_ITEM_IDENTIFIER = "Rewarded_Android";
    static constexpr const char* DOUBLE_DAILY_INTERSTITIALS_ITEM_IDENTIFIER = "Double_Daily_Reward_Android";
    static constexpr const char* XP_BOOST_INTERSTITIALS_ITEM_IDENTIFIER = "XP_Boost_Android";

    // ---- settings and counters; saved
    static int64_t uniqueId() { return ++mSaved.uniqueId; }     // every call hands out the next one
    static void setUniqueId(int64_t value) { mSaved.uniqueId = value; }
    static int64_t NumberOfGameStarts() { return mSaved.numberOfGameStarts; }  // this one included
    static void SetNumberOfGameStarts(int64_t value) { mSaved.numberOfGameStarts = value; }
    static bool IsFirstStart() { return mSaved.numberOfGameStarts == 1; }
    static bool AllowGoogleAnalytics() { return mSaved.allowGoogleAnalytics; }
    static void SetAllowGoogleAnalytics(bool value);
    static bool IsAnalyticsAnswered() { return mSaved.analyticsAnswered; }  // until then nothing is reported
    static bool AllowNotifications() { return mSaved.allowNotifications; }
    static void SetAllowNotifications(bool value) { mSaved.allowNotifications = value; }
    static bool AllowCloudStorage() { return mSaved.allowCloudStorage; }
    static void SetAllowCloudStorage(bool value) { mSaved.allowCloudStorage = value; }
    static bool CloudStoragePopupShown() { return mSaved.cloudStoragePopupShown; }
    static void SetCloudStoragePopupShown(bool value) { mSaved.cloudStoragePopupShown = value; }
    static const std::string& CurrentAssetBundleDefinition() { return mSaved.currentAssetBundleDefinition; }
    static void SetCurrentAssetBundleDefinition(const std::string& value) { mSaved.currentAssetBundleDefinition = value; }
    static bool HasAds() { return mSaved.hasAds; }
    static void SetHasAds(bool value) { mSaved.hasAds = value; }
    static bool ShowShop() { return mSaved.showShop; }
    static void SetShowShop(bool value) { mSaved.showShop = value; }
    static float musicVolume() { return mSaved.musicVolume; }   // 0..1
    static void setMusicVolume(float value);
    static float soundVolume() { return mSaved.soundVolume; }   // of everything but the music
    static void setSoundVolume(float value);

    // ---- of this run
    static bool applicationHasQuit() { return Engine::IsQuitting(); }         // nobody needs to sign off any more
    static bool LastLoadSuccessful() { return mLastLoadSuccessful; }
    static void SetLastLoadSuccessful(bool value) { mLastLoadSuccessful = value; }
    static void EnableCheats(bool enable) { mCheatsEnabled = enable; }
    static bool CheatsEnabled() { return mCheatsEnabled; }
    static void PauseSoundAndMusic(bool pause);
    // The game goes on only when an unpause has at least the priority of the highest pause.
    static void PauseGame(bool pause, int priority);
    static void Reset();                                        // before the game scene is loaded anew

    // ---- layout: the television's, and the banner at the top of the screen
    static void UseTvLayout(bool use);
    static bool IsTvLayout() { return useTvLayout; }
    static void InitializeAds(bool showIfAvailable);
    static void HideAds(bool hide);
    static void SetAdVisibility(bool visible);
    static bool GetAdVisibility();
    static void ToggleAds();
    // In pixels; with the check a hidden banner counts as none.
    static float GetAdHeight(bool checkAdVisibility);
    static float GetAvailableScreenHeight(bool checkAdVisibility);     // the part of the screen below the banner, 0..1
    static float GetPaddingForZPosition(float zPosition);       // the margin at the top, in world units at that depth

    static Event<> OnAdsEnabled;
    static Event<> OnAdsDisabled;
    static Event<> OnLayoutChanged;

    // ---- touch tuning, as designers set it in the scene; 0 while there is no game scene
    static float LongPressDuration();                           // seconds
    static float TapDuration();                                 // at most, in seconds
    static int MaxResourceInstancesAtOnce();
    static bool ShopItemsForFree();
    static void SetShopItemsForFree(bool value);
    static float PaddingUpperBorderInPixel();

    // ---- the server's timings
    const ConfigData& configData() const { return mConfigData; }
    void LoadConfigFile();
    std::optional<ConfigData> ReadConfigData(const std::string& filepath) const;
    Routine LoadConfigFileFromServer(std::string url, std::string filePath);
    void InitLeaderboard();
    void OnLoad(const AttributeKinds& kinds) override;

protected:
    void Created() override;
    void AppPaused(bool paused) override;

private:
    static const ComponentClass<Config> registered;
    static void ShowAds(bool show);
    static void LoadAllowGoogleAnalytics(bool value);
    static void LoadAnalyticsAnswered(bool value) { mSaved.analyticsAnswered = value; }

    struct SavedSettings                                        // as a new game begins with them
    {
        int64_t uniqueId = 0;
        int64_t numberOfGameStarts = 0;
        bool allowGoogleAnalytics = true;
        bool analyticsAnswered = false;
        bool allowNotifications = true;
        bool allowCloudStorage = false;
        bool cloudStoragePopupShown = false;
        std::string currentAssetBundleDefinition;
        bool hasAds = true;
        bool showShop = false;
        float musicVolume = 1;
        float soundVolume = 1;
    };
    static SavedSettings mSaved;
    static bool mLastLoadSuccessful;
    static bool mAdsInitialized;
    static float mAdHeight;                                     // below 0: not yet asked for
    static const FrameHook ending;
    static bool mCheatsEnabled;
    static bool mPausedGame;
    static int mPausePriority;
    static bool useTvLayout;

    ConfigData mConfigData;
    float longPressDuration = 0;
    int maxResourceInstancesAtOnce = 0;
    float tapDuration = 0;
    bool shopItemsForFree = false;
    float paddingUpperBorderInPixel = 0;
};
