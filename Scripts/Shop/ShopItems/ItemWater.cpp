/*
 * Raises a sheep's water value, plays the clip and an effect that depends on its age, then reports
 * the bucket as the answer to its wish and the drink to the challenge.
 */
#include "Scripts/Shop/ShopItems/ItemWater.h"

#include "Scripts/Shop/ShopItems/SheepItemParts.h"

class ChallengeSheepDrink;

const ComponentClass<ItemWater> ItemWater::registered = ComponentClass<ItemWater>("ItemWater")
    .Base<ShopItemSheep>()
    .Field("waterValue", &ItemWater::waterValue);

void ItemWater::UseItem(InputHandler& sheep)
{
    auto* values = sheep.Get<FlockSheep>();
    values->water += waterValue;
    PlayClip(sheep, Animations::FullWaterBucket);
    sheep.Get<ItemEffectController>()->PlayItemEffect(values->IsBaby() ? "item_waterbucket_baby" : "item_waterbucket_man", { 0, 0, 0.05f });
    SolveWish(sheep, SheepNeedSolution::Solution::kWaterBucket);
    ReportChallenge<ChallengeSheepDrink>(sheep);
}
