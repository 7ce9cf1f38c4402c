/*
 * Holds the player's settings, the game's pause, the state of banner and layout, and the values
 * designers set, mostly behind static methods. Saved values come in through the loaders named at
 * registration; OnLoad then counts the start, settles held analytics reports and reads the config
 * file. That file comes from disk at once, while a routine fetches a newer copy. Changes to banner
 * or layout recalculate the screen first and raise their event last. Designers' values are read
 * from the Config object in the scene.
 */
#include "Scripts/General/Config.h"

#include "AdManager/AdManager.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Log.h"
#include "Engine/Files/Http.h"
#include "Engine/Files/Preferences.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/LeaderboardManager.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/General/TimeScaleHandler.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/SaveGame/SavedCount.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"

// Wraps a setter as a loader that passes the raw saved number through SavedCount first. The setter
// is a template argument, so each use is a plain function whose address SavedStatic can take.
template <void (*kSet)(int64_t)> static void LoadCount(int64_t value) { kSet(SavedCount(value)); }

// AllowGoogleAnalytics has a loader of its own because SetAllowGoogleAnalytics marks the question
// as answered and releases held reports, which has to wait for OnLoad.
const ComponentClass<Config> Config::registered = ComponentClass<Config>("Config")
    .Interface<ISavegameSerializeable>()
    .Field("longPressDuration", &Config::longPressDuration)
    .Field("maxResourceInstancesAtOnce", &Config::maxResourceInstancesAtOnce)
    .Field("tapDuration", &Config::tapDuration)
    .Field("shopItemsForFree", &Config::shopItemsForFree)
    .Field("paddingUpperBorderInPixel", &Config::paddingUpperBorderInPixel)
    .SavedStatic("uniqueId", &Config::uniqueId, &LoadCount<&Config::setUniqueId>)
    .SavedStatic("NumberOfGameStarts", &Config::NumberOfGameStarts, &LoadCount<&Config::SetNumberOfGameStarts>)
    .SavedStatic("AllowGoogleAnalytics", &Config::AllowGoogleAnalytics, &Config::LoadAllowGoogleAnalytics)
    .SavedStatic("AnalyticsAnswered", &Config::IsAnalyticsAnswered, &Config::LoadAnalyticsAnswered)
    .SavedStatic("AllowNotifications", &Config::AllowNotifications, &Config::SetAllowNotifications)
    .SavedStatic("AllowCloudStorage", &Config::AllowCloudStorage, &Config::SetAllowCloudStorage)
    .SavedStatic("CloudStoragePopupShown", &Config::CloudStoragePopupShown, &Config::SetCloudStoragePopupShown)
    .SavedStatic("CurrentAssetBundleDefinition", &Config::CurrentAssetBundleDefinition, &Config::SetCurrentAssetBundleDefinition,
        SaveKind::kLocalSaveGameValue)
    .SavedStatic("HasAds", &Config::HasAds, &Config::SetHasAds, SaveKind::kLocalSaveGameValue)
    .SavedStatic("ShowShop", &Config::ShowShop, &Config::SetShowShop)
    .SavedStatic("musicVolume", &Config::musicVolume, &Config::setMusicVolume)
    .SavedStatic("soundVolume", &Config::soundVolume, &Config::setSoundVolume);

static const ResetHook resetting(ResetHook::Order::kConfig, &Config::Reset);

Config::SavedSettings Config::mSaved;
bool Config::mLastLoadSuccessful = false;
bool Config::mAdsInitialized = false;
// Negative means not asked yet; 0 is a valid height.
float Config::mAdHeight = -1;
// Statics outlive a run within the same process, so the settings, the ad state and the layout go
// back to their defaults here.
const FrameHook Config::ending(Engine::Part::kStop, 0, [] {
    mSaved = {};
    mAdHeight = -1;
    mAdsInitialized = useTvLayout = false;
});
bool Config::mCheatsEnabled = false;
bool Config::mPausedGame = false;
int Config::mPausePriority = 0;
bool Config::useTvLayout = false;
Event<> Config::OnAdsEnabled;
Event<> Config::OnAdsDisabled;
Event<> Config::OnLayoutChanged;

static constexpr const char* kMusicBus = "Music";
// 64 KiB, that is 65536 bytes; handed to Http::Get with the request for the config file.
static constexpr size_t kLargestConfigFile = 64 << 10;

