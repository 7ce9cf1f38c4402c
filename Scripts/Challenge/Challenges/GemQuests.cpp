// What pays gems, in some hours of every other day, and what old saves may still hold: quests that pay uses of an item.

#include "Scripts/Challenge/Challenges/PastureFacts.h"
#include "Scripts/Challenge/EverydayChallenges.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/StatisticsManager.h"
#include "Scripts/Shop/ShopItemHolder.h"

#include <cstdlib>

using namespace PastureFacts;

// ---------------------------------------------------------------- gems

static int SolvedSoFar()
{
    // The token is kept as text. Text that holds no number gives 0, and so do missing statistics,
    // which leaves the first quest open. Rounding matters because a plain cast would cut 2.9999 to
    // 2.
    const StatisticsManager* statistics = GlobalGameObjects::StatisticsManager();
    return statistics ? Round(std::strtof(statistics->GetStatisticsTokenValue(StatisticsManager::StatisticsTokenIdentifier::SolvedBonusQuests).c_str(), nullptr)) : 0;
}

// The first four come one after the other, later ones by chance.
template <class T, int kAfter> class GemQuest : public EverydayChallenge<T>
{
public:
    Challenge::ChallengeType GetChallengeType() const override { return Challenge::ChallengeType::GemQuest; }
    // The same pay at each difficulty.
    int GetRewardAmount(float) const override { return 10; }
    // With 2 solved only the quest with kAfter 2 is open, and from 4 on they all are.
    bool IsAvailable() const override { return SolvedSoFar() == kAfter || SolvedSoFar() > 3; }
};

// The numbers must run from 0 to 3 without a gap. If one were missing, no gem quest would be open
// at that count, and the player couldn't get past it.
class GemChallengeCollectHappystars : public GemQuest<GemChallengeCollectHappystars, 0> {};
class GemChallengeCollectWool : public GemQuest<GemChallengeCollectWool, 1> {};
class GemChallengeCollectPetals : public GemQuest<GemChallengeCollectPetals, 2> {};
class GemChallengeCollectWood : public GemQuest<GemChallengeCollectWood, 3> {};

// These rules stand above the rows because statics of one file are set up from top to bottom, and
// the rows are built from them. The targets don't depend on the difficulty.
static const EverydayRules kHappystars = { .text = "T_CHALLENGE_GEM_DESC_COLLECT_HAPPYSTARS", .target = [](int) { return 50; } };
static const EverydayRules kWool = { .text = "T_CHALLENGE_GEM_DESC_COLLECT_WOOL", .target = [](int) { return 50; } };
static const EverydayRules kPetals = { .text = "T_CHALLENGE_GEM_DESC_COLLECT_PETALS", .target = [](int) { return 40; } };
static const EverydayRules kWood = { .text = "T_CHALLENGE_GEM_DESC_COLLECT_WOOD", .target = [](int) { return 30; } };

static const EverydayRow<GemChallengeCollectHappystars> gemHappystars = { "GemChallengeCollectHappystars", kHappystars };
static const EverydayRow<GemChallengeCollectWool> gemWool = { "GemChallengeCollectWool", kWool };
static const EverydayRow<GemChallengeCollectPetals> gemPetals = { "GemChallengeCollectPetals", kPetals };
static const EverydayRow<GemChallengeCollectWood> gemWood = { "GemChallengeCollectWood", kWood };

// ---------------------------------------------------------------- items

class ChallengeItem : public Challenge
{
public:
    ChallengeType GetChallengeType() const override { return ChallengeType::Item; }
    int GetExperienceAmount(float) const override { return 30; }
    // Asks the controller for the current reward item at each call, so the amount follows that
    // item if it changes. An item the shop doesn't know pays 0.
    int GetRewardAmount(float) const override
    {
        const ShopItem* item = GlobalGameObjects::ShopItemHolder()->GetItem(GlobalGameObjects::ChallengeController()->GetCurrentItemQuestReward());
        return item ? item->itemQuestReward : 0;
    }
};

template <class T> class ItemQuest : public ChallengeItem
{
public:
    // One set of rules for each T, since each T makes its own ItemQuest. They must be filled
    // before an amount is asked for, because the target is called without a test.
    inline static EverydayRules rules;

    std::string GetChallengeDescription() const override { return kzutil::Language::Get(rules.text); }
    // The difficulty loses its fraction here: 3.9 is passed on as 3.
    int GetAmountOfRepititions(float difficulty) const override { return rules.target(static_cast<int>(difficulty)); }
};

// Each class passes itself as T; with a shared base the four would overwrite each other's rules.
class ItemChallengeCollectHappystars : public ItemQuest<ItemChallengeCollectHappystars> {};
class ItemChallengeCollectWool : public ItemQuest<ItemChallengeCollectWool> {};
class ItemChallengeCollectPetals : public ItemQuest<ItemChallengeCollectPetals> {};
class ItemChallengeCollectWood : public ItemQuest<ItemChallengeCollectWood> {};

// Uses the same rules as the gem quests, so text and target agree: petals take 40 in both, and a
// change to one changes the other.
static const EverydayRow<ItemChallengeCollectHappystars> itemHappystars = { "ItemChallengeCollectHappystars", kHappystars };
static const EverydayRow<ItemChallengeCollectWool> itemWool = { "ItemChallengeCollectWool", kWool };
static const EverydayRow<ItemChallengeCollectPetals> itemPetals = { "ItemChallengeCollectPetals", kPetals };
static const EverydayRow<ItemChallengeCollectWood> itemWood = { "ItemChallengeCollectWood", kWood };
