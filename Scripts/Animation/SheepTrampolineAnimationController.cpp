/*
 * Sets up a sheep's parts and hat layers without going through its base's Init, so it adds no
 * listener for the gender.
 */
#include "Scripts/Animation/SheepTrampolineAnimationController.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<SheepTrampolineAnimationController> SheepTrampolineAnimationController::registered =
    ComponentClass<SheepTrampolineAnimationController>("SheepTrampolineAnimationController").Base<SheepAnimationController>();

void SheepTrampolineAnimationController::Init()
{
    if (mInitialized)
        return;
    FindParts();
    InitializeHats();
}
