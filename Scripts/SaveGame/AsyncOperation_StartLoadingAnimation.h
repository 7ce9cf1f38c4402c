// AsyncOperation_StartLoadingAnimation.h
// Lets the loading screen build itself up.
#pragma once

#include "Scripts/General/AsyncLoadOperation.h"

class LoadingScreen;

class AsyncOperation_StartLoadingAnimation : public AsyncLoadOperation
{
public:
    explicit AsyncOperation_StartLoadingAnimation(LoadingScreen& screen);

protected:
    Routine Update() override;

private:
    float mDuration;
    float mTimer = 0;
};
