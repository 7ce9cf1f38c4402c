#include "Scripts/Player/AchievementManager.h"

#include "SocialGamingManager/SocialGamingManager.h"

void AchievementManager::ShowAchievementPopup() { kzutil::SocialGamingManager::Instance()->ShowAchievements("DefaultModule"); }
