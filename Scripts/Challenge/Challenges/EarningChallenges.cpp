// What the player earns and spends: stars, wool, wood and petals, plants, land and things for the pasture.

#include "Engine/Core/Random.h"
#include "Engine/Graphics/Sprite.h"
#include "Scripts/Challenge/Challenges/PastureFacts.h"
#include "Scripts/Challenge/EverydayChallenges.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/EnvironmentRequirement.h"
#include "Scripts/Shop/ItemEnum.h"
#include "Scripts/Shop/ShopItemCategoryRelations.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/Environments/EnvironmentData.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"
#include "Scripts/World/Pasture/PastureLimitter.h"

#include <algorithm>

class TutorialPlay;
class TutorialTree;

using namespace PastureFacts;
using enum ItemEnum;

// The second parameter is unused; it lets the function stand as a .reward. Dividing as float keeps
// the fraction for Round(): difficulty 4 gives 0.8, which rounds to 1, and so 2, where
// whole-number division would end at 1. ChallengePlantRandom takes its target from here too and
// passes 0.
static int RoundedFifthAndOne(int difficulty, int) { return Round(static_cast<float>(difficulty) / 5) + 1; }
// Shared by ChallengeDecoItems and ChallengeDecoCategory, so both are weighed by the same
// resources.
static int ForDeco() { return Otherwise(Spend(Resource::Wool), Spend(Resource::Wood)); }

// The challenges for collecting stars, petals, wood and wool follow one pattern. Each is offered
// only if Room() covers the whole target, since the player could otherwise run out of room before
// reaching it: a target of 5 with room for 4 isn't offered. For stars, difficulty 1 asks for just
// 1 instead of what HalfAndTwo() gives.
CHALLENGE(ChallengeCollectHappystars,
    .text = "T_CHALLENGE_DESC_COLLECT_HAPPYSTARS",
    .target = [](int difficulty) { return difficulty == 1 ? 1 : HalfAndTwo(difficulty); },
    .reward = RoundedFifthAndOne,
    .priority = [] { return Create(Resource::HappyStars); },
    .available = [](int target) { return Room(Resource::HappyStars) >= target; })

CHALLENGE(ChallengeCollectPetals,
    .text = "T_CHALLENGE_DESC_COLLECT_PETALS",
    .target = HalfAndTwo,
    .reward = RoundedFifthAndOne,
    .priority = [] { return Create(Resource::Petal); },
    .available = [](int target) { return Room(Resource::Petal) >= target; })

CHALLENGE(ChallengeCollectWood,
    .text = "T_CHALLENGE_DESC_COLLECT_WOOD",
    .target = HalfAndTwo,
    .reward = RoundedFifthAndOne,
    .priority = [] { return Create(Resource::Wood); },
    .available = [](int target) { return Room(Resource::Wood) >= target; })

CHALLENGE(ChallengeCollectWool,
    .text = "T_CHALLENGE_DESC_COLLECT_WOOL",
    .target = HalfAndTwo,
    .reward = RoundedFifthAndOne,
    .priority = [] { return Create(Resource::Wool); },
    .available = [](int target) { return Room(Resource::Wool) >= target; })

// The first star, which comes from playing.
CHALLENGE(ChallengeCollectHappystarSingle,
    .text = "T_CHALLENGE_DESC_HAPPY_STARS",
    .target = [](int) { return 5; },
    .reward = [](int, int) { return 2; },
    .available = [](int) { return !TutorialSystem::IsTutorialFinished<TutorialPlay>(); })

CHALLENGE(ChallengeWaterFlowers,
    .text = "T_CHALLENGE_DESC_WATER_FLOWERS",
    .target = [](int difficulty) { return Round(static_cast<float>(difficulty) / 3) + 1; },
    .reward = TwoThirds,
    .priority = [] { return Create(Resource::Petal); },
    .available = [](int target) {
        // Needs room for the petals and something to water. One plant is enough, grown or
        // seedling, whatever the target.
        return Room(Resource::Petal) >= target && Objects(ObjectType::kConsumableFlower) + Objects(ObjectType::kConsumableFlowerSeedling) > 0;
    })

CHALLENGE(ChallengePlantRandom,
    .text = "T_CHALLENGE_DESC_PLANT_RANDOM",
    .target = [](int difficulty) { return RoundedFifthAndOne(difficulty, 0); },
    .reward = [](int, int target) { return 3 * target; },
    .priority = [] { return Spend(Resource::Petal); },
    .available = [](int) { return Available(Category::kPlant) > 1; })

CHALLENGE(ChallengeBuyTree,
    .text = "T_TUTORIAL_TREE_03",
    .reward = [](int, int) { return 4; },
    .priority = [] { return Otherwise(Create(Resource::Wood), SpendFor(ItemTreeSeedling)); },
    .available = [](int) {
        // Trees and seedlings are added up, so 3 trees and 1 seedling already rule it out.
        return TutorialSystem::IsTutorialFinished<TutorialTree>() && IsUnlocked(ItemTreeSeedling)
            && Objects(ObjectType::kPropTree) + Objects(ObjectType::kPropTreeSeedling) < 4;
    })

CHALLENGE(ChallengeDecoItems,
    .text = "T_CHALLENGE_DESC_DECO_ITEMS",
    .target = [](int difficulty) { return difficulty / 4 + 2; },
    .reward = AsMany,
    .priority = ForDeco,
    .available = [](int target) { return Available(Category::kDecoObjects) >= target; })

CHALLENGE(ChallengeRemoveObject,
    .text = "T_CHALLENGE_DESC_REMOVE_DECO_OBJECT",
    .reward = Three,
    .available = [](int) { return Available(Category::kDecoObjects) > 3; })

