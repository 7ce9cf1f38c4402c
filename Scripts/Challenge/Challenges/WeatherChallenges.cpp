// Clouds, rain, lightning and fire, and what only one season has: snow and Easter eggs.

#include "Scripts/Challenge/Challenges/PastureFacts.h"
#include "Scripts/Challenge/EverydayChallenges.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Shop/ItemEnum.h"

using namespace PastureFacts;
using enum ItemEnum;

// Integer division makes steps: difficulty 1 to 4 gives 1, 5 to 9 gives 2 and 10 gives 3.
// EverydayChallenge cuts the float difficulty down to an int before it calls this, so 4.9 still
// counts as 4. The + 1 keeps the target from being 0 at low difficulties.
static int WholeFifthAndOne(int difficulty) { return difficulty / 5 + 1; }
// A reward that follows the target and ignores the difficulty, which is passed only because the
// field's function type asks for it. For the two cloud rows, difficulty 1 gives a target of 1 / 3
// + 3 = 3 and a reward of 2; difficulty 10 gives 6 and 4.
static int HalfOfThemAndOne(int, int target) { return target / 2 + 1; }
// Wraps IsWinter in the signature that the available field needs; the target plays no part. The
// rows that use it also set place to kWinter, which only changes the description: DescribeTask
// adds the place, but doesn't check the season. Both entries are needed.
static bool InWinter(int) { return IsWinter(); }

// ---------------------------------------------------------------- clouds and rain

CHALLENGE(ChallengeMergeClouds,
    .text = "T_CHALLENGE_DESC_MERGE_CLOUDS",
    .target = [](int difficulty) { return difficulty / 3 + 3; },
    .reward = HalfOfThemAndOne,
    .available = [](int) { return CountHeavyClouds() == 0; })

CHALLENGE(ChallengeSplitClouds,
    .text = "T_CHALLENGE_DESC_SPLIT_CLOUDS",
    .target = [](int difficulty) { return difficulty / 3 + 3; },
    .reward = HalfOfThemAndOne,
    .available = [](int) { return CountHeavyClouds() > 0; })

CHALLENGE(ChallengeDrenchSheep,
    .text = "T_CHALLENGE_DESC_DRENCH_SHEEP",
    .target = WholeFifthAndOne,
    .reward = [](int, int target) { return 2 * target; })

CHALLENGE(ChallengeExtinguishCampfire,
    .text = "T_CHALLENGE_DESC_EXTINGUISH_CAMPFIRE",
    .reward = Three,
    .available = [](int) { return IsUnlocked(ItemCampFire) && CountCampfires(true) > 0; })

// ---------------------------------------------------------------- lightning

CHALLENGE(ChallengeReigniteCampfire,
    .text = "T_CHALLENGE_DESC_REIGNITE_CAMPFIRE",
    .reward = Three,
    .available = [](int) { return IsNight() && IsUnlocked(ItemCampFire) && CountCampfires(false) > 0; })

CHALLENGE(ChallengeBabyLightning,
    .text = "T_CHALLENGE_DESC_HIT_BABY_SHEEP",
    .target = [](int difficulty) { return difficulty / 2 + 2; },
    .reward = [](int difficulty, int) { return Round(static_cast<float>(difficulty) / 3 + 1); },
    .priority = FlockPriority,
    .available = [](int) { return HasManyClouds() && (SheepCount() <= 2 || AnySheep([](const FlockSheep& sheep) { return sheep.IsBaby(); })); })

CHALLENGE(ChallengeChainLightning,
    .text = "T_CHALLENGE_DESC_CHAIN_LIGHTNING",
    .target = [](int difficulty) { return difficulty / 3 + 2; },
    .reward = [](int difficulty, int) { return Round(static_cast<float>(difficulty) / 4) + 1; },
    .available = [](int target) { return target < Objects(ObjectType::kSheepAdult) && HasManyClouds(); })

CHALLENGE(ChallengeFreezingLightning,
    .text = "T_CHALLENGE_DESC_FREEZING_LIGHTNING",
    .reward = Three,
    .available = [](int) {
        // Either condition on a single sheep is enough, and the flock is searched only once
        // HasManyClouds holds. With no target in this row the default of 1 applies.
        return HasManyClouds() && AnySheep([](const FlockSheep& sheep) { return sheep.heat.isFreezing() || sheep.heat.hasAttentionSlot; });
    })

CHALLENGE(ChallengeSleepLightning,
    .text = "T_CHALLENGE_DESC_SLEEP_LIGHTNING",
    .reward = Three,
    .available = [](int) { return HasManyClouds() && AnySheep(IsSleepyOrAsleep); })

CHALLENGE(ChallengeInterruptTalk,
    .text = "T_CHALLENGE_DESC_INTERRUPT_TALK",
    .reward = [](int, int) { return 5; },
    .available = [](int) { return SheepCount() > 1; })

