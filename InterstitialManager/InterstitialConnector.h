// InterstitialConnector.h
// A module that has films to show. As it stands here it has none.
#pragma once

#include "CoreFramework/AbstractBackendConnector.h"

namespace kzinternal
{
class InterstitialConnector : public AbstractBackendConnector
{
public:
    enum CallbackMethods
    {
        CALLBACK_DEFAULT_INTERSTITIAL_RECEIVED = 0,
        CALLBACK_REWARDED_INTERSTITIAL_RECEIVED = 1,
        CALLBACK_REWARDED_INTERSTITIAL_FINISHED = 2,
        CALLBACK_FAILED_INTERSTITIAL = 3,
        CALLBACK_PRESENT_INTERSTITIAL = 4,
        CALLBACK_DISMISS_INTERSTITIAL = 5,
        CALLBACK_LEAVE_APPLICATION = 6,
    };

    using AbstractBackendConnector::AbstractBackendConnector;
    virtual void RequestInterstitial() {}
    virtual bool IsInterstitialReady() { return false; }
    virtual void ShowInterstitial() {}
};
}
