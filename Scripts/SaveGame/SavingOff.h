// SavingOff.h
// While this exists nobody saves the game. However its scope is left, saving is then as it was before.
#pragma once

#include "Scripts/SaveGame/SaveGameManager.h"

#include <utility>

class SavingOff
{
public:
    explicit SavingOff(SaveGameManager& manager) : mManager(&manager), mBefore(std::exchange(manager.allowSave, false)) {}
    ~SavingOff()
    {
        if (mManager)
            mManager->allowSave = mBefore;
    }
    SavingOff(const SavingOff&) = delete;
    SavingOff& operator=(const SavingOff&) = delete;

private:
    Ref<SaveGameManager> mManager;              // a routine that ends with it may hold this
    bool mBefore;
};
