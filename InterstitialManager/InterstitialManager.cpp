/*
 * Stands between those who want films and the modules that have them. Calls go out to the
 * connector that ReadyModule finds for an identifier; answers come in through
 * OnNativeMessageReceived, which turns their number into a call to the delegates. The registration
 * ties each module type to what makes its connector: the phone's for the networks, the waterfall
 * for "metaconfig", which calls this same manager again for each backend it tries.
 */
#include "InterstitialManager/InterstitialManager.h"

#include "CoreFramework/NativeMessageHandler.h"
#include "CoreFramework/PluginRegistry.h"
#include "InterstitialManager/InterstitialBackendMetaConfig.h"
#include "InterstitialManager/InterstitialConnectorJava.h"

using namespace kzutil;
using namespace kzinternal;

namespace
{
// Answers a request with a failure instead of silence, so that a waterfall that asked it can move
// on to its next backend.
class InterstitialBackendDummy : public BackendDummy<InterstitialConnector>
{
public:
    using BackendDummy::BackendDummy;
    void RequestInterstitial() override
    {
        // Arguments travel as texts, so the error goes out as its number and is read back with
        // Int(0) below.
        const std::string noFill = std::to_string(static_cast<int>(InterstitialError::ERROR_NO_FILL));
        NativeMessageHandler::FireNativeCallback(InterstitialManager::Instance()->GetReceiverId(), CALLBACK_FAILED_INTERSTITIAL, ModuleIdentifier, { noFill });
    }
};

ModuleDescriptor Network(const char* moduleType, const char* moduleClass)
{
    // The lambda keeps the pointer and not the text, so moduleClass has to live as long as the
    // descriptor; the literals below do.
    return { moduleType, [moduleClass](const std::string& identifier, const std::string& type) {
        return std::make_unique<InterstitialConnectorJava>(identifier, type, moduleClass);
    } };
}

// A static object carries the registration, so no other code has to call it by name. A further
// network needs a line here with its type and the phone's class for it.
const PluginAttribute plugin(13, [] {
    for (const ModuleDescriptor& type : {
             Network("adcolony", "com.kz.framework.InterstitialBackendAdColony"),
             Network("admob", "com.kz.framework.InterstitialBackendAdmob"),
             Network("chartboost", "com.kz.framework.InterstitialBackendChartboost"),
             ModuleDescriptor{ "metaconfig", &InterstitialBackendMetaConfig::CreateBackend },
         })
        PluginRegistry::RegisterModuleType(type, ClassInfo::Of<InterstitialManager>());
});
}

void InterstitialManager::RequestInterstitial(const std::string& moduleIdentifier)
{
    // If no module is ready, the request ends here, and this method reports no failure to the
    // delegates.
    if (InterstitialConnector* module = ReadyModule(moduleIdentifier))
        module->RequestInterstitial();
}

bool InterstitialManager::IsInterstitialReady(const std::string& moduleIdentifier) const
{
    InterstitialConnector* module = ReadyModule(moduleIdentifier);
    return module && module->IsInterstitialReady();
}

void InterstitialManager::ShowInterstitial(const std::string& moduleIdentifier)
{
    if (InterstitialConnector* module = ReadyModule(moduleIdentifier))
        module->ShowInterstitial();
}

void InterstitialManager::OnNativeMessageReceived(int callbackMethod, const std::string& moduleIdentifier, const MessageArguments& messageArguments, const Bytes&)
{
    // A number without a case is passed over, and no delegate hears of it.
    switch (callbackMethod)
    {
    case InterstitialConnector::CALLBACK_DEFAULT_INTERSTITIAL_RECEIVED:
        return Tell(&Delegate::OnInterstitialReceived, moduleIdentifier);
    case InterstitialConnector::CALLBACK_REWARDED_INTERSTITIAL_RECEIVED:
        return Tell(&Delegate::OnRewardedInterstitialReceived, moduleIdentifier, messageArguments.Int(0));
    case InterstitialConnector::CALLBACK_REWARDED_INTERSTITIAL_FINISHED:
        return Tell(&Delegate::OnRewardedInterstitialFinished, moduleIdentifier, messageArguments.Int(0));
    case InterstitialConnector::CALLBACK_FAILED_INTERSTITIAL:
        // The first argument has to be the number of the error, as the dummy and the waterfall
        // send it.
        return Tell(&Delegate::OnFailedToReceiveInterstitial, moduleIdentifier, static_cast<Error>(messageArguments.Int(0)));
    case InterstitialConnector::CALLBACK_PRESENT_INTERSTITIAL:
        return Tell(&Delegate::OnPresentInterstitial, moduleIdentifier);
    case InterstitialConnector::CALLBACK_DISMISS_INTERSTITIAL:
        return Tell(&Delegate::OnInterstitialDismissed, moduleIdentifier);
    case InterstitialConnector::CALLBACK_LEAVE_APPLICATION:
        return Tell(&Delegate::OnLeaveApplication, moduleIdentifier);
    }
}

ServiceManager::Module InterstitialManager::CreateDummyConnector(const std::string& moduleIdentifier)
{
    return std::make_unique<InterstitialBackendDummy>(moduleIdentifier);
}
