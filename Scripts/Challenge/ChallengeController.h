// ChallengeController.h
// Hears of everything that the player and the sheep achieve, and counts it for the challenge that asks for it.
//
// There are no challenges yet: nothing counts.
#pragma once

#include "Engine/Core/ClassInfo.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/Shop/ItemEnum.h"

#include <optional>

// Those that the rest of the game reports to.
class Challenge;
class ChallengeAdventureMapSanta;
class ChallengeBabyLightning;
class ChallengeBabyMilk;
class ChallengeBabyTrampoline;
class ChallengeBlackSheep;
class ChallengeBreakEasterEggFall;
class ChallengeBreakEasterEggs;
class ChallengeChainLightning;
class ChallengeChangeEnvironment;
class ChallengeCollectHappystarSingle;
class ChallengeCollectHappystars;
class ChallengeCollectPetals;
class ChallengeCollectWood;
class ChallengeCollectWool;
class ChallengeDecoCategory;
class ChallengeDecoItems;
class ChallengeDestroyFlower;
class ChallengeDestroyMushrooms;
class ChallengeDestroyTree;
class ChallengeDiscount;
class ChallengeDrenchSheep;
class ChallengeEatHerbs;
class ChallengeExtinguishCampfire;
class ChallengeFarRoll;
class ChallengeFeedApples;
class ChallengeFetchWater;
class ChallengeFreezingLightning;
class ChallengeFullLoop;
class ChallengeGrowFlowers;
class ChallengeGrowGrass;
class ChallengeHatRandom;
class ChallengeHitSheep;
class ChallengeIncreasePasture;
class ChallengeInterruptTalk;
class ChallengeMergeClouds;
class ChallengeMorningCoffee;
class ChallengeMultiColor;
class ChallengeNewSheep;
class ChallengeParrotRoll;
class ChallengePickApples;
class ChallengePlantRandom;
class ChallengePlaySeesaw;
class ChallengePlaySwing;
class ChallengePlayTrampoline;
class ChallengePuddles;
class ChallengeRamp;
class ChallengeRampStart;
class ChallengeReigniteCampfire;
class ChallengeRemoveObject;
class ChallengeReviveSheep;
class ChallengeRollEasterEgg;
class ChallengeShearAllSheep;
class ChallengeSheepDrink;
class ChallengeSheepEat;
class ChallengeSheepImpact;
class ChallengeSheepRoll;
class ChallengeSheepWish;
class ChallengeSled;
class ChallengeSledRamp;
class ChallengeSleepLightning;
class ChallengeSnowball;
class ChallengeSnowman;
class ChallengeSomersault;
class ChallengeSplitClouds;
class ChallengeThrowSheep;
class ChallengeTurnSheep;
class ChallengeTurnSheepSingle;
class ChallengeUseHotWaterBottle;
class ChallengeWaterFlowers;
class GemChallengeCollectHappystars;
class GemChallengeCollectPetals;
class GemChallengeCollectWood;
class GemChallengeCollectWool;
class ItemChallengeCollectHappystars;
class ItemChallengeCollectPetals;
class ItemChallengeCollectWood;
class ItemChallengeCollectWool;

class ChallengeController
{
public:
    // Adds to the count, or sets it when 'increment' is false. A checkmark pops up at the position.
    template <class T>
    static void OnChallengeProgress(int = 1, bool = true, ItemEnum = ItemEnum::PlaceHolder, std::optional<Vector3> = {})
    {
    }
    static void OnChallengeProgress(ClassInfo, int = 1, bool = true, ItemEnum = ItemEnum::PlaceHolder, std::optional<Vector3> = {}) {}
    static void OnFlockSizeChange() {}
    template <class T> static Challenge* GetChallenge() { return nullptr; }         // the running one of that kind
};
