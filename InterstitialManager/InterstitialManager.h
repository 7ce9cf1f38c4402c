// InterstitialManager.h
// Films across the whole screen, some with a reward, from one or several networks. The game has a newer way to them
// (KZ::InterstitialManager); this one is for devices that only know the older service.
#pragma once

#include "CoreFramework/AbstractManager.h"
#include "InterstitialManager/InterstitialConnector.h"

namespace kzutil
{
enum class InterstitialError
{
    ERROR_NETWORK = 0,
    ERROR_NO_FILL = 1,
    ERROR_INVALID_REQUEST = 2,
    ERROR_UNKNOWN = 3,
};

class InterstitialListener
{
public:
    virtual ~InterstitialListener() = default;
    virtual void OnInterstitialReceived(const std::string& moduleIdentifier) = 0;
    virtual void OnRewardedInterstitialReceived(const std::string& moduleIdentifier, int32_t reward) = 0;
    virtual void OnRewardedInterstitialFinished(const std::string& moduleIdentifier, int32_t reward) = 0;
    virtual void OnFailedToReceiveInterstitial(const std::string& moduleIdentifier, InterstitialError errorCode) = 0;
    virtual void OnPresentInterstitial(const std::string& moduleIdentifier) = 0;            // it covers the game
    virtual void OnInterstitialDismissed(const std::string& moduleIdentifier) = 0;
    virtual void OnLeaveApplication(const std::string& moduleIdentifier) = 0;
};

class InterstitialManager : public kzinternal::AbstractManager<InterstitialManager, kzinternal::InterstitialConnector, InterstitialListener>
{
public:
    using Error = InterstitialError;
    using Delegate = InterstitialListener;

    void RequestInterstitial(const std::string& moduleIdentifier = "");
    bool IsInterstitialReady(const std::string& moduleIdentifier = "") const;
    void ShowInterstitial(const std::string& moduleIdentifier = "");

    void OnNativeMessageReceived(int callbackMethod, const std::string& moduleIdentifier, const MessageArguments& messageArguments, const Bytes& binaryData) override;

protected:
    Module CreateDummyConnector(const std::string& moduleIdentifier) override;
};
}
