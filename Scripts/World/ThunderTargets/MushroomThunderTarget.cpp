/*
 * Adds a lesson and a challenge to what a strike does to a consumable. The base removes the
 * mushroom, then both are told, with the same checkmark position. They are told even if there was
 * no Consumable to remove.
 */
#include "Scripts/World/ThunderTargets/MushroomThunderTarget.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Transform.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/Interact/HighlightProperties.h"
#include "Scripts/Tutorial/TutorialSystem.h"

class ChallengeDestroyMushrooms;
class TutorialMushroom;

const ComponentClass<MushroomThunderTarget> MushroomThunderTarget::registered =
    ComponentClass<MushroomThunderTarget>("MushroomThunderTarget").Base<ConsumableThunderTarget>().Interface<Highlightable>();

int MushroomThunderTarget::GetHighlightMask() const { return HighlightProperties::HIGHLIGHT_MUSHROOM; }

void MushroomThunderTarget::HitByThunder(int identifier)
{
    ConsumableThunderTarget::HitByThunder(identifier);
    // Read after the removal, so this relies on Remove() leaving the transform usable until the
    // strike has been handled.
    const Vector3 checkmark = transform()->position() + Checkmark::OFFSET_PLANT;
    TutorialSystem::FinishTutorial<TutorialMushroom>(0, false, checkmark);
    ChallengeController::OnChallengeProgress<ChallengeDestroyMushrooms>(checkmark);
}
