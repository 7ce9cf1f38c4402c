/*
 * A strike lights the fire found among the parents, unless that fire has decayed, and finishes the
 * lesson about it. Lesson and challenge differ: the lesson is finished even if the fire was
 * burning, the challenge counts only a fire that was out.
 */
#include "Scripts/World/ThunderTargets/FireThunderTarget.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/Items/FireController.h"
#include "Scripts/Items/FireDecayHandler.h"
#include "Scripts/Items/FireRainTarget.h"
#include "Scripts/Tutorial/TutorialSystem.h"

class ChallengeReigniteCampfire;
class TutorialReignite;

const ComponentClass<FireThunderTarget> FireThunderTarget::registered = ComponentClass<FireThunderTarget>("FireThunderTarget").Base<ThunderTarget>();

void FireThunderTarget::HitByThunder(int)
{
    auto* fire = InParents<FireController>();
    const auto* wear = InParents<FireDecayHandler>();
    if (!fire || (wear && wear->isDecayed()))
        return;
    const Vector3 checkmark = transform()->position() + Checkmark::OFFSET_PLANT;
    TutorialSystem::FinishTutorial<TutorialReignite>(0, false, checkmark);
    // Has to be asked before ActivateFire(), or the fire's earlier state would be lost.
    if (!fire->fireIsActive())
        ChallengeController::OnChallengeProgress<ChallengeReigniteCampfire>(checkmark);
    fire->ActivateFire();
    // The new fire starts with a rain amount of 0.
    if (auto* rain = InChildren<FireRainTarget>())
        rain->setRainAmount(0);
}
