// SheepSoundController.h
// A sheep's voice and noises. It has a voice of its own, bleats as it feels, and neither talks over
// itself nor repeats at once what another of the flock just said.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/ObjectPool/IPoolable.h"

class BaseAnimationController;
class FlockSheep;

class SheepSoundController : public Behaviour, public IPoolable
{
public:
    enum class SheepSoundType
    {
        kTypeVocalShort = 0,
        kTypeVocalLong = 1,
        kLanded = 2,
        kFlying = 3,
        kJump = 4,
        kSelected = 5,
        kEating = 6,
        kEatingFlower = 7,
        kDrinking = 8,
        kStartSleeping = 9,
        kStopSleeping = 10,
        kYawning = 11,
        kSleeping = 12,
        kGrow = 13,
        kGrowBetween = 14,
        kRollImpact = 15,
        kRolling = 16,
        kPullTailDefault = 17,
        kPullTailShorten = 18,
        kPullTailExtend = 19,
        kSnapBackTail = 20,
        kFlashed = 21,
        kDying = 22,
        kHurt = 23,
        kLove = 24,
        kWhistling = 25,
        kCrying = 26,
        kEatingItem = 27,
        kDrinkingWater = 28,
        kHappyStarGain = 29,
        kSniff = 30,
        kSneeze = 31,
        kInjection = 32,
        kSnort = 33,
        kDrinkFromFountain = 34,
        kFountainGrowUp = 35,
        kFountainShrink = 36,
    };
    enum class SheepSoundCategory
    {
        kVocal = 0,
        kInputReaction = 1,
        kIdleSounds = 2,
        kOthers = 3,
    };
    static constexpr float MIN_DELAY_BETWEEN_VOCALS = 1;        // seconds, for the whole flock
    static constexpr float MIN_DELAY_BETWEEN_VOCALS_SELECT = 5;
    static constexpr float MIN_DELAY_BETWEEN_LESS_IMPORTANT_VOCALS = 5;
    static constexpr float MIN_DELAY_BETWEEN_SOUNDS = 0;

    // Not while the sheep still makes a noise of the same category, or too soon after another sheep did the
    // same. No variation: one by chance.
    void PlaySound(SheepSoundType type, const std::string& variation = "");
    void PlaySoundDelayed(SheepSoundType type, float delay, const std::string& variation = "");    // replaces the one that waits
    void StopSound();
    void StopSound(SheepSoundType type);
    void EndClip(SheepSoundType type);                          // that had this sound; what the sheep says by now goes on
    bool IsPlayingSound() const;

    void SelectVoice();                                         // by age and gender, one of several

    static SheepSoundCategory GetCategoryForSoundType(SheepSoundType type);
    static float GetSoundIntervalForSoundType(SheepSoundType type);
    std::string GetNameForType(SheepSoundType type) const;      // of the sound group

    void OnActivated() override;
    void OnDeactivated() override;
    void OnCreated() override;
    int GetPoolPriority() const override { return 1; }

protected:
    void Destroyed() override;

private:
    void PlayAtAnchor(const std::string& group, const std::string& variation);
    Routine PlayLater(SheepSoundType type, float delay, std::string variation);
    Routine MoveAnchor();
    static const ComponentClass<SheepSoundController> registered;

    Ref<FlockSheep> mFlockSheep;
    Ref<BaseAnimationController> mAnimController;
    std::string mPrefix;                                        // of the voice: "FemaleVocals_"
    std::string mSuffix;                                        // "_02"
    Ref<SceneObject> mStoppableSound;                           // where its sounds hang; follows the sheep while it's heard
    RoutineHandle mSoundDelayed;
    RoutineHandle mTransformUpdateAction;
    float mSoundStop = 0;                                       // when it falls silent, in the scene's time
    float mTransformUpdateTime = 0;                             // how long the anchor follows
    SheepSoundType mLastPlayed = SheepSoundType::kTypeVocalShort;
    SheepSoundType mDelayed = SheepSoundType::kTypeVocalShort;
};
