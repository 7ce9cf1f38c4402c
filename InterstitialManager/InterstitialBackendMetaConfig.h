// InterstitialBackendMetaConfig.h
// The waterfall: asks several networks in turn for a film, heavier ones more often, until one has it. What they say it
// says as its own.
#pragma once

#include "CoreFramework/ModuleRotation.h"
#include "InterstitialManager/InterstitialManager.h"

#include <set>

namespace kzinternal
{
class InterstitialBackendMetaConfig : public InterstitialConnector, public kzutil::InterstitialManager::Delegate
{
public:
    static std::unique_ptr<AbstractBackendConnector> CreateBackend(const std::string& moduleIdentifier, const std::string& moduleType);

    using InterstitialConnector::InterstitialConnector;
    bool Create() override;
    void Init() override {}
    void Dispose() override {}
    void RequestInterstitial() override;                // again while one is on its way: that one is enough
    bool IsInterstitialReady() override;
    void ShowInterstitial() override;

    void OnInterstitialReceived(const std::string& moduleIdentifier) override;
    void OnRewardedInterstitialReceived(const std::string& moduleIdentifier, int32_t reward) override;
    void OnRewardedInterstitialFinished(const std::string& moduleIdentifier, int32_t reward) override;
    void OnFailedToReceiveInterstitial(const std::string& moduleIdentifier, kzutil::InterstitialError errorCode) override;
    void OnPresentInterstitial(const std::string& moduleIdentifier) override;
    void OnInterstitialDismissed(const std::string& moduleIdentifier) override;
    void OnLeaveApplication(const std::string& moduleIdentifier) override;

private:
    bool SelectNextPlatform();
    void Say(CallbackMethods what, const MessageArguments& arguments = {}) const;

    ModuleRotation mBackends;
    std::set<std::string> mFailedItems;                 // of this request
    std::string mCurrentBackend;                        // empty: none had a film
    size_t mBackendIndex = 0;                           // where the last search began
    int mCurrentAttempts = 0;
    bool mIsRequestPending = false;
};
}
