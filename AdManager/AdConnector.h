// AdConnector.h
// A module that fills the banner. As it stands here it has none to show.
#pragma once

#include "CoreFramework/AbstractBackendConnector.h"
#include "Engine/Maths/Vector.h"

namespace kzinternal
{
class AdConnector : public AbstractBackendConnector
{
public:
    enum CallbackMethods
    {
        CALLBACK_FIRE_ON_AD_RECEIVED = 0,
        CALLBACK_FIRE_ON_AD_FAILED = 1,
        CALLBACK_FIRE_ON_PRESENT_AD = 2,
        CALLBACK_FIRE_ON_AD_DISMISSED = 3,
        CALLBACK_FIRE_ON_LEAVE_APPLICATION = 4,
        CALLBACK_FIRE_ON_REMOVE_ADBUTTON_PRESSED = 5,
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
