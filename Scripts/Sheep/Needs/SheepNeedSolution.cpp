/*
 * Decides whether the player can currently fulfil a wish. IsAvailable first looks the solution up
 * in kItems and rejects it if its shop item is locked, then applies the further conditions that
 * some solutions have. What appears in neither place, such as kGrass or kCuddle, can be given at
 * any time.
 */
#include "Scripts/Sheep/Needs/SheepNeedSolution.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Graphics/Sprite.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Shop/ItemEnum.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

#include <map>

class TutorialMushroom;

using Solution = SheepNeedSolution::Solution;

static const EnumNames<Solution> solutionNames(SheepNeedSolution::SolutionMembers);
// The need is left out here because SheepNeedManager::Start sets it from the list the solution
// stands in.
static const RecordClass<SheepNeedSolution> record = RecordClass<SheepNeedSolution>("SheepNeedSolution")
    .Field("solution", &SheepNeedSolution::solution)
    .Field("sprite", &SheepNeedSolution::sprite)
    .Field("adultsOnly", &SheepNeedSolution::AdultsOnly);

// Wishes that an item of the shop fulfils.
static const std::map<Solution, ItemEnum> kItems = {
    { Solution::kApple, ItemEnum::ItemApple },
    { Solution::kBanana, ItemEnum::ItemBanana },
    { Solution::kBlackberry, ItemEnum::ItemBlackberry },
    { Solution::kWaterBucket, ItemEnum::ItemWater },
    { Solution::kMilk, ItemEnum::ItemMilkBottle },
    { Solution::kCoffee, ItemEnum::ItemCoffee },
    { Solution::kFire, ItemEnum::ItemCampFire },
    { Solution::kHotWaterBottle, ItemEnum::ItemHotWaterBottle },
    { Solution::kInjection, ItemEnum::ItemInjection },
    { Solution::kHealingHerb, ItemEnum::ItemHerbSeedling },
    { Solution::kFlower, ItemEnum::ItemFlowerSeedling },
    { Solution::kScissors, ItemEnum::ItemScissors },
    { Solution::kSeesaw, ItemEnum::ItemSeeSaw },
    { Solution::kSwing, ItemEnum::ItemSwing },
    { Solution::kTrampoline, ItemEnum::ItemTrampoline },
    { Solution::kRamp, ItemEnum::ItemRamp },
    { Solution::kSled, ItemEnum::ItemSledge },
};

bool SheepNeedSolution::IsAvailable() const
{
    using Category = ShopItem::ShopItemCategory;
    const ShopItemHolder* shop = GlobalGameObjects::ShopItemHolder();
    // Without a shop, whatever needs an item counts as locked; solutions that are not in kItems
    // pass on to the switch.
    if (const auto item = kItems.find(solution); item != kItems.end() && (!shop || shop->IsItemLocked(item->second)))
        return false;

    switch (solution)
    {
    // A wish for a hat takes at least three available hats, and one for a colour at least two
    // colours.
    case Solution::kHat: return shop && shop->GetNumberOfAvailableItemsForCategory(Category::kSheepHat) > 2;
    case Solution::kColor: return shop && shop->GetNumberOfAvailableItemsForCategory(Category::kSheepColor) > 1;
    case Solution::kClover: return TutorialSystem::IsTutorialFinished<TutorialMushroom>();
    // The sled has to pass both tests: its item is unlocked, and the current environment is
    // winter.
    case Solution::kSled: return GlobalGameObjects::EnvironmentsManager()->CurrentEnvironment() == Environments::kWinter;
    default: return true;
    }
}
