// AsyncOperation_LoadPrefabsAndSavegame.h
// Puts the saved game into the scene, or what a new game starts with. In between the pool makes the
// objects of the environment.
#pragma once

#include "Scripts/General/AsyncLoadOperation.h"

class AsyncOperation_LoadPrefabsAndSavegame : public AsyncLoadOperation
{
public:
    explicit AsyncOperation_LoadPrefabsAndSavegame(bool loadedFromSavegame) : mLoadedFromSavegame(loadedFromSavegame) {}

protected:
    Routine Update() override;

private:
    Routine ReloadObjectPool();                 // up to a progress of 0.8

    bool mLoadedFromSavegame;
};