CHALLENGE(ChallengeBird,
    .text = "T_CHALLENGE_DESC_BIRD",
    .target = [](int difficulty) { return difficulty / 4 + 1; },
    .reward = [](int, int target) { return target / 3 + 2; },
    .available = [](int) { return IsUnlocked(ItemBirdhouse); },
    .place = Environments::kFarm)

CHALLENGE(ChallengeDiscount,
    .text = "T_CHALLENGE_DISCOUNT",
    .reward = Three,
    .priority = [] { return (Spend(Resource::HappyStars) + Spend(Resource::Petal) + Spend(Resource::Wood) + Spend(Resource::Wool)) / 4; })

CHALLENGE(ChallengeChangeEnvironment,
    .text = "T_CHALLENGE_DESC_ENVIRONMENT",
    .reward = [](int, int) { return 5; },
    .priority = [] { return Spend(Resource::HappyStars); },
    .available = [](int) { return GlobalGameObjects::EnvironmentsManager()->GetAmountOfUnlockedEnvironments() >= 2 && Level() >= 8; })

CHALLENGE(ChallengeIncreasePasture,
    .text = "T_CHALLENGE_DESC_INCREASE_PASTURE",
    .reward = [](int, int) { return SumOf(GlobalGameObjects::PastureLimitter()->GetPriceForUpgrade(PastureLimitter::PastureSide::kSideRight)) / 5 + 1; },
    .priority = [] { return SheepCount() == MaxSheep() ? Challenge::PRIORITY_SHEEP_NEEDS : Challenge::PRIORITY_DEFAULT; },
    .available = [](int) { return IsCrowded() && GlobalGameObjects::PastureLimitter()->CanIncreasePasture(); })

// ---------------------------------------------------------------- a thing from one environment

// The challenge names one item, but any of the same category counts.
class ChallengeDecoCategory : public EverydayChallenge<ChallengeDecoCategory>
{
public:
    // mItem ties these methods together: Initialize() picks it, and the others look it up in the
    // shop each time they are called.
    void Initialize() override;
    bool OnProgress(int fulfilled, bool increment, ItemEnum item) override;
    std::string GetChallengeDescription() const override;
    ChallengeController::ChallengeIcon GetChallengeIcon() const override;
};

// Offered from the fifth available decoration on.
static const EverydayRow<ChallengeDecoCategory> rowDecoCategory = { "ChallengeDecoCategory", {
    .text = "T_CHALLENGE_DESC_DECO_CATEGORY",
    .reward = [](int, int) { return 5; },
    .priority = ForDeco,
    .available = [](int) { return Available(Category::kDecoObjects) > 4; },
} };

void ChallengeDecoCategory::Initialize()
{
    // An item that is already set stays, so a second call doesn't change what the player was asked
    // for.
    if (mItem != NO_ITEM)
        return;
    // One item stands for each category, so a category's chance doesn't grow with the number of
    // its items. With ten unlocked items in one category and one in another, the list has 2
    // entries, not 11.
    std::vector<const ShopItem*> firstOfCategory;
    // Takes items that aren't locked and whose parent category is kDecoObjects; within a category
    // the first one in the order of GetAllShopItems() wins.
    for (const ShopItem* item : GlobalGameObjects::ShopItemHolder()->GetAllShopItems())
        if (ShopItemCategoryRelations::GetParentCategoryFor(item->category) == Category::kDecoObjects && !item->IsLocked()
            && std::none_of(firstOfCategory.begin(), firstOfCategory.end(), [&](const ShopItem* other) { return other->category == item->category; }))
            firstOfCategory.push_back(item);
    // With nothing unlocked there is no pick, and mItem stays NO_ITEM.
    if (!firstOfCategory.empty())
        mItem = Random::Pick(firstOfCategory)->itemIdentifier;
}

// Compares categories instead of items and does its own counting, without calling the inherited
// method. If either item isn't found, nothing counts and the amount stays as it was.
bool ChallengeDecoCategory::OnProgress(int fulfilled, bool increment, ItemEnum item)
{
    const ShopItem* placed = GlobalGameObjects::ShopItemHolder()->GetItem(item);
    const ShopItem* wanted = GlobalGameObjects::ShopItemHolder()->GetItem(mItem);
    if (!placed || !wanted || placed->category != wanted->category)
        return false;
    // fulfilled is either added or taken as the new total: with 2 so far and 1 reported, the
    // amount becomes 3 or 1.
    currentAmount = increment ? currentAmount + fulfilled : fulfilled;
    return true;
}

// The text names an environment, not the item, and so depends on what the item requires.
std::string ChallengeDecoCategory::GetChallengeDescription() const
{
    const ShopItem* item = GlobalGameObjects::ShopItemHolder()->GetItem(mItem);
    if (!item)
        return {};
    // The first EnvironmentRequirement supplies the name. dynamic_cast gives null for other kinds
    // of requirement, which are passed over.
    for (const std::unique_ptr<Requirement>& requirement : item->Requirements())
        if (const auto* place = dynamic_cast<const EnvironmentRequirement*>(requirement.get()))
            return kzutil::Language::GetStringWithParams({ rules.text, "name", EnvironmentData::GetName(place->GetEnvironment()) });
    // An item that is bound to no environment gives an empty text.
    return {};
}

ChallengeController::ChallengeIcon ChallengeDecoCategory::GetChallengeIcon() const
{
    const ShopItem* item = GlobalGameObjects::ShopItemHolder()->GetItem(mItem);
    // Shows the icon of the category, as the wanted item is just one example of it. If the item
    // isn't found, the icon is a default one without type name or picture.
    return item ? ChallengeController::ChallengeIcon{ .TypeName = ToString(), .Icon = GlobalGameObjects::ShopItemHolder()->GetCategoryIcon(item->category) }
                : ChallengeController::ChallengeIcon{};
}
