// Food, water, warmth and wishes: what a flock needs every day.

#include "Scripts/Challenge/Challenges/PastureFacts.h"
#include "Scripts/Challenge/EverydayChallenges.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Shop/ItemEnum.h"
#include "Scripts/Tutorial/TutorialSystem.h"

// These are only named as template arguments of IsTutorialFinished(), so declarations are enough.
class TutorialCampfire;
class TutorialHeat;
class TutorialPoison;
class TutorialSheepWish;

using namespace PastureFacts;
using enum ItemEnum;

// These three pick the value that NeedPriority() is to look at. They return a reference into the
// sheep, so the result must not outlive it.
static const SheepValue& Food(const FlockSheep& sheep) { return sheep.food; }
static const SheepValue& Water(const FlockSheep& sheep) { return sheep.water; }
static const SheepValue& Health(const FlockSheep& sheep) { return sheep.health; }

// Whole-number division: difficulties 1 and 2 give 2, 3 gives 3 and 10 gives 5.
static int ThirdAndTwo(int difficulty) { return difficulty / 3 + 2; }

// Poisoned, or with a health value that holds an attention slot; one of the two is enough. The
// cast lets isPoisoned() be called on a sheep handed over as const. ChallengeInjection wants more
// such sheep than its target, so a target of 2 needs 3 of them.
static bool IsIll(const FlockSheep& sheep) { return const_cast<FlockSheep&>(sheep).poison.isPoisoned() || sheep.health.hasAttentionSlot; }

// In these rows a target is worked out from the difficulty, a reward from difficulty and target,
// and available is given the target. They are functions, not values, so they see the flock and the
// pasture as they are when called. Fields that a row leaves out keep the defaults of the rules.
// Those given have to keep their order: text, target, reward, priority, available.
CHALLENGE(ChallengeSheepEat,
    .text = "T_CHALLENGE_DESC_SHEEP_EAT",
    .target = HalfAndTwo,
    .reward = AsMany,
    .priority = [] { return NeedPriority(Food); })

CHALLENGE(ChallengeSheepDrink,
    .text = "T_CHALLENGE_DESC_SHEEP_DRINK",
    .target = HalfAndTwo,
    .reward = AsMany,
    .priority = [] { return NeedPriority(Water); })

CHALLENGE(ChallengeFeedApples,
    .text = "T_CHALLENGE_DESC_FEED_APPLES",
    .target = HalfAndTwo,
    .reward = AsMany,
    .priority = [] { return Otherwise(SpendFor(ItemApple), SpendFor(ItemAppleTreeSeedling)); },
    .available = [](int) { return IsUnlocked(ItemApple) || IsUnlocked(ItemAppleTreeSeedling); })

CHALLENGE(ChallengePickApples,
    .text = "T_CHALLENGE_DESC_PICK_APPLES",
    .target = HalfAndTwo,
    .reward = AsMany,
    .priority = [] { return SpendFor(ItemAppleTreeSeedling); },
    .available = [](int) { return IsUnlocked(ItemAppleTreeSeedling); })

CHALLENGE(ChallengeFetchWater,
    .text = "T_CHALLENGE_DESC_FETCH_WATER",
    .target = HalfAndTwo,
    .reward = AsMany,
    .priority = [] { return NeedPriority(Water); },
    .available = [](int) { return IsUnlocked(ItemWell); })

CHALLENGE(ChallengePuddles,
    .text = "T_CHALLENGE_DESC_PUDDLES",
    .target = ThirdAndTwo,
    .reward = [](int difficulty, int target) { return TwoThirds(difficulty, target) + 1; },
    .priority = [] { return NeedPriority(Water); },
    .available = [](int) { return Objects(ObjectType::kPuddlePuddle) < 4; })

