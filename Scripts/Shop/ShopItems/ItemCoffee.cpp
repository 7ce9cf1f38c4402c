/*
 * Applies a drink to a grown sheep: raises its energy, water and heat, stops it, and then starts
 * the clip, effect and sound before its wish and the challenges are reported. Lambs are kept out
 * twice, by the highlight mask and by CanBeUsedOn. The amounts come from the template through the
 * fields registered here.
 */
#include "Scripts/Shop/ShopItems/ItemCoffee.h"

#include "Scripts/Interact/HighlightProperties.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateWakeUp.h"
#include "Scripts/Shop/ShopItems/SheepItemParts.h"

class ChallengeMorningCoffee;
class ChallengeSheepDrink;

const ComponentClass<ItemCoffee> ItemCoffee::registered = ComponentClass<ItemCoffee>("ItemCoffee")
    .Base<ShopItemSheep>()
    .Field("caffeinValue", &ItemCoffee::caffeinValue)
    .Field("waterValue", &ItemCoffee::waterValue)
    .Field("heatValue", &ItemCoffee::heatValue);

int ItemCoffee::GetHighlightBitMask() const { return HighlightProperties::HIGHLIGHT_SHEEP_ADULT; }
bool ItemCoffee::CanBeUsedOn(const InputHandler& target) const { return ShopItemSheep::CanBeUsedOn(target) && IsGrownSheep(target); }

void ItemCoffee::UseItem(InputHandler& sheep)
{
    auto* values = sheep.Get<FlockSheep>();
    values->energy += caffeinValue;
    values->water += waterValue;
    values->heat += heatValue;
    sheep.Get<SheepMover>()->StopMovement();
    // Counts only while the sheep is in the middle of waking up, and is asked before the clip
    // starts.
    if (sheep.Get<SheepStateMachine>()->Is<StateWakeUp>())
        ReportChallenge<ChallengeMorningCoffee>(sheep);
    PlayClip(sheep, Animations::FullCoffee);
    sheep.Get<ItemEffectController>()->PlayItemEffect("item_coffee", { 0, 0, 0.009f });
    PlaySound(sheep, "ShopItemCoffee");
    SolveWish(sheep, SheepNeedSolution::Solution::kCoffee);
    ReportChallenge<ChallengeSheepDrink>(sheep);
}
