/*
 * Initialises the animations in a single step and reports completion one frame later.
 */
#include "Scripts/SaveGame/AsyncOperation_LoadAnimationFile.h"

#include "Scripts/Animation/Animations.h"

Routine AsyncOperation_LoadAnimationFile::Update()
{
    Animations::Init();
    co_await NextFrame();
    progress = 1;
}
