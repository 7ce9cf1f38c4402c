// AdService.h
// The phone's banner adverts. The module comes first.
#pragma once

#include "Host/PhoneService.h"

class AdService : public PhoneService
{
public:
    enum AnswerNumber
    {
        kReceived = 0,
        kFailed = 1,                    // why: 0 no identifier, 1 network, 2 nothing to show, 3 wrong request, 4 unknown
        kPresented = 2,                 // it covers the game
        kDismissed = 3,
        kLeftApplication = 4,
        kRemoveButtonPressed = 5,
    };

    virtual void requestAd(const std::string&) {}
    virtual void setAdVisibility(const std::string&, bool) {}
    virtual int getAdWidth(const std::string&) { return 0; }            // pixels
    virtual int getAdHeight(const std::string&) { return 0; }
    virtual void startRemoveAdButtonAnimation(const std::string&) {}
    virtual void stopRemoveAdButtonAnimation(const std::string&, bool) {}       // whether the button works again
};
