// InterstitialDelegate.h
// Where the older service has modules for the game's films, they come from it. Its answers go on to whoever shows the
// films in the scene.
#pragma once

#include "InterstitialManager/InterstitialManager.h"

class InterstitialDelegate : public kzutil::InterstitialManager::Delegate
{
public:
    // False: the older service doesn't have that film, ask the newer one.
    static bool RequestInterstitial(const std::string& item);
    static bool ShowInterstitial(const std::string& item);

    void OnInterstitialReceived(const std::string& moduleIdentifier) override;
    void OnRewardedInterstitialReceived(const std::string& moduleIdentifier, int32_t reward) override;
    void OnRewardedInterstitialFinished(const std::string& moduleIdentifier, int32_t reward) override;
    void OnFailedToReceiveInterstitial(const std::string& moduleIdentifier, kzutil::InterstitialError errorCode) override;
    void OnPresentInterstitial(const std::string& moduleIdentifier) override;
    void OnInterstitialDismissed(const std::string& moduleIdentifier) override;
    void OnLeaveApplication(const std::string& moduleIdentifier) override;

private:
    std::string mUnfinished;                    // the film with a reward that runs
};
