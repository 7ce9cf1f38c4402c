/*
 * A strike makes the flower give up its remaining petals, starts its end by adding Die, and counts
 * for the challenge. It needs a ResourceSpawner on the same object and a lesson that is either
 * available or done.
 */
#include "Scripts/World/ThunderTargets/FlowerThunderTarget.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/Interact/HighlightProperties.h"
#include "Scripts/Items/Die.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/ResourceSystem/ResourceSpawner.h"

class ChallengeDestroyFlower;
class TutorialFlower;

const ComponentClass<FlowerThunderTarget> FlowerThunderTarget::registered =
    ComponentClass<FlowerThunderTarget>("FlowerThunderTarget").Base<ThunderTarget>().Interface<Highlightable>();

int FlowerThunderTarget::GetHighlightMask() const { return HighlightProperties::HIGHLIGHT_FLOWER; }

// Lightning spares a flower that the player is just learning about.
void FlowerThunderTarget::HitByThunder(int)
{
    using enum Tutorial::TutorialState;
    static constexpr float kUntilCollected = 5;
    const auto lesson = TutorialSystem::GetTutorialState<TutorialFlower>();
    auto* petals = Get<ResourceSpawner>();
    // Leaving here spares the flower from this flash for good: the base noted the identifier
    // before calling, so the same flash is refused later.
    if (!petals || (lesson != kStateAvailable && lesson != kStateDone))
        return;
    // The petals are emitted before Die is added, while the flower is still whole.
    petals->EmitRemainingItems(transform()->position(), kUntilCollected);
    object()->Add<Die>();
    ChallengeController::OnChallengeProgress<ChallengeDestroyFlower>(transform()->position() + Checkmark::OFFSET_PLANT);
}
