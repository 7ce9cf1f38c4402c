// AchievementManager.h
// Counts what the player achieves over the whole game. There are no achievements yet: nothing counts.
#pragma once

#include "Engine/Core/Event.h"

class AchievementManager
{
public:
    inline static Event<> OnAchievementsReloaded;               // from the service

    static void AddProgress(const std::string&, int) {}
    static void SetProgress(const std::string&, int) {}         // raises it
    static void ShowAchievementPopup();                         // a page of the social-gaming service
};
