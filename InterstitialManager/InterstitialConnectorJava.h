// InterstitialConnectorJava.h
// The films of a network, as the phone shows them.
#pragma once

#include "CoreFramework/PhoneConnector.h"
#include "Host/InterstitialService.h"
#include "InterstitialManager/InterstitialManager.h"

namespace kzinternal
{
// Hands the three calls to the phone's service with the module's identifier, by which the service
// can tell its modules apart. RequestInterstitial returns nothing: the outcome comes later, as a
// message with one of the service's answer numbers.
class InterstitialConnectorJava : public PhoneConnector<kzutil::InterstitialManager, InterstitialService>
{
public:
    using PhoneConnector::PhoneConnector;
    void RequestInterstitial() override { service().requestInterstitial(ModuleIdentifier); }
    bool IsInterstitialReady() override { return service().isInterstitialReady(ModuleIdentifier); }
    void ShowInterstitial() override { service().showInterstitial(ModuleIdentifier); }
};
}
