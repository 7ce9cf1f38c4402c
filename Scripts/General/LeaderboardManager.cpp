#include "Scripts/General/LeaderboardManager.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<LeaderboardManager> LeaderboardManager::registered = ComponentClass<LeaderboardManager>("LeaderboardManager");
