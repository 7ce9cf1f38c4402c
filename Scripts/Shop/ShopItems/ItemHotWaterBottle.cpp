/*
 * Warms one sheep and shows the bottle on it, with an effect of its own for lambs and a place that
 * follows the wool for grown sheep. The challenge is judged from the state of the flock before the
 * heat is added.
 */
#include "Scripts/Shop/ShopItems/ItemHotWaterBottle.h"

#include "Engine/Maths/Maths.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Shop/ShopItems/SheepItemParts.h"

#include <algorithm>

class ChallengeUseHotWaterBottle;

const ComponentClass<ItemHotWaterBottle> ItemHotWaterBottle::registered = ComponentClass<ItemHotWaterBottle>("ItemHotWaterBottle")
    .Base<ShopItemSheep>()
    .Field("heatValue", &ItemHotWaterBottle::heatValue);

void ItemHotWaterBottle::UseItem(InputHandler& sheep)
{
    auto* values = sheep.Get<FlockSheep>();
    // The challenge counts for a freezing sheep, or for any sheep when none is freezing. This has
    // to be read before heat is raised, or the sheep just warmed might no longer pass as freezing.
    const bool isNeeded = std::ranges::any_of(GlobalGameObjects::FlockManager()->mSheeps, [](const Ref<FlockSheep>& other) { return other->heat.isFreezing(); });
    if (values->heat.isFreezing() || !isNeeded)
        ChallengeController::OnChallengeProgress<ChallengeUseHotWaterBottle>(sheep.transform()->position());
    values->heat += heatValue;
    PlayClip(sheep, Animations::FullWaterbottle);
    if (values->IsBaby())
        sheep.Get<ItemEffectController>()->PlayItemEffect("item_waterbottle_baby", { 0, 0, 0.00005f });
    else
        sheep.Get<ItemEffectController>()->PlayItemEffect("item_waterbottle_man", OffsetOnWool(sheep));
    PlaySound(sheep, "ShopItemHotWaterBottle");
    SolveWish(sheep, SheepNeedSolution::Solution::kHotWaterBottle);
}

// It lies on the wool, so it's further out on a woolly sheep.
Vector3 ItemHotWaterBottle::OffsetOnWool(const InputHandler& sheep)
{
    const auto* wool = sheep.Get<WoolSizeController>();
    // Wool size 0 gives the first offset and 5 the second; size 2 is 0.4 of the way, at x 0.052.
    // Without a WoolSizeController it's halfway.
    return Lerp(Vector3(0, 0, 0.01f), Vector3(0.13f, 0.15f, 0.042f), wool ? static_cast<float>(wool->GetWoolSize()) / 5 : 0.5f);
}
