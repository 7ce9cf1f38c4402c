/*
 * Feeds one of two kinds of target. Anything with a FoodTarget decides for itself whether it can
 * eat and what the food does; a sheep gets foodValue, a clip, an effect that depends on its age,
 * and perhaps a solved wish.
 */
#include "Scripts/Shop/ShopItems/ItemFood.h"

#include "Scripts/Interact/HighlightProperties.h"
#include "Scripts/Items/FoodTarget.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Shop/ItemEnum.h"
#include "Scripts/Shop/ShopItems/SheepItemParts.h"

class ChallengeSheepEat;

const ComponentClass<ItemFood> ItemFood::registered = ComponentClass<ItemFood>("ItemFood")
    .Base<ShopItemSheep>()
    .Field("foodValue", &ItemFood::foodValue)
    .Field("fxAnimationAdult", &ItemFood::fxAnimationAdult)
    .Field("fxAnimationBaby", &ItemFood::fxAnimationBaby);

int ItemFood::GetHighlightBitMask() const { return ShopItemSheep::GetHighlightBitMask() | HighlightProperties::HIGHLIGHT_FOOD; }

bool ItemFood::CanBeUsedOn(const InputHandler& target) const
{
    // A FoodTarget has the last word here, so the tests for sheep in the base class aren't run for
    // it.
    const auto* other = target.Get<FoodTarget>();
    return other ? other->CanEat() : ShopItemSheep::CanBeUsedOn(target);
}

void ItemFood::UseItem(InputHandler& target)
{
    // Ends here for such a target: no wish is solved and ChallengeSheepEat isn't reported.
    if (auto* other = target.Get<FoodTarget>())
        return other->ConsumeFood(itemIdentifier);
    target.Get<FlockSheep>()->food += foodValue;
    target.Get<SheepMover>()->StopMovement();
    PlayClip(target, Animations::FullEatingHeadUp);
    if (const std::string& effect = IsGrownSheep(target) ? fxAnimationAdult : fxAnimationBaby; !effect.empty())
        target.Get<ItemEffectController>()->PlayItemEffect(effect, { 0, 0, 0.05f });
    static const std::pair<ItemEnum, SheepNeedSolution::Solution> wishes[] = {
        { ItemEnum::ItemBlackberry, SheepNeedSolution::Solution::kBlackberry },
        { ItemEnum::ItemBanana, SheepNeedSolution::Solution::kBanana },
        { ItemEnum::ItemApple, SheepNeedSolution::Solution::kApple },
    };
    // A food that isn't in the table still feeds the sheep but solves no wish.
    for (const auto& [food, wish] : wishes)
        if (food == itemIdentifier)
            SolveWish(target, wish);
    ReportChallenge<ChallengeSheepEat>(target);
}
