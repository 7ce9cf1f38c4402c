#include "Scripts/General/LibraryDelegate.h"

#include "AdManager/AdManager.h"
#include "AnalyticsManager/AnalyticsManager.h"
#include "CloudStorageManager/CloudStorageManager.h"
#include "CoreFramework/PluginRegistry.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "KZ.CoreFramework/Framework.h"
#include "Scripts/CloudStorage/CloudStorageDelegate.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/SocialGamingDelegate.h"
#include "Scripts/Localization/Language.h"
#include "SocialGamingManager/SocialGamingManager.h"

const ComponentClass<LibraryDelegate> LibraryDelegate::registered = ComponentClass<LibraryDelegate>("LibraryDelegate");

void LibraryDelegate::Created()
{
    static Ref<LibraryDelegate> first;
    if (first)
        return Destroy(object());
    first = this;
    object()->KeepAcrossScenes();
    kzutil::Framework::SetKeepScreenOn(true);
    kzutil::PluginRegistry::Startup();
    kzutil::PluginRegistry::DumpRegistry();
    kzutil::AnalyticsManager::Instance()->Init();
    KZ::Framework::Init();
    InitBackendPreLoad();
    Helper::RunAfterLoading(*this, &LibraryDelegate::InitBackendPostLoad);
}

void LibraryDelegate::InitBackendPreLoad()
{
    kzutil::Language::Load("Localization");
    kzutil::AdManager::Instance()->Init();
    kzutil::Framework::RequestNotificationPermission();
    SetupSocialGaming();
}

void LibraryDelegate::InitBackendPostLoad() { SetupCloudStorage(); }

void LibraryDelegate::SetupSocialGaming()
{
    static SocialGamingDelegate listener;
    kzutil::SocialGamingManager::Instance()->AddDelegate(&listener);
    kzutil::SocialGamingManager::Instance()->Init();
}

void LibraryDelegate::SetupCloudStorage()
{
    static CloudStorageDelegate listener;
    kzutil::CloudStorageManager::Instance()->AddDelegate(&listener);
    kzutil::CloudStorageManager::Instance()->Init();
}
