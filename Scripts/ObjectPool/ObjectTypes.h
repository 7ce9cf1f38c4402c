// ObjectTypes.h
// The types of the pool that code asks for by name. Those that only data names have no member: their row in
// ObjectPoolTable.cpp is all there is of them.
#pragma once

#include "Engine/Core/NamedEnum.h"
#include "Scripts/ObjectPool/ObjectPool.h"

// Gives code the names by which it asks the pool for a type. A member alone makes nothing
// available: without a row in the table the pool's Find returns null, and GetObject logs an error
// and hands out nothing. The spelling matters too, as the pool takes the first word after the k
// for the parent of its objects: kSheepBabyBirth and kSheepDying both go below "sheep", kPropWell
// below "prop", and kRewardedVideoBalloon below "rewarded". Renaming a member can therefore move
// its objects to another group in the scene.
NAMED_ENUM_OF(ObjectPool, ObjectType,
    kNone, kConsumableGrass, kConsumableFlower, kConsumableMushroom, kConsumableHerb, kConsumableClover, kPuddlePuddle,
    kSheepAdult, kSheepBaby, kSheepLightning, kCloudCloud, kPropTrampoline, kPropSwing, kPropSeesaw, kPropCampfire,
    kPropStone, kPropFence, kPropTree, kPropAppleTree, kConsumableGrassSeedling, kConsumableFlowerSeedling,
    kConsumableHerbSeedling, kPropTreeSeedling, kPropAppleTreeSeedling, kDefaultExpBubble, kDefaultResourceGem,
    kDefaultResourceStar, kDefaultResourcePetal, kDefaultResourceWood, kDefaultResourceWool, kPropWell,
    kDefaultWaterBucket, kParticleHitFeedback, kSheepDying, kPropBananaTree, kPropBananaTreeSeedling,
    kPropBlackberryBush, kPropBarrow, kPropBirdhouse, kPropHeylevers, kPropPinwheel, kPropScarecrow, kPropStake,
    kPropBlackberryBushSeedling, kBalloonTutorial, kBalloonChallenge, kSheepHeart, kParticleHitFeedbackNegative,
    kSheepTrampoline, kPropParrot, kBalloonChallengeGem, kPropTombstone, kPropTombstoneSpecial, kConsumableWateringCan,
    kPropResurrection, kPropTumbleweed, kRewardedVideoBalloon, kFruitApple, kPropConiferSeedling, kPropConifer,
    kPropRamp, kPropStove, kSheepSnowball, kSheepSnowballPopoutParticle, kSheepSnowballRollParticle,
    kPropPastureLimitter, kPropIncreasePastureSign, kPropSingingSanta, kCloudParticle, kSheepDustParticle, kPropSledge,
    kParticleGoblet, kPropMenuGrass, kSheepBabyBirth, kSheepGobletParticle, kPropEasterEgg, kEggBreakParticle,
    kPropBunnyTree, kPropEasterBasket, kPropEasterIslandStatue, kPropFountainOfYouth, kPropMapPiece, kPropMenuSheep,
    kPropMenuCloud, kBalloonSocialQuest, kDefaultResourceStarFlying, kBalloonChallengeItem,
);