void Config::Created()
{
    ScreenHelper::Initialize();
    const std::string banner = kzutil::AdManager::Instance()->GetModuleType("AdmobDFP");
    // An empty module type or "dummy" counts as having no banner.
    mSaved.hasAds = !banner.empty() && banner != "dummy";
}

// Drops the listeners and the pause with its priority, while the choices in mSaved stay. Whoever
// needs the events afterwards must subscribe again.
void Config::Reset()
{
    OnAdsEnabled.Clear();
    OnAdsDisabled.Clear();
    OnLayoutChanged.Clear();
    mPausedGame = false;
    mPausePriority = 0;
}

// Looks up "page." plus the name, for example "page.privacy"; a missing entry gives an empty
// string.
static std::string Page(const std::string& name) { return Settings::Text("page." + name, ""); }
std::string Config::PRIVACY_POLICY_URL() { return Page("privacy"); }
std::string Config::COMPANY_FACEBOOK_URL() { return Page("facebook"); }
std::string Config::COMPANY_YOUTUBE_URL() { return Page("youtube"); }
std::string Config::COMPANY_INSTAGRAM_URL() { return Page("instagram"); }
std::string Config::COMPANY_TWITTER_URL() { return Page("twitter"); }
std::string Config::RATE_ME_URL() { return Page("rate"); }

// ---------------------------------------------------------------- Choices of the player

void Config::SetAllowGoogleAnalytics(bool value)
{
    mSaved.allowGoogleAnalytics = value;
    // Yes and no both count as an answer. OnLoad checks this flag before it releases held reports.
    mSaved.analyticsAnswered = true;
    GoogleAnalyticsHandler::ReleaseHeldReports(value);
}

// Games that don't know whether the player was asked: a no was an answer, a yes may have been nobody's.
void Config::LoadAllowGoogleAnalytics(bool value)
{
    mSaved.allowGoogleAnalytics = value;
    // A no sets the flag; a yes leaves it as it was, so an answer already known isn't lost.
    mSaved.analyticsAnswered |= !value;
}

void Config::setMusicVolume(float value)
{
    // Clamped to 0..1 before it is stored, so 1.3 is kept and played as 1.
    mSaved.musicVolume = Clamp01(value);
    Sound::Bus(kMusicBus)->setFactor(mSaved.musicVolume);
}

void Config::setSoundVolume(float value)
{
    mSaved.soundVolume = Clamp01(value);
    // Each bus except the music one counts as sound. Only buses that exist at this moment get the
    // factor.
    for (const std::unique_ptr<SoundBus>& bus : Sound::Buses())
        if (bus->name() != kMusicBus)
            bus->setFactor(mSaved.soundVolume);
}

// Acts on music and sound buses alike and leaves their volume factors alone.
void Config::PauseSoundAndMusic(bool pause)
{
    for (const std::unique_ptr<SoundBus>& bus : Sound::Buses())
        pause ? bus->Pause() : bus->Resume();
}

// ---------------------------------------------------------------- The game's pause

void Config::PauseGame(bool pause, int priority)
{
    if (pause)
    {
        // The highest priority asked for holds: after pauses with 2 and then 0 it is still 2, so a
        // resume with 0 does nothing and one with 2 ends the pause.
        mPausePriority = std::max(mPausePriority, priority);
        // Time is stopped once per pause. Pauses aren't counted, so a single resume of sufficient
        // priority ends them together.
        if (!std::exchange(mPausedGame, true))
            TimeScaleHandler::RequestStop();
    }
    else if (mPausedGame && priority >= mPausePriority)
    {
        mPausedGame = false;
        // If the old priority stayed, the next pause with 0 would inherit it and a resume with 0
        // would be refused.
        mPausePriority = 0;
        TimeScaleHandler::RequestStart();
    }
}

void Config::AppPaused(bool paused)
{
    if (paused)
    {
        // Reported as whole percent: 0.456 becomes 46, while 0.004 becomes 0 and is logged as off.
        const int music = RoundEven(mSaved.musicVolume * 100);
        const int sound = RoundEven(mSaved.soundVolume * 100);
        GoogleAnalyticsHandler::LogEvent(GoogleAnalyticsHandler::ANALYTICS_EVENT_MUSIC_SETTINGS, music > 0 ? "music on" : "music off", music);
        GoogleAnalyticsHandler::LogEvent(GoogleAnalyticsHandler::ANALYTICS_EVENT_SOUND_SETTINGS, sound > 0 ? "sound on" : "sound off", sound);
        GoogleAnalyticsHandler::LogEvent(GoogleAnalyticsHandler::ANALYTICS_EVENT_CLOUD_STORAGE_SETTNGS,
            mSaved.allowCloudStorage ? "cloudsave on" : "cloudsave off", 0);
    }
    // With priority 0, coming back to the app ends a pause of priority 0, whoever asked for it,
    // but not one of priority 1.
    PauseGame(paused, 0);
}