CHALLENGE(ChallengeDestroyFlower,
    .text = "T_CHALLENGE_DESC_DESTROY_FLOWERS",
    .reward = Three,
    .priority = [] { return Create(Resource::Petal); },
    .available = [](int) {
        // Flowers and seedlings are added up, so one seedling without any grown flower will do: 0
        // + 1 > 0. Room is asked for the same resource that the row's priority is taken from;
        // change the two together.
        return Room(Resource::Petal) >= 1 && HasManyClouds()
            && Objects(ObjectType::kConsumableFlower) + Objects(ObjectType::kConsumableFlowerSeedling) > 0;
    })

CHALLENGE(ChallengeDestroyMushrooms,
    .text = "T_CHALLENGE_DESC_DESTROY_MUSHROOMS",
    .target = [](int difficulty) { return difficulty / 5 + 2; },
    .reward = AsMany,
    .available = [](int target) { return Objects(ObjectType::kConsumableMushroom) >= target && HasManyClouds(); })

CHALLENGE(ChallengeDestroyTree,
    .text = "T_CHALLENGE_DESC_DESTROY_TREE",
    .reward = Three,
    .priority = [] { return Create(Resource::Wood); },
    .available = [](int) { return Room(Resource::Wood) >= 1 && HasManyClouds(); })

// ---------------------------------------------------------------- snow

CHALLENGE(ChallengeSnowball,
    .text = "T_CHALLENGE_DESC_SNOWBALL",
    .target = [](int difficulty) { return difficulty / 2 + 3; },
    .reward = AsMany,
    .available = InWinter,
    .place = Environments::kWinter)

CHALLENGE(ChallengeSnowballRescue,
    .text = "T_CHALLENGE_DESC_SNOWBALL_RESCUE",
    .target = WholeFifthAndOne,
    .reward = [](int, int target) { return target / 4 + 1; },
    .available = InWinter,
    .place = Environments::kWinter)

CHALLENGE(ChallengeSnowman,
    .text = "T_CHALLENGE_DESC_SNOWMAN",
    .reward = Three,
    .available = InWinter,
    .place = Environments::kWinter)

CHALLENGE(ChallengeSnowmanRoll,
    .text = "T_CHALLENGE_DESC_SNOWMAN_ROLL",
    .reward = Three,
    .available = InWinter,
    .place = Environments::kWinter)

// ---------------------------------------------------------------- Easter

// Only for some hours, and only when Easter lasts that long.
template <class T, int kSeconds, int kEggs> class EasterChallenge : public EverydayChallenge<T>
{
public:
    // The same number goes into IsEasterFor below, so how long the challenge runs and how long
    // Easter must still last can't drift apart.
    int GetDuration() const override { return kSeconds; }
    // Replaces the lookup in rules.priority, so a .priority written into one of the Easter rows
    // would have no effect.
    int GetPriority() const override { return Challenge::PRIORITY_SEASONAL; }
    // Likewise bypasses rules.available; the target isn't worked out for this check. An .available
    // in an Easter row would never be called.
    bool IsAvailable() const override { return IsEasterFor(kSeconds, kEggs); }
};

// Written out because CHALLENGE derives straight from EverydayChallenge and would leave out the
// overrides above. Each class passes itself as T, which gives it a static rules of its own; two
// classes sharing a T would overwrite each other's row. 14400 seconds are four hours.
class ChallengeBreakEasterEggs : public EasterChallenge<ChallengeBreakEasterEggs, 14400, 3> {};
class ChallengeBreakEasterEggFall : public EasterChallenge<ChallengeBreakEasterEggFall, 14400, 7> {};
// The shortest of the three: 3600 seconds, so it can still be offered when Easter is too close to
// its end for the four-hour ones.
class ChallengeRollEasterEgg : public EasterChallenge<ChallengeRollEasterEgg, 3600, 5> {};

// The string is the name the class is registered under. Both divisions round halves up: difficulty
// 1 and 2 give a target of 4 and a reward of 2, while difficulty 10 gives 11 / 2 + 3 = 8 and a
// reward of 4.
static const EverydayRow<ChallengeBreakEasterEggs> rowBreakEggs = { "ChallengeBreakEasterEggs", {
    .text = "T_CHALLENGE_DESC_BREAK_EGGS",
    .target = [](int difficulty) { return (difficulty + 1) / 2 + 3; },
    .reward = [](int, int target) { return (target + 1) / 2; },
} };
// Without a target the default in EverydayRules applies, so once is enough at any difficulty.
static const EverydayRow<ChallengeBreakEasterEggFall> rowBreakEggFall = { "ChallengeBreakEasterEggFall", {
    .text = "T_CHALLENGE_DESC_BREAK_EGG_FALL",
    .reward = Three,
} };
// Four at every difficulty. The lambda still takes the int, since it has to convert to the field's
// plain function pointer; for the same reason it can't capture anything.
static const EverydayRow<ChallengeRollEasterEgg> rowRollEgg = { "ChallengeRollEasterEgg", {
    .text = "T_CHALLENGE_DESC_ROLL_EGG",
    .target = [](int) { return 4; },
    .reward = Three,
} };
