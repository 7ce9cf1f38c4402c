/*
 * Ties shop items to the environment that unlocks them. GetRequirement looks the item up in a
 * fixed table and returns a requirement that remembers the environment; IsFulfilled and
 * GetUnlockMessage then work from that environment.
 */
#include "Scripts/Player/EnvironmentRequirement.h"

#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Shop/ItemEnum.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

#include <algorithm>

std::unique_ptr<EnvironmentRequirement> EnvironmentRequirement::GetRequirement(ItemEnum item)
{
    using enum ItemEnum;
    // Built at the first call and kept. The search stops at the first match, so an item entered
    // under two environments would belong to the upper one.
    static const std::pair<Environments, std::vector<ItemEnum>> itemsOfEnvironments[] = {
        { Environments::kFarm, {
            ItemBarrow, ItemPinwheel, ItemBirdhouse, ItemBrokenWheel, ItemBrokenBarrel, ItemHeylevers, ItemScareCrow,
        } },
        { Environments::kPirate, {
            ItemHatPirate, ItemHatScarf, ItemBanana, ItemBananaTreeSeedling, ItemBottle, ItemSteeringWheel, ItemFigurehead,
            ItemSaber, ItemAnchor, ItemParrot, ItemReeling, ItemTreasure, ItemBottleShip, ItemFishTrap,
        } },
        { Environments::kWildWest, {
            ItemHatSoldier, ItemHatFeather, ItemHatCowboy, ItemAxe, ItemGold, ItemLamp, ItemSkeleton, ItemStake, ItemSaddle,
            ItemSkull, ItemLeather, ItemCactus, ItemBottles,
        } },
        { Environments::kWinter, {
            ItemIceSculpture, ItemIlluminatedSheep, ItemSki, ItemSingingSanta, ItemConiferSeedling, ItemRamp,
            ItemStreetLight, ItemHatEarMuffs, ItemHatFur, ItemHatChristmas, ItemHatWoolenCap, ItemSledge,
        } },
    };
    for (const auto& [environment, items] : itemsOfEnvironments)
        if (std::ranges::find(items, item) != items.end())
            return std::make_unique<EnvironmentRequirement>(environment);
    // The item is in no list, so no environment restricts it: callers have to expect null.
    return nullptr;
}

bool EnvironmentRequirement::IsFulfilled() const
{
    using enum EnvironmentData::State;
    EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
    // While there is no manager, the item counts as locked.
    if (!environments)
        return false;
    const EnvironmentData::State state = environments->GetEnvironmentData(mEnvironment).GetState();
    // Available is enough; the environment needn't be the active one. In any other state the
    // requirement isn't met.
    return state == kStateAvailable || state == kStateActive;
}

std::string EnvironmentRequirement::GetUnlockMessage() const
{
    return kzutil::Language::GetStringWithParams({ "T_ITEM_UNLOCK_BY_SCENARIO", "scenario", EnvironmentData::GetName(mEnvironment) });
}
