/*
 * Lets an object take food: CanEat decides whether it is highlighted as a target, and ConsumeFood
 * triggers the animation, plays the sound and reports the challenges. ConsumeFood doesn't ask
 * CanEat itself; that is up to the caller.
 */
#include "Scripts/Items/FoodTarget.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/HighlightProperties.h"
#include "Scripts/Items/DecayHandler.h"

const ComponentClass<FoodTarget> FoodTarget::registered = ComponentClass<FoodTarget>("FoodTarget")
    .Interface<Highlightable>()
    .Field("trigger", &FoodTarget::trigger)
    .Field("soundGroup", &FoodTarget::soundGroup)
    .Field("solvesChallenges", &FoodTarget::solvesChallenges);

bool FoodTarget::CanEat() const
{
    // Something without a DecayHandler can't break, so it can eat at any time.
    const auto* wear = Get<DecayHandler>();
    return !wear || !wear->isDecayed();
}

int FoodTarget::GetHighlightMask() const { return CanEat() ? HighlightProperties::HIGHLIGHT_FOOD : 0; }

void FoodTarget::ConsumeFood(ItemEnum foodType)
{
    const Vector3 position = transform()->position();
    if (auto* animator = InChildren<Animator>())
        animator->SetTrigger(trigger);
    // The animator and the sound are both optional; the challenges are reported without them too.
    if (!soundGroup.empty())
        Helper::PlaySoundWhenUnpaused(*this, soundGroup, position);
    ReportChallenges(solvesChallenges, 1, foodType, position + Checkmark::OFFSET_SHEEP);
}
