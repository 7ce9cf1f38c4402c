/*
 * Raises a sheep's water value and shows it drinking, with an effect and a sound that depend on
 * whether it is a lamb.
 */
#include "Scripts/Shop/ShopItems/ItemMilkBottle.h"

#include "Engine/Sound/Sound.h"
#include "Scripts/Shop/ShopItems/SheepItemParts.h"

class ChallengeBabyMilk;
class ChallengeSheepDrink;

const ComponentClass<ItemMilkBottle> ItemMilkBottle::registered = ComponentClass<ItemMilkBottle>("ItemMilkBottle")
    .Base<ShopItemSheep>()
    .Field("waterValue", &ItemMilkBottle::waterValue);

void ItemMilkBottle::UseItem(InputHandler& sheep)
{
    auto* values = sheep.Get<FlockSheep>();
    values->water += waterValue;
    PlayClip(sheep, Animations::FullMilkbottle);
    sheep.Get<ItemEffectController>()->PlayItemEffect(values->IsBaby() ? "item_milkbottle_baby" : "item_milkbottle_man", { 0, 0, 0.05f });
    // The lamb's sound goes straight to Sound, the grown sheep's through PlaySound and so through
    // Helper::PlaySoundWhenUnpaused.
    if (values->IsBaby())
        Sound::Play("ShopItemMilkBottleBaby", { .position = sheep.transform()->position() });
    else
        PlaySound(sheep, "ShopItemMilkBottle");
    SolveWish(sheep, SheepNeedSolution::Solution::kMilk);
    // A lamb makes progress in both challenges, a grown sheep only in the second.
    if (values->IsBaby())
        ReportChallenge<ChallengeBabyMilk>(sheep);
    ReportChallenge<ChallengeSheepDrink>(sheep);
}
