// LeaderboardManager.h
// The leaderboard of the players' levels.
#pragma once

#include "Engine/Core/Behaviour.h"

class LeaderboardManager : public Behaviour
{
public:
    static void UpdateLeaderboard();            // with the player's present level
    static void ShowLeaderboardPopup();         // a page of the social-gaming service

private:
    static const ComponentClass<LeaderboardManager> registered;
};
