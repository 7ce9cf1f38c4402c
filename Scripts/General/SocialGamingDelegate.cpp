/*
 * Passes the answers of the social-gaming service on to the achievement manager and the input.
 * Each handler asks GlobalGameObjects for the receiver at the moment of the call and keeps no
 * pointer, so an answer that finds no receiver is dropped. The module identifier isn't used.
 */
#include "Scripts/General/SocialGamingDelegate.h"

#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Player/AchievementManager.h"

// The answers may come while no pasture is loaded.
void SocialGamingDelegate::OnLogin(const std::string&, const kzutil::SocialGaming::Player&)
{
    // A login is what starts the request for achievement information here; without a manager at
    // that moment, nothing is requested by this call.
    if (AchievementManager* achievements = GlobalGameObjects::AchievementManager())
        achievements->RequestAchievementInformation();
}

void SocialGamingDelegate::OnAchievementsReceived(const std::string&, const std::vector<kzutil::SocialGaming::Achievement>& list)
{
    if (AchievementManager* achievements = GlobalGameObjects::AchievementManager())
        achievements->OnAchievementsReceived(list);
}

void SocialGamingDelegate::OnFailedToReceiveAchievements(const std::string&)
{
    if (AchievementManager* achievements = GlobalGameObjects::AchievementManager())
        achievements->OnFailedToReceiveAchievements();
}

void SocialGamingDelegate::OnFailedToSubmitAchievement(const std::string&, const std::string& achievement)
{
    if (AchievementManager* achievements = GlobalGameObjects::AchievementManager())
        achievements->OnFailedToSubmitAchievement(achievement);
}

void SocialGamingDelegate::OnSocialGamingUIClosed(const std::string&)
{
    if (InputMaster* input = GlobalGameObjects::InputMaster())
        input->BlockGamePadInput(false);
}
