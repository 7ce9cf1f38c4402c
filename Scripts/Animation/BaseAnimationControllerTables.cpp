// What lambs and hat wearers do instead, and what is heard when they do it.
#include "Scripts/Animation/BaseAnimationController.h"
#include "Scripts/Sheep/SheepSoundType.h"

#include <unordered_map>

using A = Animations;
using enum SheepSoundController::SheepSoundType;

// By the state's name: entries that play the same are the same.
template <class T> using Map = std::unordered_map<int, T>;

// Turns rows of entry and value into a table keyed by the hash of the entry's normal state. It is
// run once for each table, at its first use.
template <class T> static Map<T> MakeMap(std::initializer_list<std::pair<const AnimationData*, T>> rows)
{
    // The rows hold only addresses; the hashes read below must be filled in first, and a table may
    // be the first to need them.
    Animations::Init();
    Map<T> map;
    // The first row wins: emplace ignores a later one whose entry has the same hash.
    for (const auto& [animation, value] : rows)
        map.emplace(animation->normal().hash, value);
    return map;
}

template <class T> static const T* FindIn(const Map<T>& map, const AnimationData& animation)
{
    // The normal state is looked up whatever the mood, so one row serves an entry in all its
    // moods.
    const auto found = map.find(animation.normal().hash);
    // Points into the table itself. That stays valid because the tables are static and don't
    // change once they are built.
    return found == map.end() ? nullptr : &found->second;
}

// Null makes SetAnimation drop the request and GetAnimationDuration return 0. FullCoffee, for
// example, has no row. Entries that are already a lamb's don't come here, as VariantOf passes them
// on unchanged.
const AnimationData* BaseAnimationController::BabyAnimation(const AnimationData& animation)
{
    // Several adult clips may share one lamb clip: FullSniff, FullSniffShort and both
    // FullInvestigate entries lead to BabyFullSniff, so going from one to another doesn't restart
    // it. BabyFullSleepingIdle() is called just once, while the table is built, and its result
    // then holds for all lambs. BodySheepTurn01 must lead to BabyFullTurn01 itself, because
    // RetryTargetAnimation knows a turn by that address.
    static const auto map = MakeMap<const AnimationData*>({
        { &A::BodyIdleSeparated, &A::BabyBodyIdle },
        { &A::BodyWalkingSeparated, &A::BabyBodyWalk },
        { &A::BodyCarry, &A::BabyBodyCarry },
        { &A::FullDrinking, &A::BabyFullDrink },
        { &A::FullEating, &A::BabyFullEat },
        { &A::FullEatingHeadUp, &A::BabyFullEatHeadUp },
        { &A::FullFalling, &A::BabyFullFalling },
        { &A::FullLanding, &A::BabyFullLanding },
        { &A::FullSheepCrash, &A::BabyFullHit },
        { &A::FullBahShort, &A::BabyFullBahShort },
        { &A::FullBahLong, &A::BabyFullBahLong },
        { &A::FullHappyStarGain, &A::BabyFullHappyGain },
        { &A::FullGotoSleepWool, &A::BabyFullGotoSleep },
        { &A::FullGotoWarmWool, &A::BabyFullGotoWarm },
        { &A::FullWarmStandUp, &A::BabyFullWarmStandUp },
        { &A::FullWarmWoolDefault, &A::BabyFullWarm },
        { &A::FullWarmWoolIdleBlinking, &A::BabyFullWarmIdleBlinking },
        { &A::FullWarmWoolIdleSnout, &A::BabyFullWarmIdleBlinking },
        { &A::FullWarmWoolIdleWatching, &A::BabyFullWarmIdleBlinking },
        { &A::FullSleepingWoolIdle, &A::BabyFullSleepingIdle() },
        { &A::FullSleepingWoolDefault, &A::BabyFullSleepingDefault },
        { &A::FullSniff, &A::BabyFullSniff },
        { &A::FullSniffShort, &A::BabyFullSniff },
        { &A::FullInvestigate1, &A::BabyFullSniff },
        { &A::FullInvestigate2, &A::BabyFullSniff },
        { &A::FullWakeUp, &A::BabyFullWakeUp },
        { &A::FullSelectedTouch, &A::BabyFullSelectedTouch },
        { &A::FullSelectedWatching, &A::BabyFullSelectedIdle },
        { &A::FullSelectedBlinking, &A::BabyFullSelectedBlinking },
        { &A::BodySheepTurn01, &A::BabyFullTurn01 },
        { &A::BodySheepTurn02, &A::BabyFullTurn02 },
        { &A::FullInjectionSmile, &A::BabyFullInjectionSmile },
        { &A::FullInjectionAngry, &A::BabyFullInjectionAngry },
        { &A::FullWaterBucket, &A::BabyFullWaterbucket },
        { &A::FullMilkbottle, &A::BabyFullMilkbottle },
        { &A::FullWaterbottle, &A::BabyFullWaterbottle },
        { &A::FullSeesawBlend, &A::BabyFullSeesaw },
        { &A::FullSeesawJumpBlend, &A::BabyFullSeesawJump },
        { &A::FullRollCharge, &A::BabyFullRollCharge },
        { &A::FullRollChargeIdle, &A::BabyFullRollChargeIdle },
        { &A::FullRollChargeIdleBlinking, &A::BabyFullRollChargeIdleBlinking },
        { &A::FullSledgeWool, &A::BabyFullSledge },
    });
    // The values are pointers themselves, so FindIn gives a pointer to a pointer and has to be
    // followed once.
    const auto* found = FindIn(map, animation);
    return found ? *found : nullptr;
}