// ---------------------------------------------------------------- Banner and layout

void Config::ShowAds(bool show)
{
    // Visibility is set before the recalculation, and listeners are told last. The event depends
    // on hasAds and not on show: hiding a banner that exists still raises OnAdsEnabled.
    SetAdVisibility(show);
    ScreenHelper::Recalculate();
    (mSaved.hasAds ? OnAdsEnabled : OnAdsDisabled).Raise();
}

void Config::InitializeAds(bool showIfAvailable)
{
    if (mAdsInitialized)
        return;
    if (mSaved.hasAds)
        kzutil::AdManager::Instance()->RequestAd();
    // Runs without ads too, so the layout is calculated and OnAdsDisabled is raised in that case.
    ShowAds(mSaved.hasAds && showIfAvailable);
    mAdsInitialized = true;
}

// The first call may do the whole initialization, with layout and event. Later ones only switch
// the visibility and raise nothing.
void Config::HideAds(bool hide)
{
    if (!mAdsInitialized)
        InitializeAds(!hide);
    else if (mSaved.hasAds)
        SetAdVisibility(!hide);
}

void Config::ToggleAds()
{
    mSaved.hasAds = !mSaved.hasAds;
    ShowAds(mSaved.hasAds);
}

void Config::SetAdVisibility(bool visible) { kzutil::AdManager::Instance()->SetAdVisibility(visible); }
bool Config::GetAdVisibility() { return kzutil::AdManager::Instance()->GetAdVisibility(); }

float Config::GetAdHeight(bool checkAdVisibility)
{
    // With checkAdVisibility unset, a hidden banner still counts with its full height.
    if (!mSaved.hasAds || (checkAdVisibility && !GetAdVisibility()))
        return 0;
    // The ad manager is asked once and its answer kept until the stop hook sets it back to -1.
    if (mAdHeight < 0)
        mAdHeight = kzutil::AdManager::Instance()->GetAdDimension().y;
    return mAdHeight;
}

float Config::GetAvailableScreenHeight(bool checkAdVisibility)
{
    const float height = static_cast<float>(Screen::Height());
    // A share of the screen and not pixels: a height of 2000 with a banner of 100 gives 0.95.
    return (height - GetAdHeight(checkAdVisibility)) / height;
}

void Config::UseTvLayout(bool use)
{
    // Stores the new value and leaves when it equals the old one, so listeners hear of real
    // changes only.
    if (std::exchange(useTvLayout, use) == use)
        return;
    ScreenHelper::Recalculate();
    OnLayoutChanged.Raise();
}

float Config::GetPaddingForZPosition(float zPosition)
{
    const Camera* camera = GlobalGameObjects::UICamera();
    if (!camera)
        return 0;
    const float top = static_cast<float>(Screen::Height());
    // Turns the padding from pixels into world units: two screen points that far apart are
    // projected at the same depth, and the difference of their heights is the result.
    return camera->ScreenToWorld({ 0, top, zPosition }).y - camera->ScreenToWorld({ 0, top - PaddingUpperBorderInPixel(), zPosition }).y;
}

// ---------------------------------------------------------------- What designers set

template <class V> static V InScene(V Config::*field)
{
    const Config* config = GlobalGameObjects::Config();
    // Without a Config in the scene the answer is V(), which is 0 or false.
    return config ? config->*field : V();
}
float Config::LongPressDuration() { return InScene(&Config::longPressDuration); }
float Config::TapDuration() { return InScene(&Config::tapDuration); }
int Config::MaxResourceInstancesAtOnce() { return InScene(&Config::maxResourceInstancesAtOnce); }
bool Config::ShopItemsForFree() { return InScene(&Config::shopItemsForFree); }
float Config::PaddingUpperBorderInPixel() { return InScene(&Config::paddingUpperBorderInPixel); }

void Config::SetShopItemsForFree(bool value)
{
    if (Config* config = GlobalGameObjects::Config())
        config->shopItemsForFree = value;
}

