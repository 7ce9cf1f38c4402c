// AdDelegate.h
// Pauses the game while the banner's advert covers it.
#pragma once

#include "AdManager/AdManager.h"

class AdDelegate : public kzutil::AdManager::Delegate
{
public:
    void OnAdReceived(const std::string& moduleIdentifier) override;
    void OnAdFailed(const std::string& moduleIdentifier, kzutil::AdError errorCode) override;
    void OnPresentAd(const std::string& moduleIdentifier) override;
    void OnAdDismissed(const std::string& moduleIdentifier) override;
    void OnLeaveApplication(const std::string& moduleIdentifier) override;
    void OnRemoveAdButtonPressed(const std::string& moduleIdentifier) override;

private:
    void Pause();

    Ref<class PauseHandler> mPaused;            // that of the scene which it has paused
};
