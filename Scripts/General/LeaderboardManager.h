// LeaderboardManager.h
// Reports the player's level to the leaderboard.
#pragma once

#include "Engine/Core/Behaviour.h"

class LeaderboardManager : public Behaviour
{
public:
    void UpdateLeaderboard() {}                 // there is no leaderboard to report to yet

private:
    static const ComponentClass<LeaderboardManager> registered;
};
