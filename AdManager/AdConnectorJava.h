// AdConnectorJava.h
// The phone's own banner.
#pragma once

#include "AdManager/AdManager.h"
#include "CoreFramework/PhoneConnector.h"
#include "Host/AdService.h"

namespace kzinternal
{
// Each override passes the call to the phone's service under ModuleIdentifier, which tells the
// service whose banner is meant.
class AdConnectorJava : public PhoneConnector<kzutil::AdManager, AdService>
{
public:
    using PhoneConnector::PhoneConnector;
    void RequestAd() override
    {
        service().requestAd(ModuleIdentifier);
        // Asking for a banner also means wanting it. AdManager schedules a retry only while
        // GetAdVisibility is true.
        mAdVisible = true;
    }
    void SetAdVisibility(bool visible) override
    {
        // GetAdVisibility answers from this field and doesn't ask the phone.
        mAdVisible = visible;
        service().setAdVisibility(ModuleIdentifier, visible);
    }
    Vector2 GetAdDimension() const override
    {
        return { static_cast<float>(service().getAdWidth(ModuleIdentifier)), static_cast<float>(service().getAdHeight(ModuleIdentifier)) };
    }
    void StartRemoveAdButtonAnimation() override { service().startRemoveAdButtonAnimation(ModuleIdentifier); }
    void StopRemoveAdButtonAnimation(bool reenableButton) override { service().stopRemoveAdButtonAnimation(ModuleIdentifier, reenableButton); }
};
}
