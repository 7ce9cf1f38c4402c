// InterstitialConnector.h
// A module that has films to show. As it stands here it has none.
#pragma once

#include "CoreFramework/AbstractBackendConnector.h"
#include "Host/InterstitialService.h"

namespace kzinternal
{
// The calls that InterstitialManager makes on a module. The defaults neither show nor answer
// anything, so a module that can be asked for a film has to override RequestInterstitial and
// report the outcome itself.
class InterstitialConnector : public AbstractBackendConnector
{
public:
    // The values are those of the service, so one switch in OnNativeMessageReceived can serve the
    // phone's answers and those that modules send themselves.
    enum CallbackMethods
    {
        CALLBACK_DEFAULT_INTERSTITIAL_RECEIVED = InterstitialService::kReceived,
        CALLBACK_REWARDED_INTERSTITIAL_RECEIVED = InterstitialService::kRewardedReceived,
        CALLBACK_REWARDED_INTERSTITIAL_FINISHED = InterstitialService::kRewardedFinished,
        CALLBACK_FAILED_INTERSTITIAL = InterstitialService::kFailed,
        CALLBACK_PRESENT_INTERSTITIAL = InterstitialService::kPresented,
        CALLBACK_DISMISS_INTERSTITIAL = InterstitialService::kDismissed,
        CALLBACK_LEAVE_APPLICATION = InterstitialService::kLeftApplication,
    };

    using AbstractBackendConnector::AbstractBackendConnector;
    virtual void RequestInterstitial() {}
    virtual bool IsInterstitialReady() { return false; }
    virtual void ShowInterstitial() {}
};
}
