/*
 * Carries banner requests to the chosen module and the module's messages back to the listeners.
 * Outgoing calls look the module up first and do nothing, or give a default answer, when none is
 * ready. Incoming messages first update the manager's own state and then go to the listeners. Both
 * directions share the set of scheduled retries: a network failure puts an identifier in, while a
 * new request, a hidden banner or a received one takes it out.
 */
#include "AdManager/AdManager.h"

#include "AdManager/AdConnectorJava.h"
#include "CoreFramework/NativeMessageHandler.h"
#include "CoreFramework/PluginRegistry.h"

using namespace kzutil;
using namespace kzinternal;

namespace
{
constexpr float kRetryDelay = 40;               // seconds of the game

// Answers each request with a failure, so listeners hear OnAdFailed even without a real service.
class AdBackendDummy : public BackendDummy<AdConnector>
{
public:
    using BackendDummy::BackendDummy;
    // Dropping the wish keeps mAdVisible false here.
    void SetAdVisibility(bool) override {}
    void RequestAd() override
    {
        // Arguments travel as text: ERROR_NO_FILL goes out as "2" and is read back with Int(0).
        // Being no network error, it schedules no retry.
        const std::string noFill = std::to_string(static_cast<int>(AdError::ERROR_NO_FILL));
        NativeMessageHandler::FireNativeCallback(AdManager::Instance()->GetReceiverId(), CALLBACK_FIRE_ON_AD_FAILED, ModuleIdentifier, { noFill });
    }
};

const PluginAttribute plugin(12, [] {
    PluginRegistry::RegisterModuleType(
        { "admob", [](const std::string& moduleIdentifier, const std::string& moduleType) {
             return std::make_unique<AdConnectorJava>(moduleIdentifier, moduleType, "com.kz.framework.AdBackendAdmob");
         } },
        ClassInfo::Of<AdManager>());
});
}

void AdManager::RequestAd(const std::string& moduleIdentifier)
{
    AdConnector* module = ReadyModule(moduleIdentifier);
    if (!module)
        return;
    // Uses the module's own identifier, since the caller may have left the argument out.
    UnscheduleAdFix(module->ModuleIdentifier);
    module->RequestAd();
}

void AdManager::SetAdVisibility(bool visible, const std::string& moduleIdentifier)
{
    AdConnector* module = ReadyModule(moduleIdentifier);
    if (!module)
        return;
    // A retry that outlived the hiding would call RequestAd, and that marks the banner as wanted
    // again.
    if (!visible)
        UnscheduleAdFix(module->ModuleIdentifier);
    module->SetAdVisibility(visible);
}

bool AdManager::GetAdVisibility(const std::string& moduleIdentifier) const
{
    const AdConnector* module = ReadyModule(moduleIdentifier);
    return module && module->GetAdVisibility();
}

Vector2 AdManager::GetAdDimension(const std::string& moduleIdentifier) const
{
    const AdConnector* module = ReadyModule(moduleIdentifier);
    return module ? module->GetAdDimension() : Vector2();
}

void AdManager::StartRemoveAdButtonAnimation(const std::string& moduleIdentifier)
{
    if (AdConnector* module = ReadyModule(moduleIdentifier))
        module->StartRemoveAdButtonAnimation();
}

void AdManager::StopRemoveAdButtonAnimation(bool reenableButton, const std::string& moduleIdentifier)
{
    if (AdConnector* module = ReadyModule(moduleIdentifier))
        module->StopRemoveAdButtonAnimation(reenableButton);
}

void AdManager::OnNativeMessageReceived(int callbackMethod, const std::string& moduleIdentifier, const MessageArguments& messageArguments, const Bytes&)
{
    AdConnector* module = ReadyModule(moduleIdentifier);
    switch (callbackMethod)
    {
    case AdConnector::CALLBACK_FIRE_ON_AD_RECEIVED:
        UnscheduleAdFix(moduleIdentifier);
        if (module)
            module->HasReceivedAd = true;
        return Tell(&Delegate::OnAdReceived, moduleIdentifier);
    case AdConnector::CALLBACK_FIRE_ON_AD_FAILED:
    {
        const auto error = static_cast<Error>(messageArguments.Int(0));
        // Other errors, an unwanted banner or one that has already come are only reported, not
        // retried.
        if (error == Error::ERROR_NETWORK && module && module->GetAdVisibility() && !module->HasReceivedAd)
            ScheduleAdFix(moduleIdentifier);
        return Tell(&Delegate::OnAdFailed, moduleIdentifier, error);
    }
    case AdConnector::CALLBACK_FIRE_ON_PRESENT_AD:
        return Tell(&Delegate::OnPresentAd, moduleIdentifier);
    case AdConnector::CALLBACK_FIRE_ON_AD_DISMISSED:
        return Tell(&Delegate::OnAdDismissed, moduleIdentifier);
    case AdConnector::CALLBACK_FIRE_ON_LEAVE_APPLICATION:
        return Tell(&Delegate::OnLeaveApplication, moduleIdentifier);
    case AdConnector::CALLBACK_FIRE_ON_REMOVE_ADBUTTON_PRESSED:
        return Tell(&Delegate::OnRemoveAdButtonPressed, moduleIdentifier);
    }
}

void AdManager::ScheduleAdFix(const std::string& moduleIdentifier)
{
    // A second failure during the wait finds the identifier already in the set and starts no
    // second routine.
    if (mScheduledAdFix.insert(moduleIdentifier).second)
        StartRoutine(RequestAdFix(moduleIdentifier));
}

Routine AdManager::RequestAdFix(std::string moduleIdentifier)
{
    co_await Seconds(kRetryDelay);
    // The set is asked again after the wait, because the retry may have been called off meanwhile.
    if (mScheduledAdFix.contains(moduleIdentifier))
        RequestAd(moduleIdentifier);
}

ServiceManager::Module AdManager::CreateDummyConnector(const std::string& moduleIdentifier) { return std::make_unique<AdBackendDummy>(moduleIdentifier); }
