// AdConnector.h
// A module that fills the banner. As it stands here it has none to show.
#pragma once

#include "CoreFramework/AbstractBackendConnector.h"
#include "Engine/Maths/Vector.h"
#include "Host/AdService.h"

namespace kzinternal
{
class AdConnector : public AbstractBackendConnector
{
public:
    enum CallbackMethods
    {
        CALLBACK_FIRE_ON_AD_RECEIVED = AdService::kReceived,
        CALLBACK_FIRE_ON_AD_FAILED = AdService::kFailed,
        CALLBACK_FIRE_ON_PRESENT_AD = AdService::kPresented,
        CALLBACK_FIRE_ON_AD_DISMISSED = AdService::kDismissed,
        CALLBACK_FIRE_ON_LEAVE_APPLICATION = AdService::kLeftApplication,
        CALLBACK_FIRE_ON_REMOVE_ADBUTTON_PRESSED = AdService::kRemoveButtonPressed,
    };

    using AbstractBackendConnector::AbstractBackendConnector;
    virtual void RequestAd() {}
    virtual void SetAdVisibility(bool visible) { mAdVisible = visible; }
    virtual bool GetAdVisibility() const { return mAdVisible; }
    virtual Vector2 GetAdDimension() const { return {}; }               // pixels
    virtual void StartRemoveAdButtonAnimation() {}
    virtual void StopRemoveAdButtonAnimation(bool) {}                   // whether the button works again

    bool HasReceivedAd = false;

protected:
    bool mAdVisible = false;                    // wanted, that is
};
}
