/*
 * Finds the project's settings and starts the store and user managers for a platform. Both starts
 * follow one path: gather the backend data, call Init on the manager, and finish the AsyncOp with
 * what InitFinished reports.
 */
#include "KZ.ContentManagement/RuntimeSettings.h"

#include "KZ.ContentManagement/DLCUtil.h"
#include "KZ.CoreFramework/EventAnswer.h"
#include "KZ.CoreFramework/RuntimeUtil.h"
#include "KZ.CoreFramework/StoreManager.h"
#include "KZ.CoreFramework/UserManager.h"

using namespace KZ::ContentManagement;
using AssetBundles::AsyncOp;
using AssetBundles::DLCUtil;

Runtime::IRuntimeSettings& Runtime::RuntimeSettings::settings()
{
    static std::unique_ptr<IRuntimeSettings> cachedSettings;
    if (!cachedSettings)
        cachedSettings = RuntimeUtil::GetGeneratedRuntimeType<IRuntimeSettings>("KZ.ContentManagement.Generated.Runtime.RuntimeSettings", "KZ.ContentManagement.Generated.Internal.Runtime");
    return *cachedSettings;
}

// Starts a manager and waits for what it says of it.
template <class Start> static Routine Begin(std::shared_ptr<AsyncOp<bool>> op, Event<bool>& initFinished, Start start)
{
    // The filter accepts any answer, so a failed start ends the wait as well and op finishes with
    // false.
    return KZ::WaitForAnswer(initFinished, std::move(start), [](bool) { return true; }, [op](bool success) { op->Finish(success); });
}

std::shared_ptr<AsyncOp<bool>> Runtime::IPlatform::InitStoreManager() const
{
    return AssetBundles::NewAsyncOp<bool>([this](std::shared_ptr<AsyncOp<bool>> op) {
        return Begin(std::move(op), StoreManager::Instance().InitFinished, [this] {
            BackendData data;
            // A package named "Winter" that the store calls "w1" gives "map.Winter" = "w1". The
            // game itself is left out.
            for (const int dlc : DLCUtil::DLCs(false))
                data["map." + DLCUtil::DLCName(dlc)] = DLCStoreMapping::GetDlcIdentifier(dlc);
            SetStoreManagerBackendData(data);
            StoreManager::Instance().Init(data);
        });
    });
}

static Routine HasBegun(std::shared_ptr<AsyncOp<bool>> op)
{
    op->Finish(true);
    co_return;
}

std::shared_ptr<AsyncOp<bool>> Runtime::IPlatform::InitUserManager(const Achievements& achievementConfiguration, const BackendData& customData) const
{
    // The configuration and data are copied because the routine may outlive this call. The
    // platform isn't: it has to live until the start is over.
    return AssetBundles::NewAsyncOp<bool>([this, achievementConfiguration, customData](std::shared_ptr<AsyncOp<bool>> op) {
        if (UserManager::Instance().HasBegun())
            return HasBegun(std::move(op));             // a second start would never be answered
        return Begin(std::move(op), UserManager::Instance().InitFinished, [this, achievementConfiguration, customData] {
            BackendData data;
            SetUserManagerBackendData(data);
            // insert keeps what is there, so the platform's values win over customData under the
            // same key.
            data.insert(customData.begin(), customData.end());
            UserManager::Instance().Init(data, achievementConfiguration);
        });
    });
}
