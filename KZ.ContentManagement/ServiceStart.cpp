/*
 * Starts the game's services one after another in a single routine and raises a flag once the last
 * step is through. The Android managers come first, then the store, the players and the cloud
 * saves, whose waits finish before the next step begins; the resource bundles follow.
 */
#include "KZ.ContentManagement/ServiceStart.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "KZ.ContentManagement/AssetBundleManager.h"
#include "KZ.CoreFramework/Android/ExpansionFileManager.h"
#include "KZ.CoreFramework/Android/MoregamesManager.h"
#include "KZ.CoreFramework/Android/PermissionManager.h"
#include "KZ.CoreFramework/CloudSaveManager.h"
#include "KZ.CoreFramework/RuntimeUtil.h"
#include "KZ.CoreFramework/StoreManager.h"
#include "KZ.CoreFramework/UserManager.h"

using namespace KZ::ContentManagement;

static constexpr int kSaveSlots = 3;
static bool sIsDone = false;

bool ServiceStart::IsDone() { return sIsDone; }

Routine ServiceStart::Run(Runtime::Achievements achievements)
{
    // Lowered first, so that during a repeated run IsDone doesn't still report the end of the
    // earlier one.
    sIsDone = false;
    Android::PermissionManager::Instance().Init();
    Android::ExpansionFileManager::Instance().Init();
    co_await Android::ExpansionFileManager::Instance().CheckExpansionFiles();
    Android::MoregamesManager::Instance().Init({});

    const auto store = StoreManagerExtensions::InitAsync(StoreManager::Instance());
    co_await store->Wait();
    const auto players = UserManagerExtensions::InitAsync(UserManager::Instance(), achievements);
    co_await players->Wait();
    // Shared between this routine and the handler, which is copied on its way to the event. It
    // stays false unless the answer is SUCCESS.
    const auto saves = std::make_shared<bool>(false);
    co_await CloudSaveManager::Instance().InitAsync(kSaveSlots, [saves](CloudSaveManager::Result result) { *saves = result.ResultCode == CloudSaveManager::ResultCode::SUCCESS; });
    AssetBundles::AssetBundleManager::LoadResourceBundles();
    LogInfo(Format("The newer services have begun: store {0}, players {1}, saves {2}", store->Result(), players->Result(), *saves));
    sIsDone = true;
}
