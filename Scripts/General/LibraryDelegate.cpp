/*
 * Starts the services in two steps. Created keeps the first object for the whole run and starts
 * what needs no settings from Config: analytics, language, adverts and, if preLoadSocialGaming is
 * set, social gaming. InitBackendPostLoad runs after loading, when Config can give the values for
 * dialogs and films, and starts the rest. StartService is the shared way of joining a listener to
 * its manager.
 */
#include "Scripts/General/LibraryDelegate.h"

#include "AnalyticsManager/AnalyticsManager.h"
#include "CloudStorageManager/CloudStorageManager.h"
#include "Configuration/GeneratedPluginConfigurations.h"
#include "CoreFramework/PluginRegistry.h"
#include "DialogManager/DialogManager.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Files/Preferences.h"
#include "KZ.ContentManagement/ServiceStart.h"
#include "KZ.CoreFramework/Framework.h"
#include "KZ.CoreFramework/UserManager.h"
#include "Scripts/CloudStorage/CloudStorageDelegate.h"
#include "Scripts/General/AdDelegate.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/InterstitialDelegate.h"
#include "Scripts/General/SocialGamingDelegate.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Social/RequestManager.h"
#include "Scripts/Social/SocialQuestManager.h"
#include "SocialGamingManager/SocialGamingManager.h"

const ComponentClass<LibraryDelegate> LibraryDelegate::registered =
    ComponentClass<LibraryDelegate>("LibraryDelegate").Field("preLoadSocialGaming", &LibraryDelegate::preLoadSocialGaming);

void LibraryDelegate::Created()
{
    static Ref<LibraryDelegate> first;
    // A further copy, such as one from the same scene loaded again, goes before it has started
    // anything.
    if (first)
        return Destroy(object());
    first = this;
    object()->KeepAcrossScenes();
    kzutil::Framework::SetKeepScreenOn(true);
    kzutil::PluginRegistry::Startup();
    kzutil::PluginRegistry::DumpRegistry();
    kzutil::AnalyticsManager::Instance()->Init();
    KZ::Framework::Init();
    if (Settings::Flag("services.runtime", false))
        StartRoutine(KZ::ContentManagement::ServiceStart::Run(kzinternal::GeneratedPluginConfigurations::Achievements()));
    InitBackendPreLoad();
    Helper::RunAfterLoading(*this, [this] { InitBackendPostLoad(); });
}

void LibraryDelegate::InitBackendPreLoad()
{
    kzutil::Language::Load("Localization");
    SetupAds();
    kzutil::Framework::RequestNotificationPermission();
    if (preLoadSocialGaming)
        SetupSocialGaming();
}

void LibraryDelegate::InitBackendPostLoad()
{
    const Config* config = GlobalGameObjects::Config();
    // Without a Config object the services start with the defaults of ConfigData.
    const ConfigData data = config ? config->configData() : ConfigData();
    SetupDialogs(data);
    SetupInterstitials(data);
    // The counterpart of the check in InitBackendPreLoad: social gaming is started in one of the
    // two places, not in both.
    if (!preLoadSocialGaming)
        SetupSocialGaming();
    SetupCloudStorage();
}

// Listeners stay for the rest of the run, like the managers.
template <class Listener, class Manager> static void StartService()
{
    // There is one listener for each pair of types. It's added before Init, so answers that come
    // during Init can reach it.
    static Listener listener;
    Manager::Instance()->AddDelegate(&listener);
    Manager::Instance()->Init();
}

void LibraryDelegate::SetupAds() { StartService<AdDelegate, kzutil::AdManager>(); }

void LibraryDelegate::SetupSocialGaming()
{
    StartService<SocialGamingDelegate, kzutil::SocialGamingManager>();
    // Further listeners join the same manager, whose Init is called again for each of them.
    if (RequestManager::GOOGLE_GIFTS())
        StartService<RequestManager, kzutil::SocialGamingManager>();
    if (SocialQuestManager::GOOGLE_QUESTS())
        StartService<SocialQuestManager, kzutil::SocialGamingManager>();
}

void LibraryDelegate::SetupCloudStorage() { StartService<CloudStorageDelegate, kzutil::CloudStorageManager>(); }

void LibraryDelegate::SetupDialogs(const ConfigData& data)
{
    kzutil::DialogManager* dialogs = kzutil::DialogManager::Instance();
    int index = 0;
    // The order of the list makes the keys: with rateMeTimeout2 at 300, "rateme.timeout.2" gets
    // "300". All four are set before Init.
    for (const int seconds : { data.rateMeTimeout0, data.rateMeTimeout1, data.rateMeTimeout2, data.rateMeTimeout3 })
        dialogs->SetBackendData(Config::RATE_ME_DIALOG_MODULE_IDENTIFIER, "rateme.timeout." + std::to_string(index++), std::to_string(seconds));
    dialogs->Init();
}

void LibraryDelegate::SetupInterstitials(const ConfigData& data)
{
    // Weights go in as text, and before StartService calls Init on the manager.
    const auto weigh = [](const char* network, int weight) {
        kzutil::InterstitialManager::Instance()->SetBackendData(Config::VIDEO_INTERSTITIALS_MODULE_IDENTIFIER, network, std::to_string(weight));
    };
    weigh("AdColonyInterstitials", data.interstitialWeightAdColony);
    weigh("AdmobInterstitials", data.interstitialWeightAdMob);
    weigh("ChartboostInterstitials", data.interstitialWeightChartboost);
    StartService<InterstitialDelegate, kzutil::InterstitialManager>();
}
