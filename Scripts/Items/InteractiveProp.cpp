/*
 * Answers a tap with a reaction drawn from the variations and reports one step of progress for the
 * challenge in tutorialSolvedOnTap. Without variations, or while the animator isn't resting, a tap
 * does neither, so what is counted has also been shown.
 */
#include "Scripts/Items/InteractiveProp.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/Shop/NoItem.h"

const ComponentClass<InteractiveProp> InteractiveProp::registered = ComponentClass<InteractiveProp>("InteractiveProp")
    .Base<InteractivePropBase>()
    .Field("tutorialSolvedOnTap", &InteractiveProp::tutorialSolvedOnTap);

void InteractiveProp::OnTapped()
{
    if (variations.empty() || !IsResting())
        return;
    Play(Random::Pick(variations));
    ChallengeController::OnChallengeProgress(tutorialSolvedOnTap, 1, true, NO_ITEM, transform()->position() + Checkmark::OFFSET_SHEEP);
}