CHALLENGE(ChallengeGrowGrass,
    .text = "T_CHALLENGE_DESC_GROW_GRASS",
    .target = ThirdAndTwo,
    .reward = TwoThirds,
    .priority = [] { return NeedPriority(Food); },
    .available = [](int) {
        // Seedlings count like grown grass: 2 and 1 still allow the challenge, 2 and 2 don't.
        return Objects(ObjectType::kConsumableGrass) + Objects(ObjectType::kConsumableGrassSeedling) <= 3 && IsUnlocked(ItemGrassSeedling);
    })

CHALLENGE(ChallengeGrowFlowers,
    .text = "T_CHALLENGE_DESC_GROW_FLOWERS",
    .target = [](int difficulty) { return difficulty / 4 + 2; },
    .reward = TwoThirds,
    .priority = [] { return Otherwise(SpendFor(ItemFlowerSeedling), FlockPriority()); },
    .available = [](int) {
        // Tighter than for grass: a third flower or seedling already rules it out. The goal can be
        // higher than that, as difficulty 8 asks for 8 / 4 + 2 = 4.
        return Objects(ObjectType::kConsumableFlower) + Objects(ObjectType::kConsumableFlowerSeedling) <= 2 && IsUnlocked(ItemFlowerSeedling);
    })

CHALLENGE(ChallengeBabyMilk,
    .text = "T_CHALLENGE_DESC_BABY_MILK",
    .reward = TwoThirds,
    .available = [](int) { return IsUnlocked(ItemMilkBottle) && AnySheep([](const FlockSheep& sheep) { return sheep.IsBaby(); }); })

CHALLENGE(ChallengeInjection,
    .text = "T_CHALLENGE_DESC_INJECTION",
    .target = QuarterAndOne,
    .reward = TwoThirds,
    .priority = [] { return NeedPriority(Health); },
    .available = [](int target) { return CountSheep(IsIll) > target; })

CHALLENGE(ChallengeEatHerbs,
    .text = "T_TUTORIAL_MUSHROOM_03",
    .reward = [](int, int) { return 2; },
    .available = [](int) { return AnySheep(IsIll) && TutorialSystem::IsTutorialFinished<TutorialPoison>(); })

CHALLENGE(ChallengeUseHotWaterBottle,
    .text = "T_CHALLENGE_DESC_HOT_WATER_BOTTLE",
    .reward = [](int, int) { return 2; },
    .available = [](int) {
        // One freezing sheep is enough, but it has to be freezing at the time of asking, or the
        // bottle would have nobody to warm.
        return AnySheep([](const FlockSheep& sheep) { return sheep.heat.isFreezing(); }) && TutorialSystem::IsTutorialFinished<TutorialHeat>();
    })

CHALLENGE(ChallengeMorningCoffee,
    .text = "T_CHALLENGE_DESC_MORNING_COFFEE",
    .reward = TwoThirds,
    .available = [](int) { return IsUnlocked(ItemCoffee) && AnySheep(IsSleepyOrAsleep); })

CHALLENGE(ChallengeSheepWish,
    .text = "T_CHALLENGE_DESC_SHEEP_WISH",
    .reward = [](int, int) { return 3; },
    .available = [](int) { return TutorialSystem::IsTutorialFinished<TutorialSheepWish>(); })

// Night falls, and nothing warms the flock.
CHALLENGE(ChallengeBuyCampfire,
    .text = "T_TUTORIAL_CAMPFIRE_02",
    .reward = [](int, int) { return 3; },
    .priority = [] { return CountIntactCampfires() > 0 ? Challenge::PRIORITY_DEFAULT : Challenge::PRIORITY_SHEEP_NEEDS; },
    .available = [](int) {
        // Campfires and stoves are added up here: 1 fire and 1 stove still allow the offer, 1 and
        // 2 don't. The priority looks at campfires alone, so with stoves burning but no intact
        // fire it is still PRIORITY_SHEEP_NEEDS.
        return TutorialSystem::IsTutorialFinished<TutorialCampfire>() && IsNight() && IsUnlocked(ItemCampFire)
            && CountIntactCampfires() + CountBurningStoves() < 3;
    })