// ---------------------------------------------------------------- Loading

void Config::OnLoad(const AttributeKinds& kinds)
{
    // A load that doesn't include kSaveGameValue must not count as a start of the game.
    if (!kinds.Has(SaveKind::kSaveGameValue))
        return;
    ++mSaved.numberOfGameStarts;
    if (mSaved.analyticsAnswered)               // what the loading screen reports has waited for that
        GoogleAnalyticsHandler::ReleaseHeldReports(mSaved.allowGoogleAnalytics);
    LoadConfigFile();
    if (ShopHud* shop = GlobalGameObjects::ShopHud(); shop && !mSaved.showShop)
        shop->MoveShopIntoScreen(false);
    // On the first start the leaderboard waits until loading has finished. InitLeaderboard removes
    // itself again, so later loads don't repeat it.
    if (SaveGameManager* saving = GlobalGameObjects::SaveGameManager(); saving && IsFirstStart())
        saving->OnFinishedLoading.Add(this, &Config::InitLeaderboard);
}

void Config::InitLeaderboard()
{
    if (LeaderboardManager* leaderboards = GlobalGameObjects::LeaderboardManager())
        leaderboards->UpdateLeaderboard();
    if (SaveGameManager* saving = GlobalGameObjects::SaveGameManager())
        saving->OnFinishedLoading.Remove(this, &Config::InitLeaderboard);
}

void Config::LoadConfigFile()
{
    const std::string internalPath = SaveGameManager::GetFilePath(true) + "Config.xml";
    const std::string externalPath = SaveGameManager::GetFilePath(false) + "Config.xml";
    // The internal file wins, and the external one serves only when the internal is absent. When
    // both are absent, the shipped resource is written to the internal path and read back from
    // there.
    std::string path = internalPath;
    if (!Files::Exists(internalPath) && Files::Exists(externalPath))
        path = externalPath;
    if (!Files::Exists(path))
        if (const TextAsset* shipped = Assets::Resource<TextAsset>("Config/Config"))
            Files::WriteText(internalPath, shipped->text());
    // A file that can't be read or parsed leaves the present values in place.
    if (Files::Exists(path))
        mConfigData = ReadConfigData(path).value_or(mConfigData);

    // A fresh copy for the next load.
    const std::string address = Settings::Text("configurationAddress", "");
    if (!address.empty() && !address.starts_with("https://") && !address.starts_with("http://127.0.0.1"))
        LogWarning("The setting configurationAddress is refused, it isn't an https address: " + address);
    else if (!address.empty())
        StartRoutine(LoadConfigFileFromServer(address, internalPath));
}

std::optional<ConfigData> Config::ReadConfigData(const std::string& filepath) const
{
    try
    {
        Bytes bytes;
        // Failing to read throws, so it takes the same way out as content that Parse rejects: a
        // warning and an empty result.
        if (!SaveGameFiles::Read(filepath, bytes))
            throw std::runtime_error("It can't be read.");
        return ConfigData::Parse(bytes);
    }
    catch (const std::runtime_error& problem)
    {
        LogWarning("Unable to deserialize file at: " + filepath + ".\n" + problem.what());
        return {};
    }
}

// Both strings are taken by value because the routine outlives the call: references to the locals
// of LoadConfigFile would dangle after the first wait.
Routine Config::LoadConfigFileFromServer(std::string url, std::string filePath)
{
    // Shared with the callback, so an answer that arrives after the routine was dropped still has
    // somewhere to go.
    const auto received = std::make_shared<std::optional<Http::Answer>>();
    Http::Get(url, [received](const Http::Answer& answer) { *received = answer; }, 20, kLargestConfigFile);
    while (!*received)
        co_await NextFrame();

    const Http::Answer& answer = **received;
    if (!answer.ok())
    {
        LogError("Can't load the configuration from " + url + ": " + (answer.error.empty() ? "status " + std::to_string(answer.status) : answer.error));
        co_return;
    }
    try
    {
        ConfigData::Parse(answer.bytes);        // an error page must not replace a good file
        // Only the file changes, not mConfigData. It lies at the internal path, so the next
        // LoadConfigFile prefers it to an external one.
        Files::Write(filePath, answer.bytes);
    }
    catch (const std::runtime_error& problem)
    {
        LogError("The configuration from " + url + " is refused: " + problem.what());
    }
}
