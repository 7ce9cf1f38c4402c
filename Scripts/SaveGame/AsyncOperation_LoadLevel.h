// AsyncOperation_LoadLevel.h
// Adds the game scene.
#pragma once

#include "Scripts/General/AsyncLoadOperation.h"

class AsyncOperation_LoadLevel : public AsyncLoadOperation
{
protected:
    Routine Update() override;
};
