// ISaveGameObserver.h
// Wants to put things in order before the game is saved.
#pragma once

#include "Scripts/SaveGame/SaveGameManager.h"

class ISaveGameObserver
{
public:
    virtual ~ISaveGameObserver() = default;

    virtual void PreSaveGame(SaveGameManager::SaveEventType saveType) = 0;
};
