/*
 * Sets up the modules of a manager from fixed tables. AbstractManager::Instance calls Read with
 * the short name of its class right after making the manager; Read creates the matching modules,
 * then hands them their settings by identifier. The table of achievements feeds both the settings
 * of the SocialGamingManager and the map that Achievements returns, so both agree on store names
 * and steps.
 */
#include "Configuration/GeneratedPluginConfigurations.h"

#include "CoreFramework/ServiceManager.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Files/Preferences.h"
#include "KZ.CoreFramework/UserManager.h"
#include "Scripts/General/Config.h"

using namespace kzinternal;

namespace
{
// What this game does without has a switch: the setting "services." and that name.
struct Module
{
    // Compared with the short name of the manager's class, so the two have to be renamed together.
    const char* manager;
    // Needs to be unique only within its manager: "DefaultModule" occurs under several.
    const char* identifier;
    const char* type;
    ServiceManager::BackendData data;
    const char* service = nullptr;              // its switch; none: always on
    const char* typeWhenOff = nullptr;          // none: there's no such module then
};
// VideoInterstitials names other modules by their identifiers in "backend.0" to "backend.2". They
// share its switch, so they come and go together.
const Module kModules[] = {
    { "CloudStorageManager", "DefaultModule", "googleplay",
        { { "googleplay.request.cloud.api", "true" }, { "googleplay.request.game.api", "true" }, { "googleplay.debug.logs", "false" } } },
    { "SocialGamingManager", "DefaultModule", "googleplay",
        { { "googleplay.request.cloud.api", "true" }, { "googleplay.request.game.api", "true" }, { "googleplay.debug.logs", "false" } } },
    { "DialogManager", "FacebookDialog", "facebook", {}, "dialogs", "dummy" },
    { "DialogManager", "RateMeDialog", "rateme", { { "rateme.debug.logs", "false" } }, "dialogs", "dummy" },
    { "AnalyticsManager", "GoogleAnalytics", "google", {}, "analytics" },
    { "MoreGamesManager", "DefaultModule", "moregames", {}, "moregames" },
    { "AdManager", "AdmobDFP", "admob", {}, "banner" },
    { "InterstitialManager", "VideoInterstitials", "metaconfig",
        { { "backend.0", "AdColonyInterstitials" }, { "backend.1", "AdmobInterstitials" }, { "backend.2", "ChartboostInterstitials" } }, "interstitials" },
    { "InterstitialManager", "AdColonyInterstitials", "adcolony", {}, "interstitials" },
    { "InterstitialManager", "AdmobInterstitials", "admob", {}, "interstitials" },
    { "InterstitialManager", "ChartboostInterstitials", "chartboost", {}, "interstitials" },
    { "InterstitialManager", "AdColonyRewarded", "adcolony", { { "reward", "1" } }, "interstitials" },
    { "InterstitialManager", "AdColonyDoubleDaily", "adcolony", { { "reward", "1" } }, "interstitials" },
    { "InterstitialManager", "AdColonyXpBoost", "adcolony", { { "reward", "1" } }, "interstitials" },
};

// The number of an achievement is its place here. Those of one step are unlocked in one go.
struct Achievement
{
    const char* name;
    int steps;
};
// The place goes into the setting keys and the store names, so a new entry belongs at the end; one
// in the middle would renumber all that follow.
constexpr Achievement kAchievements[] = {
    { "sheephappens", 1 }, { "sheepcounter", 10 }, { "skyscraper", 100 }, { "shearleader", 100 }, { "woolyjumper", 100 }, { "woolylooping", 1 },
    { "idontgivealamb", 10 }, { "sheepimpact", 100 }, { "iloveewe", 1 }, { "cloudburst", 100 }, { "rainmaker", 3 }, { "sheephitthefan", 1 },
    { "lawnmower", 100 }, { "baadhatter", 10 }, { "paintingbynumbers", 100 }, { "captainblackbaa", 1 }, { "billythesheep", 1 }, { "sheepweek", 7 },
    { "godofthunder", 25 }, { "artcollector", 10 }, { "notamomenttoosoon", 1 }, { "thegoodshepherd", 100 }, { "snowmansquad", 11 }, { "minisnowman", 1 },
    { "conifers", 100 }, { "greategghunt", 100 }, { "adventurer", 1 },
};

// What the platform calls them: a stand-in for the names of a publisher's account.
std::string StoreId(const char* kind, size_t number) { return Format("{0}-{1:000000}", kind, number); }

// Expects that "DefaultModule" exists. For place 2 it sets "googleplay.achievement.2.gameId" to
// the game's prefix and "skyscraper", the type to "incremental" and the steps to "100".
void AddAchievements(ServiceManager& manager)
{
    const std::string game = "grp.com.kz.pellmoor2.";
    const auto set = [&](const std::string& key, const std::string& value) { manager.SetBackendData("DefaultModule", "googleplay." + key, value); };
    for (size_t i = 0; i < std::size(kAchievements); ++i)
    {
        const std::string key = Format("achievement.{0}.", i);
        set(key + "gameId", game + kAchievements[i].name);
        set(key + "storeId", StoreId("achievement", i));
        set(key + "type", kAchievements[i].steps == 1 ? "default" : "incremental");
        set(key + "steps", std::to_string(kAchievements[i].steps));
    }
    set("leaderboard.0.gameId", game + "lb.level");
    set("leaderboard.0.storeId", StoreId("leaderboard", 0));
}
}

// The keys are the bare names, without the prefix that AddAchievements puts before them. Two
// entries with the same name would leave just the later one.
std::map<std::string, KZ::AchievementConfiguration> GeneratedPluginConfigurations::Achievements()
{
    std::map<std::string, KZ::AchievementConfiguration> achievements;
    for (size_t i = 0; i < std::size(kAchievements); ++i)
        achievements[kAchievements[i].name] = { StoreId("achievement", i), static_cast<uint32_t>(kAchievements[i].steps) };
    return achievements;
}

void GeneratedPluginConfigurations::Read(const std::string& managerName, ServiceManager& manager)
{
    for (const Module& module : kModules)
    {
        // A switch that isn't set counts as off.
        const bool isOn = !module.service || Settings::Flag(std::string("services.") + module.service, false);
        // With "services.dialogs" off, RateMeDialog is still created, as a "dummy", and callers
        // find a module. With "services.analytics" off, the type is null and GoogleAnalytics is
        // left out.
        const char* type = isOn ? module.type : module.typeWhenOff;
        if (managerName != module.manager || !type)
            continue;
        manager.CreateModule(module.identifier, type);
        for (const auto& [key, value] : module.data)
            manager.SetBackendData(module.identifier, key, value);
    }
    // Has to follow the loop, which creates the module that these settings go to.
    if (managerName == "SocialGamingManager")
        AddAchievements(manager);
    // These addresses come from calls to Config, not from the table. Both modules exist even when
    // the dialogs are off, since they have a type for that case.
    if (managerName == "DialogManager")
    {
        manager.SetBackendData("FacebookDialog", "facebook.like.url", Config::COMPANY_FACEBOOK_URL());
        manager.SetBackendData("RateMeDialog", "rateme.url", Config::RATE_ME_URL());
    }
}
