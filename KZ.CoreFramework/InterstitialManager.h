// InterstitialManager.h
// Films that fill the screen. Each has a name, is loaded ahead of time and is gone once it was shown. Whoever watches a
// rewarded one to its end gets what it pays.
#pragma once

#include "CoreFramework/NativeMessage.h"
#include "Engine/Core/Behaviour.h"
#include "Engine/Core/NamedEnum.h"

#include <functional>
#include <string>

namespace KZ
{
class InterstitialManager : public Behaviour, public kzinternal::INativeMessageReceiver
{
public:
    NAMED_ENUM(InterstitialError,
        INTERSTITIAL_ERROR_NETWORK = 0,
        INTERSTITIAL_ERROR_AD_BLOCKER_DETECTED = 1,
        INTERSTITIAL_ERROR_INITIALIZE_FAILED = 2,
        INTERSTITIAL_ERROR_ALREADY_SHOWING = 3,
        INTERSTITIAL_ERROR_NO_FILL = 4,
        INTERSTITIAL_ERROR_INVALID_REQUEST = 5,
        INTERSTITIAL_ERROR_UNKNOWN = 6,
    );
    using ItemHandler = std::function<void(const std::string& itemID)>;
    using FailureHandler = std::function<void(const std::string& itemID, InterstitialError errorCode, const std::string& errorMessage)>;
    using CompleteHandler = std::function<void(const std::string& itemID, int itemReward)>;

    static InterstitialManager& Instance();

    void Init();                                        // again is harmless
    void AddBackendData(const std::string& key, const std::string& value);
    void CreateBackend(const std::string& itemIdentifier, const std::string& moduleClass);     // with the data added before

    // The handlers take the place of those of the last call, also for films that were asked for before.
    void RequestInterstitial(const std::string& itemIdentifier, ItemHandler success, FailureHandler failure);
    void ShowInterstitial(const std::string& itemIdentifier, ItemHandler start, FailureHandler failure, CompleteHandler complete);

    void OnNativeMessageReceived(int callbackMethod, const std::string& moduleIdentifier, const MessageArguments& messageArguments, const Bytes& binaryData) override;

protected:
    void Destroyed() override;

private:
    static const ComponentClass<InterstitialManager> registered;

    int receiverIdentifier = -1;                        // until Init
    ItemHandler interstitialLoadSuccessHandler;
    FailureHandler interstitialLoadFailureHandler;
    ItemHandler interstitialShowStartHandler;
    FailureHandler interstitialShowFailureHandler;
    CompleteHandler interstitialShowCompleteHandler;
};
}
