#include "Scripts/Animation/BabyTrampolineAnimationController.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<BabyTrampolineAnimationController> BabyTrampolineAnimationController::registered =
    ComponentClass<BabyTrampolineAnimationController>("BabyTrampolineAnimationController").Base<BabyAnimationController>();

void BabyTrampolineAnimationController::Init()
{
    if (mInitialized)
        return;
    FindParts();
    InitializeHats();
}
