// Phones of this kind as the newer framework sees them.
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "KZ.ContentManagement/RuntimeSettings.h"
#include "KZ.ContentManagement/RuntimeSettingsAndroid.h"
#include "KZ.CoreFramework/InterstitialManager.h"
#include "KZ.CoreFramework/RuntimeUtil.h"

namespace KZ::ContentManagement::Platforms::Android
{
// The settings object is made on the first call and kept in a function-local static, so later
// calls return the same one.
const IRuntimeSettingsAndroid& RuntimeSettingsAndroid::settings()
{
    static std::unique_ptr<IRuntimeSettingsAndroid> runtimeSettings;
    if (!runtimeSettings)
        runtimeSettings = RuntimeUtil::GetGeneratedRuntimeType<IRuntimeSettingsAndroid>("KZ.ContentManagement.Runtime.RuntimeSettingsAndroid", "KZ.ContentManagement.Generated.Internal.Runtime");
    return *runtimeSettings;
}

namespace
{
constexpr char BACKEND_KEY_GAME_ID[] = "interstitialmanager.game.id";
constexpr char BACKEND_KEY_ITEM_ID[] = "interstitialmanager.item.id";
constexpr char BACKEND_KEY_REWARDED[] = "interstitialmanager.item.rewarded";

// A missing key reads as empty text, so callers can't tell it from a key whose value is empty.
std::string TextOf(const Placement& placement, const char* key)
{
    const auto found = placement.find(key);
    return found == placement.end() ? "" : found->second;
}

class Platform final : public Runtime::IPlatform
{
public:
    std::string ID() const override { return "Android"; }
    std::string Name() const override { return "Android"; }

    void SetUserManagerBackendData(Runtime::BackendData& backendData) const override
    {
        backendData["android.playservices.enable"] = RuntimeSettingsAndroid::UseGooglePlayServices() ? "1" : "0";
        // Without cloud saves the scope key is left out altogether, while the key above is written
        // as "0" when it's off.
        if (RuntimeSettingsAndroid::UseCloudSave())
            backendData["android.playservices.scope.0"] = "Drive.SCOPE_APPFOLDER";
    }

    void InitInterstitialManager(InterstitialManager& manager) const override
    {
        const std::string module = RuntimeSettingsAndroid::InterstitialsModule();
        Log("InitInterstitialManager InterstitialsModule: " + (module.empty() ? "null" : module));
        // With no module, or with the one that stands for none, the manager isn't even initialised
        // from here.
        if (module.empty() || module == "com.kz.interstitials.None")
            return;
        manager.Init();
        // Placements are filed under the last part of the module's name:
        // "com.kz.interstitials.Abc" gives "Abc". Without a dot, rfind gives npos, npos + 1 wraps
        // to 0 and the whole name is used.
        const std::string network = module.substr(module.rfind('.') + 1);
        const PlacementTable table = RuntimeSettingsAndroid::InterstitialItemIDs();
        Log("InitInterstitialManager Default BACKEND");
        Log(Format("InitInterstitialManager InterstitialItemIDs count {0}, enumString {1}", table.size(), network));
        const auto placements = table.find(network);
        // From here the manager is initialised but gets no backend; the log lists the names that
        // the table does have.
        if (placements == table.end())
        {
            LogWarning(Format("InitInterstitialManager NO ENTRY ({0}) IN InterstitialItemIDs count: {1}", module, table.size()));
            for (const auto& [name, list] : table)
                LogInfo("Entries: " + name);
            return;
        }
        int index = 0;
        for (const Placement& placement : placements->second)
        {
            Log(Format("InitInterstitialManager index {0} add {1}", index++, TextOf(placement, RuntimeSettingsAndroid::AD_KEY_ID)));
            Add(manager, placement, module);
        }
    }

private:
    static void Log(const std::string& line)
    {
        if (RuntimeSettingsAndroid::InterstitialsEnableLogs)
            LogInfo(line);
    }

    // CreateBackend gets only the item and the module, so the other values have to be handed over
    // before it, anew for each placement. The item also serves as the identifier of the backend's
    // module.
    static void Add(InterstitialManager& manager, const Placement& placement, const std::string& module)
    {
        const std::string item = TextOf(placement, RuntimeSettingsAndroid::AD_KEY_ID);
        // Only the exact text "RewardedAd" counts; a placement without a type is an unrewarded one
        // and sends "0" as its reward.
        const bool isRewarded = TextOf(placement, RuntimeSettingsAndroid::AD_KEY_TYPE) == "RewardedAd";
        manager.AddBackendData(BACKEND_KEY_GAME_ID, RuntimeSettingsAndroid::InterstitialGameID());
        manager.AddBackendData(BACKEND_KEY_ITEM_ID, item);
        manager.AddBackendData(BACKEND_KEY_REWARDED, isRewarded ? TextOf(placement, RuntimeSettingsAndroid::AD_KEY_REWARD) : "0");
        manager.CreateBackend(item, module);
    }
};

// The class is tied to its two names by constructing this object; settings() above asks for its
// type with a pair of the same form.
const RuntimeUtil::Generated<Runtime::IPlatform, Platform> generated("KZ.ContentManagement.Platforms.Android.Platform", "KZ.ContentManagement.Android.Runtime");
}
}
