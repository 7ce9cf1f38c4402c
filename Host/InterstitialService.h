// InterstitialService.h
// The phone's films, of the older kind. The module comes first.
#pragma once

#include "Host/PhoneService.h"

class InterstitialService : public PhoneService
{
public:
    enum AnswerNumber
    {
        kReceived = 0,
        kRewardedReceived = 1,          // what the player will get for it
        kRewardedFinished = 2,          // what the player gets
        kFailed = 3,                    // why: 0 network, 1 nothing to show, 2 wrong request, 3 unknown
        kPresented = 4,
        kDismissed = 5,
        kLeftApplication = 6,
    };

    virtual void requestInterstitial(const std::string&) {}
    virtual bool isInterstitialReady(const std::string&) { return false; }
    virtual void showInterstitial(const std::string&) {}
};
