// AsyncOperation_DrawPictures.h
// Draws what stands in the scene, and what will soon come, from its picture files, behind the loading screen: large
// pictures would make the game stumble when they are first seen.
#pragma once

#include "Scripts/General/AsyncLoadOperation.h"

class AsyncOperation_DrawPictures : public AsyncLoadOperation
{
protected:
    Routine Update() override;
};
