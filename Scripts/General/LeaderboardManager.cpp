/*
 * Sends the player's level as the score of one leaderboard and opens the page of that same
 * leaderboard, through the SocialGamingManager.
 */
#include "Scripts/General/LeaderboardManager.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Player/PlayerStats.h"
#include "SocialGamingManager/SocialGamingManager.h"

using kzutil::SocialGamingManager;

const ComponentClass<LeaderboardManager> LeaderboardManager::registered = ComponentClass<LeaderboardManager>("LeaderboardManager");

// Shared by both calls, so the score goes to the board that is shown.
static constexpr char LEADERBOARD_IDENTIFIER[] = "grp.com.kz.pellmoor2.lb.level";

void LeaderboardManager::UpdateLeaderboard()
{
    // With no PlayerStats nothing is sent, and ShowLeaderboardPopup still opens the page.
    if (const PlayerStats* player = GlobalGameObjects::PlayerStats())
        SocialGamingManager::Instance()->SendScore(LEADERBOARD_IDENTIFIER, player->Level());
}

void LeaderboardManager::ShowLeaderboardPopup()
{
    UpdateLeaderboard();                        // levels from before the player signed in count, too
    SocialGamingManager::Instance()->ShowLeaderboard(
        LEADERBOARD_IDENTIFIER, SocialGamingManager::LeaderboardContext::GLOBAL, SocialGamingManager::LeaderboardTimescope::COMPLETE);
}
