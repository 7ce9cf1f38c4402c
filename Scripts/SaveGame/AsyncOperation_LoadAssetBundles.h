// AsyncOperation_LoadAssetBundles.h
// Loads the bundles that the game lives on, in the variants that fit the device and the saved
// environment.
#pragma once

#include "Scripts/General/AsyncLoadOperation.h"

class AsyncOperation_LoadAssetBundles : public AsyncLoadOperation
{
public:
    AsyncOperation_LoadAssetBundles();

protected:
    Routine Update() override;
};