// Here null isn't a refusal, unlike in the lambs' table: VariantOf falls back to the plain clip.
// It is asked only for adults whose hat type is kHat; lambs are dealt with before.
const AnimationData* BaseAnimationController::HatAnimation(const AnimationData& animation)
{
    // A new row needs no sound of its own: SetAnimation starts the sound of the entry asked for.
    // FullColorize_Hat is shown, yet its kTypeVocalShort after 2.5 s comes from the row of
    // FullColorize.
    static const auto map = MakeMap<const AnimationData*>({
        { &A::FullColorize, &A::FullColorize_Hat },
        { &A::FullFreezingSneeze, &A::FullFreezingSneeze_Hat },
        { &A::FullLanding, &A::FullLanding_Hat },
        { &A::FullLandingLightning, &A::FullLandingLightning_Hat },
        { &A::FullMilkbottle, &A::FullMilkbottle_Hat },
        { &A::FullTiredYawn, &A::FullTiredYawn_Hat },
        { &A::FullWaterbottle, &A::FullWaterbottle_Hat },
        { &A::FullWaterBucket, &A::FullWaterBucket_Hat },
    });
    const auto* found = FindIn(map, animation);
    return found ? *found : nullptr;
}

// Serves body clips and faces alike; null means that the clip starts no sound.
const BaseAnimationController::AnimationSound* BaseAnimationController::SoundOf(const AnimationData& animation)
{
    // Each row gives the sound, its delay, the delays when happy and when angry, whether it ends
    // with the clip, and a variation. FullHappyWhistle waits 1.3 s in any mood, as both -1 fall
    // back to the delay, and true ends the whistle when another clip follows. FullWakeUp has 0 and
    // is heard at once. FullSniff and FullSniffShort share kSniff and differ by variation. A
    // lamb's row replaces the adult's: asked for FullSniffShort, a lamb sniffs after 0.2 s with a
    // variation left to chance.
    static const auto map = MakeMap<AnimationSound>({
        { &A::FullEating, { kEating, 0.2f } },
        { &A::FullDrinking, { kDrinking, 0.6f } },
        { &A::FullLoveMale, { kLove, 3 } },
        { &A::FullLoveFemale, { kLove, 1.25f } },
        { &A::BabyFullGrowUp, { kGrow, 0.25f } },
        { &A::FullSheepFountainRejuvenate, { kDrinkFromFountain, 0 } },
        { &A::FullHappyWhistle, { kWhistling, 1.3f, -1, -1, true } },
        { &A::BabyFullCry, { kCrying, 3.5f } },
        { &A::FullGotoSleepWool, { kStartSleeping, 0.5f } },
        { &A::FullGotoSleepNaked, { kStartSleeping, 1 } },
        { &A::FullGotoWarmWool, { kStartSleeping, 0.5f } },
        { &A::FullGotoWarmNaked, { kStartSleeping, 1 } },
        { &A::FullWakeUp, { kStopSleeping, 0 } },
        { &A::FullWarmStandUp, { kStopSleeping, 0 } },
        { &A::BabyHeadTiredYawn, { kYawning, 0.8f } },
        { &A::BabyFullDodgeLightning, { kJump, 1.25f } },
        { &A::FullSheepCrash, { kHurt, 0 } },
        { &A::FullSheepDie, { kDying, 0 } },
        { &A::FullFalling, { kFlying, 0 } },
        { &A::FullTiredYawn, { kYawning, 3.2f } },
        { &A::BabyFullTiredYawn, { kYawning, 3.5f } },
        { &A::HeadLoveTalkMale, { kLove, 0.75f } },
        { &A::FullEatingHeadUp, { kEatingItem, 0 } },
        { &A::FullWaterBucket, { kDrinkingWater, 0, -1, -1, true } },
        { &A::FullColorize, { kTypeVocalShort, 2.5f } },
        { &A::BabyFullColorize, { kTypeVocalShort, 2.8f } },
        { &A::FullSniff, { kSniff, 0, -1, -1, true, "sfx_sniff_long" } },
        { &A::FullSniffShort, { kSniff, 0, -1, -1, true, "sfx_sniff_short" } },
        { &A::FullInjectionAngry, { kInjection, 0.67f } },
        { &A::FullInjectionSmile, { kTypeVocalShort, 0.6f } },
        { &A::BabyFullInjectionAngry, { kInjection, 0.08f } },
        { &A::BabyFullInjectionSmile, { kTypeVocalShort, 0.8f } },
        { &A::FullCoffee, { kTypeVocalShort, 6.5f } },
        { &A::FullFreezingSneeze, { kSneeze, 4.2f } },
        { &A::BabyFullSniff, { kSniff, 0.2f, -1, -1, true } },
        { &A::FullAngrySnort, { kSnort, 0.01f, -1, -1, true } },
        { &A::BabyFullBahShort, { kTypeVocalShort, 0.25f, 0.83f, 0.5f } },
        { &A::BabyFullBahLong, { kTypeVocalLong, 0.25f, 0.33f, 0.5f } },
        { &A::BabyHeadBahShort, { kTypeVocalShort, 0.25f, 0.33f, 0.33f } },
        { &A::BabyHeadBahLong, { kTypeVocalLong, 0.25f, 0.33f, 0.33f } },
        { &A::HeadBahShort, { kTypeVocalShort, 0.75f, 0.75f, 0.75f } },
        { &A::HeadBahLong, { kTypeVocalLong, 0.75f, 0.75f, 0.75f } },
        { &A::FullBahShort, { kTypeVocalShort, 0.5f, 1, 1 } },
        { &A::FullBahLong, { kTypeVocalLong, 0.17f, 0.17f, 0.5f } },
        { &A::BabyFullFountainGrowUp, { kDrinkFromFountain, 0 } },
    });
    // The rows are held by value here, so the pointer goes to the caller as it is.
    return FindIn(map, animation);
}
