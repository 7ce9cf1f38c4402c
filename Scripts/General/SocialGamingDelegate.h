// SocialGamingDelegate.h
// Hears what the social-gaming service says, for as long as the program runs.
#pragma once

#include "SocialGamingManager/SocialGaming.h"

class SocialGamingDelegate : public kzutil::SocialGaming::Delegate
{
public:
    void OnLogin(const std::string& moduleIdentifier, const kzutil::SocialGaming::Player& player) override;
    void OnAchievementsReceived(const std::string& moduleIdentifier, const std::vector<kzutil::SocialGaming::Achievement>& list) override;
    void OnFailedToReceiveAchievements(const std::string& moduleIdentifier) override;
    void OnFailedToSubmitAchievement(const std::string& moduleIdentifier, const std::string& achievement) override;

    // The settings dialog takes the gamepad away from the game while a page of the service is open.
    void OnSocialGamingUIClosed(const std::string& moduleIdentifier) override;
};
