#include "Scripts/SaveGame/SaveGameManager.h"

bool SaveGameManager::mLoadedFromSavegame = false;
