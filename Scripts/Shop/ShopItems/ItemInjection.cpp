/*
 * Raises a sheep's health and poison values by fixed amounts, then plays the clip, effect and
 * sound and reports the injection as the answer to its wish.
 */
#include "Scripts/Shop/ShopItems/ItemInjection.h"

#include "Scripts/Shop/ShopItems/SheepItemParts.h"

const ComponentClass<ItemInjection> ItemInjection::registered = ComponentClass<ItemInjection>("ItemInjection")
    .Base<ShopItemSheep>()
    .Field("healthValue", &ItemInjection::healthValue)
    .Field("poisonValue", &ItemInjection::poisonValue);

void ItemInjection::UseItem(InputHandler& sheep)
{
    auto* values = sheep.Get<FlockSheep>();
    // Read before the values are raised: a sheep with health -10 that gets 20 was sick and smiles.
    // Asked afterwards, it could pass for healthy and get the angry clip.
    const bool wasSick = values->health.value() < 0 || values->poison.value() < 0;
    values->health += healthValue;
    values->poison += poisonValue;
    PlayClip(sheep, wasSick ? Animations::FullInjectionSmile : Animations::FullInjectionAngry);
    const Vector3 offset = values->IsBaby() ? Vector3(0.1f, 0, -0.05f) : Vector3(0.15f, 0.075f, -0.05f);
    sheep.Get<ItemEffectController>()->PlayItemEffect("item_injection", offset, ItemEffectController::WoolPart::kPartBody);
    PlaySound(sheep, values->IsBaby() ? "ShopItemInjectionBaby" : "ShopItemInjection");
    SolveWish(sheep, SheepNeedSolution::Solution::kInjection);
}
