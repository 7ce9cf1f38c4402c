/*
 * Lets rain put out the fire found among its parents. Start sets the rain limits and finds the
 * controller, Update lowers the collected rain by the time passed, and OnDrench puts out the fire.
 */
#include "Scripts/Items/FireRainTarget.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/Items/FireController.h"
#include "Scripts/Tutorial/TutorialSystem.h"

class ChallengeExtinguishCampfire;
class TutorialReignite;

const ComponentClass<FireRainTarget> FireRainTarget::registered = ComponentClass<FireRainTarget>("FireRainTarget").Base<RainTarget>();

void FireRainTarget::Start()
{
    mMaxRainAmount = 100;
    mRainLostPerSecond = 4;
    mFireController = InParents<FireController>();
}

void FireRainTarget::Update() { ReduceRainAmount(Time::DeltaTime()); }

void FireRainTarget::OnDrench()
{
    // A fire that is already out brings neither the tutorial nor challenge progress, so rain on
    // cold wood doesn't count.
    if (!mFireController || !mFireController->fireIsActive())
        return;
    TutorialSystem::ShowTutorial<TutorialReignite>(mFireController->object());
    ChallengeController::OnChallengeProgress<ChallengeExtinguishCampfire>(transform()->position() + Checkmark::OFFSET_PLANT);
    mFireController->DeactivateFire();
}
