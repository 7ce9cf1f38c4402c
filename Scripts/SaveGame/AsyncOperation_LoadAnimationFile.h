// AsyncOperation_LoadAnimationFile.h
// Reads the clips of the sheep.
#pragma once

#include "Scripts/General/AsyncLoadOperation.h"

class AsyncOperation_LoadAnimationFile : public AsyncLoadOperation
{
protected:
    Routine Update() override;
};
