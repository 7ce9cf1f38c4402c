// AsyncOperation_LoadCustomSavegame.h
// Puts the one file of a developer's save into the scene.
#pragma once

#include "Scripts/General/AsyncLoadOperation.h"

class AsyncOperation_LoadCustomSavegame : public AsyncLoadOperation
{
public:
    explicit AsyncOperation_LoadCustomSavegame(const std::string& customSavegamePath) : mCustomSavegamePath(customSavegamePath) {}

protected:
    Routine Update() override;

private:
    std::string mCustomSavegamePath;
};
