// AsyncOperation_LoadObjectPool.h
// Prepares the pool's tables. Its objects come with the saved game, when the environment is known.
#pragma once

#include "Scripts/General/AsyncLoadOperation.h"

class AsyncOperation_LoadObjectPool : public AsyncLoadOperation
{
public:
    AsyncOperation_LoadObjectPool();

protected:
    Routine Update() override;
};
