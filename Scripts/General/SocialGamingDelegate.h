// SocialGamingDelegate.h
// Hears what the social-gaming service says, for as long as the program runs.
#pragma once

#include "SocialGamingManager/SocialGaming.h"

class SocialGamingDelegate : public kzutil::SocialGaming::Delegate
{
public:
    // The settings dialog takes the gamepad away from the game while a page of the service is open.
    void OnSocialGamingUIClosed(const std::string& moduleIdentifier) override;
};
