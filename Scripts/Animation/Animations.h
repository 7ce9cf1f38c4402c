// Animations.h
// Everything that sheep can be seen doing. Game code names these and never the animator's states.
#pragma once

#include "Scripts/Animation/AnimationData.h"

// Each entry is a single object shared by the whole program. Until Init has run it is a default
// one: empty name, hash 0, duration 0 and no flags. Init assigns to the entries in place, so
// pointers and references taken earlier remain valid and see the new values. A new entry takes two
// steps: declare it here and give it a row in one of the tables in Animations.cpp. Without the row
// it compiles but stays a default one, and nothing reports it. The entries are public and not
// const, so game code must take care not to assign to them.
class Animations
{
public:
    static constexpr float DEFAULT_TRANSITION_DURATION = 0.1f;

    // Has to run before an entry is read, since reading doesn't start it. It may throw if the clip
    // files have to be loaded and one is broken; the call can then be repeated.
    static void Init();                                 // fills them all, once
    // True only when all the tables have been worked through, so never for a set that is half
    // filled.
    static bool isInitialized() { return mIsInitialized; }

    // One of several, by chance.
    static const AnimationData& FullWarmWoolIdle();
    // Like its woolly counterpart it favours blinking over the snout, and the snout over watching.
    static const AnimationData& FullWarmNakedIdle();
    // Picks among three numbered idles without weights. The same one may come up twice in a row,
    // as nothing remembers the last draw.
    static const AnimationData& FullSleepingNakedIdle();
    // Chooses between two idles with equal chances. The methods of this group don't check
    // isInitialized: called too early, they return an entry without a name.
    static const AnimationData& BabyFullSleepingIdle();

    // The grown sheep: its head alone
    inline static AnimationData HeadDefault, HeadBlinking, HeadWatchingAround, HeadWatchingDown, HeadBahShort, HeadBahLong,
        HeadPoisonedDefault, HeadNeedDefault, HeadHungrySmack, HeadThirstySaliva, HeadThirstyTongue, HeadTiredDefault,
        HeadTiredBlinking, HeadFreezingDefault, HeadLoveDefault, HeadInLoveFemale, HeadInLoveBlinkingFemale,
        HeadInLoveWatchingFemale, HeadInLoveSnoutFemale, HeadLoveTalkFemale, HeadFallInLoveFemale, HeadInLoveMale,
        HeadInLoveBlinkingMale, HeadInLoveWatchingMale, HeadInLoveSnoutMale, HeadLoveTalkMale, HeadFallInLoveMale;
    // Its body, while the head has clips of its own
    inline static AnimationData BodyWalkingSeparated, BodyIdleSeparated, BodySheepTurn01, BodySheepTurn02, BodyCarry, BodyTumble;
    // All of it
    inline static AnimationData FullDrinking, FullEating, FullEatingHeadUp, FullBahShort, FullBahLong, FullTrampolineBlend,
        FullSwingBlend, FullSeesawBlend, FullSeesawJumpBlend, FullSledgeWool, FullSledgeNaked, FullPoisonedBarf,
        FullPoisonedHiccup, FullTiredYawn, FullTiredDozeoff, FullFreezingSneeze, FullFreezingShivering, FullHappyWhistle,
        FullAngryScream, FullAngrySnort, FullSelectedTouch, FullSelectedWatching, FullSelectedBlinking, FullSelectedTouchSmile,
        FullSelectedWatchingSmile, FullSelectedBlinkingSmile, FullFalling, FullLanding, FullLandingLightning, FullRollCharge,
        FullRollChargeIdle, FullRollChargeIdleBlinking, FullSheepCrash, FullLoveMale, FullLoveFemale, FullBodySize,
        FullHappyStarGain, FullSniff, FullSniffShort, FullInvestigate1, FullInvestigate2, FullSheepDie, FullSheepGrowUp,
        FullSheepFountainRejuvenate, FullSheepFountainGrowUp, FullTrampoline_01, FullTrampoline_02, FullTrampoline_03,
        FullSeesawJump01, FullSeesawJump02, FullSeesawJump03, FullWaterBucket, FullInjectionAngry, FullInjectionSmile, FullCoffee,
        FullMilkbottle, FullWaterbottle, FullHat, FullColorize, FullGotoSleepNaked, FullGotoSleepWool, FullSleepingWoolIdle,
        FullSleepingNakedDefault, FullSleepingWoolDefault, FullWakeUp, FullSleepingNakedIdle1, FullSleepingNakedIdle2,
        FullSleepingNakedIdle3, FullGotoWarmNaked, FullGotoWarmWool, FullWarmNakedDefault, FullWarmWoolDefault, FullWarmStandUp,
        FullWarmWoolIdleBlinking, FullWarmWoolIdleSnout, FullWarmWoolIdleWatching, FullWarmNakedIdleBlinking,
        FullWarmNakedIdleSnout, FullWarmNakedIdleWatching;
    // The same with a hat on
    inline static AnimationData FullColorize_Hat, FullFreezingSneeze_Hat, FullLanding_Hat, FullLandingLightning_Hat, FullMilkbottle_Hat,
        FullTiredYawn_Hat, FullWaterbottle_Hat, FullWaterBucket_Hat;
    // The lamb
    inline static AnimationData BabyHeadDefault, BabyHeadBlinking, BabyHeadBahShort, BabyHeadBahLong, BabyFullBahShort, BabyFullBahLong,
        BabyFullEat, BabyFullEatHeadUp, BabyFullTrampoline, BabyFullSwing, BabyFullSeesaw, BabyFullSledge, BabyHeadAngrySnort,
        BabyHeadCry, BabyHeadPoisoned, BabyHeadPoisonedSniff, BabyHeadNeedDefault, BabyHeadNeedBlinking, BabyHeadHungryDefault,
        BabyHeadHungrySmack, BabyHeadThirstyDefault, BabyHeadTiredDefault, BabyHeadTiredYawn, BabyBodyIdle, BabyBodyWalk,
        BabyBodyCarry, BabyFullSeesawJump, BabyFullDrink, BabyFullCry, BabyFullFalling, BabyFullLanding, BabyFullHit,
        BabyFullHappyGain, BabyFullGotoSleep, BabyFullSniff, BabyFullTiredYawn, BabyFullSelectedTouch, BabyFullSelectedIdle,
        BabyFullSelectedBlinking, BabyFullTurn01, BabyFullTurn02, BabyFullAngrySnort, BabyFullPoisonedDefault,
        BabyFullPoisonedHiccup, BabyFullGrowUp, BabyFullFountainRejuvenate, BabyFullFountainGrowUp, BabyFullDodgeLightning,
        BabyFullTrampoline_01, BabyFullTrampoline_02, BabyFullColorize, BabyFullSleepingDefault, BabyFullWakeUp,
        BabyFullSleepingIdle1, BabyFullSleepingIdle2, BabyFullGotoWarm, BabyFullWarm, BabyFullWarmIdleBlinking,
        BabyFullWarmStandUp, BabyFullRollCharge, BabyFullRollChargeIdle, BabyFullRollChargeIdleBlinking, BabyFullInjectionSmile,
        BabyFullInjectionAngry, BabyFullWaterbucket, BabyFullMilkbottle, BabyFullWaterbottle;

private:
    // Defined in Animations.cpp, unlike the inline entries above. It is private so that only Init
    // can declare the entries ready.
    static bool mIsInitialized;
};
